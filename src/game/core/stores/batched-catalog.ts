import { shallowRef } from 'vue'
import { reportDisplayGap } from '@/app/labels/display-gaps'

const LARGEST_BATCH = 100

interface RoleRequests {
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
  let current: RoleRequests | null = null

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

  async function fetchPending(requests: RoleRequests): Promise<void> {
    await Promise.resolve() // collects all ids that are requested in the same tick
    while (requests === current && requests.pending.size > 0) {
      const ids = [...requests.pending].slice(0, LARGEST_BATCH)
      for (const id of ids) requests.pending.delete(id)
      requests.loading = new Set(ids)
      const found = await fetchBatch(requests.roleId, ids).catch(() => null)
      if (requests !== current) return
      requests.loading.clear()
      const without = ids.filter((id) => !found?.[id]).map((id) => [id, found ? 'missing' : 'failed'])
      entries.value = { ...entries.value, ...found }
      lost.value = { ...lost.value, ...Object.fromEntries(without) }
    }
    requests.running = null
  }

  return {
    entries,
    lost,
    setRole,

    get(id: string): Entry | null {
      const entry = entries.value[id]
      if (entry) return entry
      if (!current || lost.value[id] === 'missing') reportDisplayGap(gapScope, id)
      else ask(id)
      return null
    },

    /**
     * Requests those of these entries that aren't loaded. Tries failed ones again, and with `missing` also those that
     * the backend did not know.
     */
    async refresh(roleId: string, ids: string[], { missing = false } = {}): Promise<void> {
      setRole(roleId)
      const again = new Set(ids.filter((id) => missing || lost.value[id] === 'failed'))
      lost.value = Object.fromEntries(Object.entries(lost.value).filter(([id]) => !again.has(id)))
      ids.forEach(ask)
      await current?.running
    },
  }
}
