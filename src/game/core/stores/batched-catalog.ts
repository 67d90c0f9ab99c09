import { shallowRef } from 'vue'
import { reportDisplayGap } from '@/app/labels/display-gaps'

const LARGEST_BATCH = 100

/** What one resident has asked for. */
interface Turn {
  roleId: string
  pending: Set<string>
  loading: Set<string>
  running: Promise<void> | null
}

/** Entries that are fetched when somebody asks for them, many at a time, for one resident at a time. */
export function createBatchedCatalog<Entry>(
  fetchBatch: (roleId: string, ids: string[]) => Promise<Record<string, Entry>>,
  gapScope: string,
) {
  const entries = shallowRef<Record<string, Entry>>({})
  const lost = shallowRef<Record<string, 'failed' | 'missing'>>({}) // the request failed, or knew no such id
  let current: Turn | null = null

  function setRole(roleId: string | null): void {
    if (roleId === (current?.roleId ?? null)) return
    current = roleId === null ? null : { roleId, pending: new Set(), loading: new Set(), running: null }
    entries.value = {}
    lost.value = {}
  }

  function ask(id: string): void {
    if (!current || entries.value[id] || lost.value[id] || current.loading.has(id)) return
    current.pending.add(id)
    current.running ??= fetchPending(current)
  }

  async function fetchPending(turn: Turn): Promise<void> {
    await Promise.resolve() // whoever else asks now comes along
    while (turn === current && turn.pending.size > 0) {
      const ids = [...turn.pending].slice(0, LARGEST_BATCH)
      for (const id of ids) turn.pending.delete(id)
      turn.loading = new Set(ids)
      const found = await fetchBatch(turn.roleId, ids).catch(() => null)
      if (turn !== current) return
      turn.loading.clear()
      const without = ids.filter((id) => !found?.[id]).map((id) => [id, found ? 'missing' : 'failed'])
      entries.value = { ...entries.value, ...found }
      lost.value = { ...lost.value, ...Object.fromEntries(without) }
    }
    turn.running = null
  }

  return {
    entries,
    lost,
    setRole,

    /** The entry, or null and it is on its way, unless it is lost. */
    get(id: string): Entry | null {
      const entry = entries.value[id]
      if (entry) return entry
      if (!current || lost.value[id] === 'missing') reportDisplayGap(gapScope, id)
      else ask(id)
      return null
    },

    /** Asks again for what failed, and with `missing` also for what the backend did not know. */
    async refresh(roleId: string, ids: string[], { missing = false } = {}): Promise<void> {
      setRole(roleId)
      const again = new Set(ids.filter((id) => missing || lost.value[id] === 'failed'))
      lost.value = Object.fromEntries(Object.entries(lost.value).filter(([id]) => !again.has(id)))
      ids.forEach(ask)
      await current?.running
    },
  }
}
