import { type Ref, onMounted, onUnmounted, ref, watch } from 'vue'
import { useRouter } from 'vue-router'
import { isAdmin } from '@/app/session/session'
import { checkOwner, useAdminOverview, useAdminWorlds } from '../state/shared-state'

const TICK_MS = 30_000

/** The console's pulse: it moves the clock, keeps the shared values fresh, and shows out whoever is no operator any more. */
export function useAdminTick(narrow: Readonly<Ref<boolean>>) {
  const router = useRouter()
  const { refreshAdminWorlds } = useAdminWorlds()
  const { refreshAdminOverview } = useAdminOverview()
  const now = ref(new Date().toISOString())

  function mayStay(): boolean {
    checkOwner()
    if (!isAdmin()) void router.replace({ name: 'worlds' })
    return isAdmin()
  }

  function refreshShared(): void {
    void refreshAdminWorlds()
    void refreshAdminOverview()
  }

  function adminTick(): void {
    now.value = new Date().toISOString()
    if (mayStay() && !narrow.value) refreshShared()
  }

  let timer: ReturnType<typeof setInterval> | undefined
  onMounted(() => {
    adminTick()
    timer = setInterval(adminTick, TICK_MS)
    addEventListener('storage', mayStay) // another tab has signed out, or in
  })
  onUnmounted(() => {
    clearInterval(timer)
    removeEventListener('storage', mayStay)
  })
  watch(narrow, (isNarrow) => isNarrow || adminTick())

  return { now, adminTick, refreshShared }
}
