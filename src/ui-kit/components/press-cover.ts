/**
 * Players press again when nothing seems to happen. That second press must not hit a control that has just appeared. So
 * when the element under the last press is replaced, or its text or state changes, a transparent cover marks the place,
 * and presses there are ignored for a moment. A new control with the same text is not covered, because somebody who
 * presses "Next" twice means it. But "Delete" in another row is covered.
 */
import { onFingerDrag } from '@/app/start/finger-drag'

const NEAR_PX = 24 // the cover reaches at least this far from the press
const FAR_PX = 40 // and up to this far on a pressed `PxButton`, because a thumb rarely hits the same spot twice
const COVERED_MS = 700
const LONGEST_MS = 1500 // the longest time for a cover, even if the player keeps pressing
const WATCHED_MS = 20_000 // how long to watch the place of a press: a slow answer may change the page late

const cover = document.createElement('div')
cover.className = 'px-press-cover'
cover.setAttribute('aria-hidden', 'true')

interface Sight {
  lies: EventTarget | null | undefined
  words?: (string | undefined)[] // of a control: its text and its accessible name
  isOn?: string | null
  within?: Element | null // its row or dialog: "Delete" in one row is not the same as "Delete" in the next
}

function sightOf(lies: Sight['lies']): Sight {
  const control = lies instanceof Element ? lies.closest('a, button, label, summary') : null
  if (!control) return { lies }
  const text = control.textContent.trim() || undefined
  return {
    lies: control,
    words: [text, control.getAttribute('aria-label') ?? text],
    isOn: control.getAttribute('aria-checked'),
    within: control.closest('li, tr, .px-list-item, .px-confirm'),
  }
}

const withoutFigures = ({ words }: Sight) => words?.join().replaceAll(/\d+/g, '')

/**
 * Whether `one` and `other` show the same element with the same text and state. Different digits in the text don't
 * matter. If the element opens or closes something, its text may even change completely.
 */
const isUnchanged = (one: Sight, other: Sight): boolean =>
  one.lies === other.lies &&
  ((one.isOn === other.isOn && withoutFigures(one) === withoutFigures(other)) ||
    (one.lies instanceof Element && one.lies.hasAttribute('aria-expanded')))

const saysTheSame = (one: Sight, other: Sight): boolean =>
  one.isOn === other.isOn &&
  one.within === other.within &&
  Boolean(one.words?.some((word, index) => word !== undefined && word === other.words?.[index]))

function sightAt(x: number, y: number): Sight {
  const [top, beneath] = cover.isConnected ? document.elementsFromPoint(x, y) : [document.elementFromPoint(x, y)]
  return sightOf(top === cover ? beneath : top)
}

interface Watch {
  /** Covers the place of the last press if something has changed there. This also happens before each frame. */
  look(): void
  hold(): void // keeps the cover for longer, because the player has pressed again
  end(): void
}

/**
 * Returns the area to cover after a press at `x`, `y`. It is larger on a `PxButton`, because a question may replace it.
 * Other controls, such as list rows, open pages. Players who know the page may press there at once, and mean it.
 */
function areaOf({ lies }: Sight, x: number, y: number): Partial<CSSStyleDeclaration> {
  const isButton = lies instanceof Element && lies.matches('.px-button')
  const button = isButton ? lies.getBoundingClientRect() : new DOMRect(x, y)
  const left = Math.min(x - NEAR_PX, Math.max(button.left, x - FAR_PX))
  const top = Math.min(y - NEAR_PX, Math.max(button.top, y - FAR_PX))
  const right = Math.max(x + NEAR_PX, Math.min(button.right, x + FAR_PX))
  const bottom = Math.max(y + NEAR_PX, Math.min(button.bottom, y + FAR_PX))
  return { left: `${left}px`, top: `${top}px`, width: `${right - left}px`, height: `${bottom - top}px` }
}

function watchOver({ clientX: x, clientY: y }: MouseEvent): Watch {
  const until = performance.now() + WATCHED_MS
  const pressed = sightAt(x, y)
  const area = areaOf(pressed, x, y)
  let seen = pressed
  let isDrawn = true
  let [drawnAt, takenAt, lookedAt] = [-Infinity, -Infinity, performance.now()]
  let frame = 0

  function look(): Sight {
    const [sight, now] = [sightAt(x, y), performance.now()]
    // If the previous call found a change, the browser has drawn it only now. So the time for which the place is
    // covered begins now.
    if (!isDrawn) drawnAt = now
    isDrawn = isUnchanged(sight, seen)
    if (saysTheSame(sight, pressed)) cover.remove()
    else if (!isDrawn) {
      Object.assign(cover.style, area)
      document.body.append(cover)
    } else if (now > Math.min(Math.max(drawnAt, takenAt) + COVERED_MS, drawnAt + LONGEST_MS)) cover.remove()
    return sight
  }
  function goOn(): void {
    seen = look()
    lookedAt = performance.now()
    if (lookedAt < until || cover.isConnected) frame = requestAnimationFrame(goOn)
  }
  frame = requestAnimationFrame(goOn)

  return {
    look: () => void (lookedAt < until && look()),
    hold: () => void (takenAt = performance.now()),
    end() {
      cancelAnimationFrame(frame)
      cover.remove()
    },
  }
}

let watch: Watch | null = null // watches the place of the last press
let isDropped = false // whether the current press is ignored
let down: Sight | null = null // what lay under the current press when it began

/** Ignores the press that begins with this `pointerdown`, for example because it only closes an open list. */
export function dropPress(pointerdown: PointerEvent): void {
  isDropped = true
  pointerdown.stopPropagation()
}

const isOnCover = ({ clientX, clientY }: MouseEvent): boolean => {
  const { left, right, top, bottom } = cover.getBoundingClientRect()
  return cover.isConnected && clientX >= left && clientX <= right && clientY >= top && clientY <= bottom
}

function hasChanged({ target }: MouseEvent): boolean {
  const sight = sightOf(target)
  return down !== null && sight.lies instanceof HTMLButtonElement && !isUnchanged(sight, down)
}

/**
 * Ignores a press on the cover, or on a button that has changed since the press began. The cover appears with the next
 * frame, but a busy page may handle the press earlier. So `look` is called first: it places the cover if one is needed.
 */
function filterPress(part: MouseEvent): void {
  if (part.type === 'click' && part.detail === 0) return // not from a pointer, but from the keyboard, for example
  if (part.type === 'pointerdown') {
    watch?.look()
    isDropped = isOnCover(part)
    down = sightOf(part.target)
  } else if (part.type === 'mousedown' && part.detail > 1) {
    watch?.look() // a double click: the page may have changed since its `pointerdown`
    isDropped ||= isOnCover(part)
  } else if (part.type === 'click') {
    watch?.look() // on a busy page, the control may have changed since this press began
    isDropped ||= isOnCover(part) || hasChanged(part)
    down = null
  }
  if (isDropped) {
    if (part.type === 'click') watch?.hold()
    part.stopImmediatePropagation() // else a menu that has just opened would close
    part.preventDefault() // keeps the focus, so that a phone's keyboard stays open
  } else if (part.type === 'click') {
    watch?.end()
    watch = watchOver(part)
  }
}

/** Removes the cover when the player scrolls. After that, another control at the same place is no surprise. */
function scroll(): void {
  watch?.end()
  watch = null
}

for (const part of ['pointerdown', 'mousedown', 'pointerup', 'mouseup', 'click', 'dblclick'] as const)
  addEventListener(part, filterPress, true)
addEventListener('wheel', scroll, { capture: true, passive: true })
onFingerDrag(scroll)
