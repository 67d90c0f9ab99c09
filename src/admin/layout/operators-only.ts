import { onMounted, onUnmounted } from 'vue'
import { useRouter } from 'vue-router'
import { isAdmin } from '@/app/session/session'
import { checkOwner } from '../state/shared-state'

/** Shows out whoever is no operator any more: when asked, and when another tab has signed out, or in. */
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
