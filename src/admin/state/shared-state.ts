/** The list of worlds and the duty desk's overview, which all pages share. They belong to the session that read them. */
import { computed, shallowRef } from 'vue'
import { adminGetOverview, adminListWorlds } from '@/app/api/admin'
import type { AdminOverview, AdminWorld } from '@/app/api/admin-records'
import { actionErrorText } from '@/app/http/error-text'
import { isForbidden, isSameSession, markSession } from '@/app/session/session'

let owner = markSession()

/** Raised whenever another session has taken over: what a page holds of the one before must go too. */
const sessionTurn = shallowRef(0)

/** The world that an address named last. */
const lastWorldId = shallowRef<string | null>(null)

/** Unlike a page's load, this one keeps its failure's text until a success, so that a tick doesn't blink. */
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

// The bars read these lists on every page: an answer without them has failed, and a hole in one is left out.
const worlds = sharedValue<AdminWorld[]>([], '读取世界列表', async () =>
  (await adminListWorlds()).items.filter(Boolean),
)
const overview = sharedValue<AdminOverview | null>(null, '读取值班台', async () => {
  const answer = await adminGetOverview()
  return { ...answer, attention: answer.attention.filter(Boolean) }
})

/** Drops what was read, and the answers still to come. */
function forgetAll(refusal = ''): void {
  worlds.forget(refusal)
  overview.forget(refusal)
}

/** Somebody else may be signed in by now, also by way of another tab. */
export function checkOwner(): void {
  if (isSameSession(owner)) return
  owner = markSession()
  forgetAll()
  lastWorldId.value = null
  sessionTurn.value += 1
}

/** The backend's words, while it denies this session the console. */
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

/** Shows a change at once. By id, for a tick may have replaced the list while the change was under way. */
export function patchAdminWorld(worldId: string, change: Partial<AdminWorld>): void {
  worlds.value.value = worlds.value.value.map((world) => (world.world_id === worldId ? { ...world, ...change } : world))
}
