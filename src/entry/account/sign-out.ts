import { ref } from 'vue'
import { useRouter } from 'vue-router'
import { logout } from '@/app/session/session'
import { useWorldStore } from '../worlds/world-store'

/** Leads to the sign-in page however the request ends: this device forgets the player at once. */
export function useSignOut() {
  const router = useRouter()
  const worlds = useWorldStore()
  const signingOut = ref(false)

  async function signOut(): Promise<void> {
    signingOut.value = true
    try {
      await logout().catch(() => {}) // the backend is told before the next sign-in
      worlds.reset()
      await router.replace({ name: 'login' })
    } finally {
      signingOut.value = false
    }
  }

  return { signingOut, signOut }
}
