/**
 * Checks whether there is a newer client than this page, and reloads into it. On the web, it compares the code files
 * listed in the server's page with those loaded here; in the native shell, the bundle updater checks.
 */
import { newestPage, renewCachedPage } from '@/app/http/other-requests'
import { runningRequests, untilQuiet } from '@/app/http/running-requests'
import { isNativeApp } from '@/app/native/shell'
import { isKept } from '@/app/session/kept'

type ReloadTrigger = 'forced' | 'foreground'

export interface LandedReload {
  trigger: ReloadTrigger
  attempts: number // how many reloads were needed to get the new version
}

export interface VersionReloadOptions {
  fetchPage(): Promise<string> // the page as the server has it now
  entry: string | null // the running entry script; a development page has none
  isLoaded(path: string): boolean // whether the open page already uses the code file at this path
  renewCachedPage?(): Promise<unknown> // renews the browser's cached page, so that a reload doesn't show the old one
  reload(): void
  onLanded?(landed: LandedReload): void
  hasUnsavedInput?(): boolean
  untilQuiet?(): Promise<unknown> // resolves when the player is idle and has no request running
  watchScreen?(): () => boolean // the returned function tells whether the player has done nothing since this call
  now?(): number
  storage?: Pick<Storage, 'getItem' | 'setItem'>
}

interface VersionReloadChecker {
  /**
   * Returns whether a reload has started. Without `forced`, it never interrupts the player, and does nothing for 5
   * minutes after a completed check.
   */
  checkOnForeground(forced?: boolean): Promise<boolean>
}

const SPACING_MS = 5 * 60_000
const RELOAD_MS = 30_000 // if the page is still there after this, the reload counts as cancelled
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
  let isForced = false // whether any caller of the running check has set `forced`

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
      await options.renewCachedPage?.()
      if (!isForced && (options.hasUnsavedInput?.() || !isUntouched())) {
        lastCheck = 0 // the player did something meanwhile: check again at the next return to the tab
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
      lastCheck = 0 // a phone that has just woken up may be offline: check again at the next return to the tab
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

/** Identifies the running bundle, for example in crash reports. */
export function entryScriptSrc(): string | null {
  const sources = [...document.querySelectorAll('script[type=module]')].map((script) => script.getAttribute('src'))
  return sources.find((source) => source?.startsWith('/assets/')) ?? null
}

const FIELDS = 'textarea, input:not([type=checkbox], [type=radio], [type=range], [type=file], [type=search])'
const typedInto = new WeakSet<EventTarget>()
const unsavedInputs = new Set<() => boolean>()

/**
 * Registers a check for input that a reload would lose, such as a layout being edited. Returns the function that
 * removes the check. Text fields are checked anyway.
 */
export function guardUnsavedInput(isUnsaved: () => boolean): () => void {
  unsavedInputs.add(isUnsaved)
  return () => void unsavedInputs.delete(isUnsaved)
}

function hasUnsavedInput(): boolean {
  const fields = document.querySelectorAll<HTMLInputElement | HTMLTextAreaElement>(FIELDS)
  const isTyped = [...fields].some((field) => typedInto.has(field) && field.value !== '' && !isKept(field.value))
  return isTyped || runningRequests.size > 0 || [...unsavedInputs].some((test) => test())
}

let checker: VersionReloadChecker | null = null

interface OfThePage extends Pick<VersionReloadOptions, 'watchScreen' | 'onLanded'> {
  untilResting(): Promise<unknown>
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
    renewCachedPage,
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

/** In the native shell, the bundle updater registers itself here to answer `checkForNewVersion`. */
export function registerBundleRecovery(recover: () => Promise<boolean>): void {
  recoverBundle = recover
}

/** Returns whether a reload or a bundle switch has started. */
export const checkForNewVersion = async (): Promise<boolean> =>
  checker ? checker.checkOnForeground(true) : ((await recoverBundle?.()) ?? false)

/** Before a fatal failure is reported, `checkForNewVersion` is called after each of these delays (in ms). */
export const reloadRetryDelays = (): number[] => (checker || isNativeApp() ? [0, 2000, 5000, 10_000] : [])
