/**
 * Moves the keyboard's focus when a page, a panel or a step replaces another. An element that stays visible usually
 * keeps the focus. Dialogs and menus, which keep Tab within themselves, use `useFocusScope` instead.
 */
import { nextTick, watch, type WatchSource } from 'vue'

type Place = () => HTMLElement | null | undefined

/** Identifies a control by its text without digits, because its page may be rendered again with other numbers. */
interface Mark {
  words: string
  nth: number // its index among the controls with the same text
}

const CONTROLS = 'button, a[href], [tabindex="0"]'
const PATIENCE_MS = 5000 // how long to wait for parts of a page that load late
const PLAYER_MOVES = ['pointerdown', 'keydown']

const isShown = (element: Element): boolean => element.getClientRects().length > 0
const controlsIn = (scope: Element | null | undefined) => [...(scope?.querySelectorAll<HTMLElement>(CONTROLS) ?? [])]
const wordsOf = (control: Element): string =>
  (control.getAttribute('aria-label') ?? control.textContent).replace(/[\d.,\s]+/g, '')

const allSaying = (words: string, scope: Element | null | undefined): HTMLElement[] =>
  controlsIn(scope).filter((control) => wordsOf(control) === words && isShown(control))

function focusedIn(scope: Element | null | undefined): Mark | null {
  const focused = document.activeElement
  if (!focused || !scope?.contains(focused)) return null
  const words = wordsOf(focused)
  const nth = allSaying(words, scope).findIndex((control) => control === focused)
  return nth < 0 ? null : { words, nth }
}

function openersOf(names: string[], scope: Element | null | undefined): HTMLElement[] {
  const openers = controlsIn(scope).filter((control) => control.dataset.opens && isShown(control))
  return names.flatMap((name) => openers.filter(({ dataset }) => dataset.opens === name))
}

const isLost = (): boolean =>
  !document.activeElement || document.activeElement === document.body || !isShown(document.activeElement)

/** Focuses `place` if nothing visible has the focus, such as when the focused control has disappeared. */
export function catchFocus(place: HTMLElement | null | undefined): void {
  if (isLost()) place?.focus({ preventScroll: true })
}

/** Like `catchFocus`, but also takes the focus from an element around `control`, or from the page's header. */
export function returnFocus(control: HTMLElement | null | undefined): void {
  const focused = document.activeElement
  if (control && (isLost() || focused?.contains(control) || focused?.closest('.surface-header')))
    control.focus({ preventScroll: true })
}

export const firstControl = (scope: Element | null | undefined): HTMLElement | undefined =>
  controlsIn(scope).find((control) => control.matches(':not(:disabled)') && isShown(control))

/**
 * Focuses the start of a page that opens. When the player goes back from it, focuses the control that had opened it.
 * `shown` names the page, and `scope` is the element in which the pages replace one another.
 */
export function usePageFocus(
  scope: Place,
  shown: () => readonly string[],
  { start = scope, scrolls = false }: { start?: Place; scrolls?: boolean } = {},
): void {
  let trail: { page: string; control: Mark | null }[] = [] // the pages to which the player can go back

  watch(
    () => shown().join('\n'),
    async (page, left, onCleanup) => {
      const wait = new AbortController()
      onCleanup(() => wait.abort())
      const known = trail.findIndex((behind) => behind.page === page)
      const mark = trail[known]?.control
      trail = known < 0 ? [...trail, { page: left, control: focusedIn(scope()) }] : trail.slice(0, known)

      function goBack(): boolean {
        const openers = openersOf(left.split('\n'), scope())
        const marked = mark && allSaying(mark.words, scope())[mark.nth]
        // If several controls open the page that was left, the control that the player had used gets the focus.
        const control = marked && openers.includes(marked) ? marked : (openers[0] ?? marked)
        returnFocus(control)
        if (!control || control !== document.activeElement) return false
        // The page may have scrolled back to its top.
        if (control.matches(':focus-visible')) control.scrollIntoView({ block: 'nearest' })
        return true
      }

      await nextTick()
      if (wait.signal.aborted) return
      const isBack = goBack()
      if (!isBack) catchFocus(start())
      if (scrolls) document.activeElement?.scrollIntoView({ block: 'nearest' })
      if (!isBack && mark) whileWaiting(wait, scope(), () => goBack() && wait.abort())
    },
  )
}

/**
 * Calls `tryAgain` whenever the page's content changes, until `wait` is aborted. This happens at the latest when the
 * player presses something or the time is up.
 */
export function whileWaiting(wait: AbortController, scope: Element | null | undefined, tryAgain: () => void): void {
  const changes = new MutationObserver(tryAgain)
  if (scope) changes.observe(scope, { childList: true, subtree: true, attributeFilter: ['disabled'] })
  const patience = setTimeout(() => wait.abort(), PATIENCE_MS)
  for (const move of PLAYER_MOVES)
    document.addEventListener(move, () => wait.abort(), { capture: true, signal: wait.signal })
  wait.signal.addEventListener('abort', () => {
    changes.disconnect()
    clearTimeout(patience)
  })
}

/** Focuses the start of a step that opens, unless the player is writing in a field outside the steps. */
export function useStepFocus(
  step: WatchSource | WatchSource[],
  start: () => { focus(): void } | null | undefined,
): void {
  watch(step, () => document.activeElement?.matches('input, textarea') || start()?.focus(), { flush: 'post' })
}
