/** Loads a report on the selected world's most recent days. Reloads it when the world or `days` changes. */
import { watch } from 'vue'
import { useAdminLoad } from '@/admin/state/admin-load'
import { useKeptChoice } from '@/admin/state/kept-choices'
import { useAdminWorldSelection } from '@/admin/state/world-selection'

const daysOption = (days: number) => ({ value: days, label: `${days} 日` })

export const CENSUS_WINDOWS = [7, 14, 30].map(daysOption)
export const LEDGER_WINDOWS = [{ value: 1, label: '当日' }, ...[3, 7].map(daysOption)]

interface WindowOptions {
  name: string // the number of days is stored under this name, which must be unique within the page
  days: number
  clear?: boolean // the old report disappears while the new one loads
}

export function useWindowReport<Report>(
  action: string,
  fetch: (worldId: string, days: number) => Promise<Report>,
  { name, days: firstDays, clear }: WindowOptions,
) {
  const { worldId } = useAdminWorldSelection()
  const report = useAdminLoad<Report>(action)
  const days = useKeptChoice(name, firstDays)

  function reload(): void {
    const world = worldId.value
    if (world) void report.load(() => fetch(world, days.value), { clear })
  }

  watch([worldId, days], reload, { immediate: true })
  return { report, days, reload }
}
