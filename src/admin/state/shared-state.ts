/** The list of worlds and the home page's overview, which all pages share. Another session never sees them. */
import { computed, shallowRef } from 'vue'
import { adminGetOverview, adminListWorlds } from '@/app/api/admin'
import type { AdminOverview, AdminWorld } from '@/app/api/admin-records'
import { actionErrorText } from '@/app/http/error-text'
import { isForbidden, isSameSession, markSession } from '@/app/session/session'

let owner = markSession()

/** Raised when the session has changed. The layout then creates the page anew, without the old session's data. */
const sessionTurn = shallowRef(0)

/** The id of the last selected world. The console shows this world if the address contains no world id. */
const lastWorldId = shallowRef<string | null>(null)

/**
 * Data that is refreshed regularly. Unlike a page's load, it keeps its error message until the next success, so that
 * the message doesn't blink.
 */
function sharedValue<Value>(initial: Value, action: string, fetch: () => Promise<Value>) {
  const value = shallowRef(initial)
  const error = shallowRef('')
  const loading = shallowRef(false)
  const settled = shallowRef(false)
  const refused = shallowRef(false)
  let latest = 0

  function forget(refusal: string): void {
    latest += 1
    value.value = initial
    error.value = refusal
    loading.value = false
    settled.value = refused.value = refusal !== ''
  }

  async function refresh(): Promise<void> {
    checkOwner()
    const turn = ++latest
    loading.value = true
    const outcome = await fetch().then(
      (answer) => ({ answer }),
      (failure: unknown) => ({ failure }),
    )
    checkOwner()
    if (turn !== latest) return
    const text = 'failure' in outcome ? actionErrorText(outcome.failure, action) : ''
    if ('failure' in outcome && isForbidden(outcome.failure)) return forgetAll(text)
    if ('answer' in outcome) value.value = outcome.answer
    error.value = text
    loading.value = refused.value = false
    settled.value = true
  }

  return { value, error, loading, settled, refused, refresh, forget }
}

// The sidebar and the top bar need this data on every page. Null entries in the lists are left out, because they can't
// be rendered. If a whole list is missing, the load fails.
const worlds = sharedValue<AdminWorld[]>([], '读取世界列表', async () =>
  (await adminListWorlds()).items.filter(Boolean),
)
const overview = sharedValue<AdminOverview | null>(null, '读取值班台', async () => {
  const answer = await adminGetOverview()
  return { ...answer, attention: answer.attention.filter(Boolean) }
})

/** Drops the loaded data, and ignores answers that are still to come. */
function forgetAll(refusal = ''): void {
  worlds.forget(refusal)
  overview.forget(refusal)
}

/** Drops all data if the session has changed, in this tab or in another. */
export function checkOwner(): void {
  if (isSameSession(owner)) return
  owner = markSession()
  forgetAll()
  lastWorldId.value = null
  sessionTurn.value += 1
}

/** The error message if the operator has no access to the console, else empty. */
const refusal = computed(() => [worlds, overview].find(({ refused }) => refused.value)?.error.value ?? '')

export function useAdminRight() {
  checkOwner()
  return { sessionTurn, refusal }
}

export function useAdminWorlds() {
  checkOwner()
  return {
    worlds: worlds.value,
    worldsLoaded: worlds.settled,
    worldsError: worlds.error,
    refreshAdminWorlds: worlds.refresh,
    lastWorldId,
  }
}

export function useAdminOverview() {
  checkOwner()
  return {
    overview: overview.value,
    overviewError: overview.error,
    overviewLoading: overview.loading,
    refreshAdminOverview: overview.refresh,
  }
}

/** Shows a change at once. Finds the world by its id, because a refresh may have replaced the list meanwhile. */
export function patchAdminWorld(worldId: string, change: Partial<AdminWorld>): void {
  worlds.value.value = worlds.value.value.map((world) => (world.world_id === worldId ? { ...world, ...change } : world))
}
