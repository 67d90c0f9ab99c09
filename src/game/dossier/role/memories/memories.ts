import { computed, reactive, shallowRef } from 'vue'
import { getRoleMemories, type RoleMemory } from '@/app/api/dossier'
import { apiErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { createCursorList, nextCursor } from '@/game/core/stores/cursor-list'

type MemoryView = 'self' | 'daily'
export type Memories = ReturnType<typeof useMemories>

interface MemoryDay {
  day: number
  mark: string // "today", "yesterday" or nothing
  entries: RoleMemory[]
}

const kindOrder = ({ kind }: RoleMemory): number => (kind === 'daily_event' ? 0 : 1)

function dayMark(day: number, currentDay: number): string {
  if (day === currentDay) return translate('dossier.role.memories_day_today')
  return day === currentDay - 1 ? translate('dossier.role.memories_day_yesterday') : ''
}

/** Days in the backend's order. Within a day, events come before what the resident felt about the player. */
export function memoryDays(memories: readonly RoleMemory[], currentDay: number): MemoryDay[] {
  const days: MemoryDay[] = []
  for (const memory of memories) {
    const { day_number: day } = memory
    if (days.at(-1)?.day !== day) days.push({ day, mark: dayMark(day, currentDay), entries: [] })
    days.at(-1)?.entries.push(memory)
  }
  for (const { entries } of days) entries.sort((a, b) => kindOrder(a) - kindOrder(b) || a.id - b.id)
  return days
}

/** The open view and the daily memories, which are fetched only when the player looks at them. */
export function useMemories(roleId: () => string | null) {
  const view = shallowRef<MemoryView>('self')
  const list = createCursorList<RoleMemory, RoleMemory>({
    keyOf: ({ id }) => id,
    async fetchPage(before) {
      const { items, has_more } = await getRoleMemories(roleId() ?? '', { before })
      return { items, next: nextCursor(has_more, items.at(-1)) }
    },
  })

  function loadIfDue(): void {
    if (roleId() && view.value === 'daily' && !list.loaded.value && !list.loading.value) void list.load()
  }

  function show(wanted: MemoryView): void {
    view.value = wanted
    loadIfDue()
  }

  const errorText = computed(() => {
    const failure = list.error.value ?? list.moreError.value
    return failure ? apiErrorText(failure, translate('dossier.role.memories_load_failed')) : ''
  })
  return reactive({ ...list, view, errorText, show, loadIfDue })
}
