import { watch } from 'vue'

const PAUSE_MS = 700

let movedAt = -Infinity

/** Call this for a list with buttons that change something. `places` must change whenever the list's rows move. */
export function watchRows(places: () => string): void {
  watch(places, () => void (movedAt = performance.now()))
}

/**
 * Ignores a click right after rows have appeared or moved, because it may have been meant for another row. Keys work at
 * once: the keyboard's focus moves along with its row. Use it with `@click.capture` on an element around the buttons.
 * Don't use `pointer-events: none` instead: when it ends, `press-cover.ts` would ignore clicks for another moment.
 */
export function ignoreIfMoved(click: MouseEvent): void {
  if (click.detail > 0 && performance.now() - movedAt < PAUSE_MS) click.stopPropagation()
}
