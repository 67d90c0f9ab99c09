import { shallowRef } from 'vue'
import { reportDisplayGap } from '@/app/labels/display-gaps'

const LARGEST_BATCH = 100

/** The ids that were requested for one resident. */
interface Turn {
  roleId: string
  pending: Set<string>
  loading: Set<string>
  running: Promise<void> | null
}

/** Entries that are fetched on first use, in batches, for one resident at a time. */
export function createBatchedCatalog<Entry>(
  fetchBatch: (roleId: string, ids: string[]) => Promise<Record<string, Entry>>,
  gapScope: string,
) {
  const entries = shallowRef<Record<string, Entry>>({})
  const lost = shallowRef<Record<string, 'failed' | 'missing'>>({}) // request failed, or the backend has no such entry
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
    await Promise.resolve() // collects all ids that are requested in the same tick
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

    /** Returns the entry. If it isn't loaded, returns null and requests it, unless it is in `lost`. */
    get(id: string): Entry | null {
      const entry = entries.value[id]
      if (entry) return entry
      if (!current || lost.value[id] === 'missing') reportDisplayGap(gapScope, id)
      else ask(id)
      return null
    },

    /** Requests these entries. Tries failed ones again, and with `missing` also those that the backend did not know. */
    async refresh(roleId: string, ids: string[], { missing = false } = {}): Promise<void> {
      setRole(roleId)
      const again = new Set(ids.filter((id) => missing || lost.value[id] === 'failed'))
      lost.value = Object.fromEntries(Object.entries(lost.value).filter(([id]) => !again.has(id)))
      ids.forEach(ask)
      await current?.running
    },
  }
}
