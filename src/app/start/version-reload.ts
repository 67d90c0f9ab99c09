/**
 * Is there a newer client than this page, and if so, reload into it. On the web the code files that the server's page
 * names are compared with those loaded here; in the shell the bundle updater is asked.
 */
import { newestPage, renewKeptPage } from '@/app/http/other-requests'
import { onTheWay, untilQuiet } from '@/app/http/on-the-way'
import { isNativeApp } from '@/app/native/shell'
import { isKept } from '@/app/session/kept'

type ReloadTrigger = 'forced' | 'foreground'

export interface LandedReload {
  trigger: ReloadTrigger
  attempts: number // reloads it took
}

export interface VersionReloadOptions {
  fetchPage(): Promise<string> // the page as the server has it now
  entry: string | null // the running entry script; a development page has none
  isLoaded(path: string): boolean // whether this page has that code file
  renewKeptPage?(): Promise<unknown> // else a reload may bring the old one back, or none
  reload(): void
  onLanded?(landed: LandedReload): void
  hasUnsavedInput?(): boolean
  untilQuiet?(): Promise<unknown> // nothing is on its way, and the player's hands are at rest
  watchScreen?(): () => boolean // whether nothing has been pressed since
  now?(): number
  storage?: Pick<Storage, 'getItem' | 'setItem'>
}

interface VersionReloadChecker {
  /** True when a reload has started. Unforced checks are spaced out, and give way to whatever the player does. */
  checkOnForeground(forced?: boolean): Promise<boolean>
}

const SPACING_MS = 5 * 60_000
const RELOAD_MS = 30_000 // a page that is still there then was kept by the player, who had something to save
const MAX_ATTEMPTS = 3 // for one set of code files: a cache may go on serving the old page
const TARGET = 'px_version_reload_pending_target'
const ATTEMPTS = 'px_version_reload_attempts'
const TRIGGER = 'px_version_reload_trigger'

const codeFiles = (page: string): string[] => [...new Set(page.match(/\/assets\/[^"'\s]+\.(?:js|css)/g))]

export function createVersionReloadChecker(options: VersionReloadOptions): VersionReloadChecker {
  const { entry, isLoaded, storage, now = Date.now } = options
  const stored = storage?.getItem(ATTEMPTS) ?? ''
  let target = storage?.getItem(TARGET) ?? '' // the set of code files that the last reload aimed at
  let attempts = /^\d+$/.test(stored) ? Number(stored) : 0
  let trigger: ReloadTrigger = storage?.getItem(TRIGGER) === 'forced' ? 'forced' : 'foreground'
  let lastCheck = 0
  let running: Promise<boolean> | null = null
  let reloading = false
  let isForced = false // the running check, by whoever began or joined it

  function save() {
    storage?.setItem(TARGET, target)
    storage?.setItem(ATTEMPTS, String(attempts))
    storage?.setItem(TRIGGER, trigger)
  }

  function noteLanding() {
    if (!target || !target.split(',').every(isLoaded)) return
    const landed = { trigger, attempts }
    target = ''
    attempts = 0
    save()
    options.onLanded?.(landed)
  }

  async function check(): Promise<boolean> {
    const isUntouched = options.watchScreen?.() ?? (() => true)
    try {
      noteLanding()
      const files = codeFiles(await options.fetchPage())
      if (files.every(isLoaded)) return false
      await options.renewKeptPage?.()
      if (!isForced && (options.hasUnsavedInput?.() || !isUntouched())) {
        lastCheck = 0 // typed or pressed while the page was on its way: the next return to the tab asks again
        return false
      }
      if (isForced) await options.untilQuiet?.()
      const set = files.sort().join(',')
      if (set !== target) {
        target = set
        attempts = 0
      }
      if (attempts >= MAX_ATTEMPTS) return false
      attempts += 1
      trigger = isForced ? 'forced' : 'foreground'
      save()
      reloading = true
      setTimeout(() => (reloading = false), RELOAD_MS)
      options.reload()
      return true
    } catch {
      lastCheck = 0 // a phone that has just been woken up may have no line yet
      return false
    }
  }

  if (entry) noteLanding()

  return {
    async checkOnForeground(forced = false) {
      if (!entry) return false
      if (reloading) return true
      isForced = forced || (running !== null && isForced)
      if (running) return running
      if (!forced && (now() - lastCheck < SPACING_MS || options.hasUnsavedInput?.())) return false
      lastCheck = now()
      running = check().finally(() => (running = null))
      return running
    },
  }
}

/** Names the running web bundle. */
export function entryScriptSrc(): string | null {
  const sources = [...document.querySelectorAll('script[type=module]')].map((script) => script.getAttribute('src'))
  return sources.find((source) => source?.startsWith('/assets/')) ?? null
}

const FIELDS = 'textarea, input:not([type=checkbox], [type=radio], [type=range], [type=file], [type=search])'
const typedInto = new WeakSet<EventTarget>() // else it shows what it began with
const unsavedInputs = new Set<() => boolean>()

/**
 * Whoever holds input that a reload would lose (a layout being edited) says so here, and calls the answer when it goes
 * away. Text in a field on the screen needs no word, and what is kept while it is typed is not lost.
 */
export function guardUnsavedInput(isUnsaved: () => boolean): () => void {
  unsavedInputs.add(isUnsaved)
  return () => void unsavedInputs.delete(isUnsaved)
}

function hasUnsavedInput(): boolean {
  const fields = document.querySelectorAll<HTMLInputElement | HTMLTextAreaElement>(FIELDS)
  const isTyped = [...fields].some((field) => typedInto.has(field) && field.value !== '' && !isKept(field.value))
  return isTyped || onTheWay.size > 0 || [...unsavedInputs].some((test) => test())
}

let checker: VersionReloadChecker | null = null

interface OfThePage extends Pick<VersionReloadOptions, 'watchScreen' | 'onLanded'> {
  untilResting(): Promise<unknown> // the player's hands
}

export function installVersionReloadChecker({ untilResting, ...ofThePage }: OfThePage): void {
  if (typeof document === 'undefined') return
  const installed = createVersionReloadChecker({
    fetchPage: newestPage,
    entry: entryScriptSrc(),
    isLoaded: (path) =>
      [...document.querySelectorAll('script, link')].some(
        (element) => (element.getAttribute('src') ?? element.getAttribute('href')) === path,
      ),
    renewKeptPage,
    reload: () => location.reload(),
    ...ofThePage,
    hasUnsavedInput,
    untilQuiet: () => untilQuiet(untilResting),
    storage: sessionStorage,
  })
  checker = installed
  window.addEventListener('input', ({ target }) => target && typedInto.add(target), true)
  const onForeground = () => {
    if (document.visibilityState !== 'hidden') void installed.checkOnForeground()
  }
  document.addEventListener('visibilitychange', onForeground)
  window.addEventListener('pageshow', onForeground)
  window.addEventListener('focus', onForeground)
}

let recoverBundle: (() => Promise<boolean>) | null = null

/** The bundle updater of the shell takes the question over. */
export function registerBundleRecovery(recover: () => Promise<boolean>): void {
  recoverBundle = recover
}

/** True when a reload or a bundle switch has started. */
export const checkForNewVersion = async (): Promise<boolean> =>
  checker ? checker.checkOnForeground(true) : ((await recoverBundle?.()) ?? false)

/** How long to wait before each `checkForNewVersion` of a screen that is about to report a fatal failure. */
export const reloadRetryDelays = (): number[] => (checker || isNativeApp() ? [0, 2000, 5000, 10_000] : [])
