import { ref } from 'vue'
import { useRouter } from 'vue-router'
import { logout } from '@/app/session/session'
import { useWorldStore } from '../worlds/world-store'

const PATIENCE_MS = 1500 // a dead network answers nothing for long

/** Leads to the sign-in page however the request ends: this device forgets the player at once. */
export function useSignOut() {
  const router = useRouter()
  const worlds = useWorldStore()
  const signingOut = ref(false)

  async function signOut(): Promise<void> {
    signingOut.value = true
    try {
      const isTold = logout().catch(() => {}) // in any case before the next sign-in
      await Promise.race([isTold, new Promise((resolve) => setTimeout(resolve, PATIENCE_MS))])
      worlds.reset()
      await router.replace({ name: 'login' })
    } finally {
      signingOut.value = false
    }
  }

  return { signingOut, signOut }
}
