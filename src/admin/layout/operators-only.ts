import { onMounted, onUnmounted } from 'vue'
import { useRouter } from 'vue-router'
import { isAdmin } from '@/app/session/session'
import { checkOwner } from '../state/shared-state'

/**
 * Returns a check that redirects everybody except operators to the players' pages. It also runs when another tab has
 * changed the session.
 */
export function useOperatorsOnly(): () => boolean {
  const router = useRouter()

  function mayStay(): boolean {
    checkOwner()
    if (!isAdmin()) void router.replace({ name: 'worlds' })
    return isAdmin()
  }

  onMounted(() => addEventListener('storage', mayStay))
  onUnmounted(() => removeEventListener('storage', mayStay))
  return mayStay
}
