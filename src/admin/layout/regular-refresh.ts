import { onMounted, onUnmounted, ref, watch, type Ref } from 'vue'
import { useAdminOverview, useAdminWorlds } from '../state/shared-state'
import { useOperatorsOnly } from './operators-only'

const TICK_MS = 30_000

/** Every half minute, updates the clock and, on a wide screen, reloads the data that all pages share. */
export function useRegularRefresh(narrow: Readonly<Ref<boolean>>) {
  const mayStay = useOperatorsOnly()
  const { refreshAdminWorlds } = useAdminWorlds()
  const { refreshAdminOverview } = useAdminOverview()
  const now = ref(new Date().toISOString())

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
  })
  onUnmounted(() => clearInterval(timer))
  watch(narrow, (isNarrow) => isNarrow || adminTick())

  return { now, adminTick, refreshShared }
}
