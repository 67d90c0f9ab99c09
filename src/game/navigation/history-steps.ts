/**
 * Keeps the browser's history in step with the view. The view changes at once, and the history follows one step at a
 * time. Browsers go back asynchronously: if a second step back began before the first has ended, it could go too far
 * and leave the game.
 */
import { watch } from 'vue'
import type { LocationQuery, RouteLocationNormalizedGeneric as Route, Router } from 'vue-router'
import { reportError } from '@/app/telemetry/crash-reports'
import { queryOf } from './page-address'
import type { View } from './pages-and-tabs'

/**
 * push: adds an entry.
 * update: rewrites the current entry.
 * replace: like update, and makes the entry the new base, from which later pushes are counted.
 * pop: goes back if the previous entry shows this view, else does the same as collapse.
 * collapse: goes back over all entries pushed since the base, or `count` of them, and rewrites the entry it reaches.
 */
type HistoryMode = 'push' | 'update' | 'replace' | 'pop' | 'collapse'

export type HistorySteps = ReturnType<typeof createHistorySteps>

interface Step {
  mode: HistoryMode
  count?: number
  view: View
  resident: string
  reportAs?: HistoryMode
}

interface Entry {
  depth: number // 0 for a base entry (see `replace` above); each push adds 1
  parent: string | null // the address from which the entry was pushed
}

/** A step back that the browser has not finished yet. */
interface Return {
  target: Step | null // the view to write after going back; null: show the view of the reached entry
  timer: ReturnType<typeof setInterval>
}

const DEPTH = '__kqr_ui_nav_depth'
const PARENT = '__kqr_ui_nav_parent'
const BASE: Entry = { depth: 0, parent: null }
// How long the browser may take to go back. Counted in ticks, because time in which the page hangs must not count.
const PATIENCE = { ticks: 10, ms: 100 }

const residentOf = ({ name, params, query }: Pick<Route, 'params' | 'query'> & { name?: unknown }): string | null =>
  name === 'game' ? JSON.stringify([params.worldId, [query.role_id].flat()[0]]) : null

const isSameQuery = (a: LocationQuery, b: LocationQuery): boolean =>
  Object.keys(a).length === Object.keys(b).length && Object.keys(a).every((key) => String(a[key]) === String(b[key]))

const isSameGame = (router: Router, address: string): boolean =>
  residentOf(router.resolve(address)) === residentOf(router.currentRoute.value)

/** Whether the browser's address has already left the game, while the router still loads the next screen's code. */
const hasLeft = (router: Router): boolean => !isSameGame(router, router.options.history.location)

/** Reads the current history entry, but ignores values that another resident's game has left in it. */
function currentEntry(router: Router): Entry {
  const { [DEPTH]: depth, [PARENT]: parent } = router.options.history.state ?? {}
  if (typeof depth !== 'number' || !Number.isInteger(depth) || depth < 1 || typeof parent !== 'string') return BASE
  return isSameGame(router, parent) && !hasLeft(router) ? { depth, parent } : BASE
}

/** `currentView` must return a copy, because a step keeps its view while it waits in the queue. */
export function createHistorySteps(currentView: () => View, show: (query: LocationQuery) => void) {
  let bound: { router: Router; unwatch(): void } | null = null
  let writes = 0

  // Steps are queued and written in order. While the browser is going back, nothing can be written. Of the steps taken
  // in that time, only the latest is kept. It is written when the browser has gone back.
  const waiting: Step[] = []
  let writing: Promise<void> | null = null
  let returning: Return | null = null

  /**
   * Writes the current view to the history. Resolves when the address is written or a step back has begun, and never
   * rejects. The result is false if a later write has begun meanwhile.
   */
  async function write(mode: HistoryMode, count?: number): Promise<boolean> {
    const turn = ++writes
    const resident = bound && residentOf(bound.router.currentRoute.value)
    if (resident) await enqueue({ mode, count, view: currentView(), resident })
    return turn === writes
  }

  function enqueue(step: Step): Promise<void> {
    waiting.push(step)
    return (writing ??= takeWaiting())
  }

  async function takeWaiting(): Promise<void> {
    for (let step = waiting.shift(); step; step = waiting.shift()) await take(step)
    writing = null
  }

  function take(step: Step): Promise<void> | void {
    if (!bound || residentOf(bound.router.currentRoute.value) !== step.resident) return
    if (returning) return void (returning.target = step)
    const { router } = bound
    const route = router.currentRoute.value
    const entry = currentEntry(router)
    const query = queryOf(step.view, route.query)
    const unwound = Math.min(step.count ?? entry.depth, entry.depth)

    if (hasLeft(router)) return navigate(router, { ...step, mode: 'push' }, BASE) // cancels leaving the game
    if (step.mode === 'collapse' && unwound) return goBack(router, unwound, step)
    if (isSameQuery(query, route.query)) return
    if (step.mode === 'push') return navigate(router, step, { depth: entry.depth + 1, parent: route.fullPath })
    if (step.mode === 'update') return navigate(router, step, entry)
    if (step.mode === 'pop') {
      const before = router.options.history.state?.back ?? entry.parent
      if (before === router.resolve({ query }).fullPath) return goBack(router, 1, step)
      if (unwound) return goBack(router, unwound, step)
    }
    return navigate(router, { ...step, mode: 'replace' }, BASE)
  }

  async function navigate(router: Router, { mode, view, reportAs = mode }: Step, { depth, parent }: Entry) {
    const query = queryOf(view, router.currentRoute.value.query)
    try {
      await router.push({ query, state: { [DEPTH]: depth, [PARENT]: parent }, replace: mode !== 'push', force: true })
    } catch (error) {
      reportError(error, { stage: 'nav_sync', errorClass: 'bug', tags: { nav_mode: reportAs } })
    }
  }

  function goBack(router: Router, entries: number, target: Step | null, leaveHere?: () => void): void {
    let ticks = 0
    const timer = setInterval(() => {
      if (++ticks < PATIENCE.ticks) return
      // The browser didn't go back: it keeps only about fifty entries, and ignores a step back beyond them.
      if (!endReturn()) leaveHere?.()
      const resident = residentOf(router.currentRoute.value)
      if (resident) void navigate(router, { mode: 'replace', view: currentView(), resident }, BASE)
    }, PATIENCE.ms)
    returning = { target, timer }
    router.go(-entries)
  }

  function endReturn(): Step | null {
    const target = returning?.target ?? null
    clearInterval(returning?.timer)
    returning = null
    return target
  }

  function onRoute(route: Route): void {
    const target = endReturn()
    const resident = residentOf(route)
    if (target?.resident === resident && !isSameQuery(queryOf(target.view, route.query), route.query))
      void enqueue({ ...target, mode: 'update', reportAs: 'collapse' })
    // While a step still waits to be written, the view is newer than the address, and must not be reset to it.
    else if (!waiting.some((step) => step.resident === resident)) syncFromRoute()
  }

  function syncFromRoute(): void {
    const route = bound?.router.currentRoute.value
    if (route?.name === 'game') show(route.query)
  }

  function unbindRouter(): void {
    bound?.unwatch()
    bound = null
    waiting.length = 0
    endReturn()
  }

  return {
    write,
    syncFromRoute,
    unbindRouter,
    isReturning: (): boolean => returning !== null,

    bindRouter(router: Router): void {
      unbindRouter()
      bound = { router, unwatch: watch(router.currentRoute, onRoute, { flush: 'sync' }) }
      syncFromRoute()
    },

    /** Leaves the open page by going back in the history. If that is impossible, `leaveHere` closes the page. */
    retrace(leaveHere: () => void): void {
      if (bound && !writing && currentEntry(bound.router).depth) return goBack(bound.router, 1, null, leaveHere)
      leaveHere()
      void write('pop')
    },
  }
}
