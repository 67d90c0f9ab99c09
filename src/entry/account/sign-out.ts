import { ref } from 'vue'
import { useRouter } from 'vue-router'
import { logout } from '@/app/session/session'
import { useWorldStore } from '../worlds/world-store'

const PATIENCE_MS = 1500 // how long to wait for the backend: on a bad connection, the request fails only after 10 s

/** `signOut` forgets the player on this device and opens the sign-in page, even if the request fails. */
export function useSignOut() {
  const router = useRouter()
  const worlds = useWorldStore()
  const signingOut = ref(false)

  async function signOut(): Promise<void> {
    signingOut.value = true
    try {
      const isTold = logout().catch(() => {}) // if this fails, it is repeated later
      await Promise.race([isTold, new Promise((resolve) => setTimeout(resolve, PATIENCE_MS))])
      await router.replace({ name: 'login' })
      worlds.reset() // after the lobby has closed: it would say that there are no cities
    } finally {
      signingOut.value = false
    }
  }

  return { signingOut, signOut }
}
