/**
 * Whoever presses again because nothing seems to happen must not hit what has just come to lie there. As soon as something
 * else lies under the last press, or it says something else, a transparent cover takes the presses for a moment. But whoever
 * presses "Next" after "Next" means it: what says the same as what was pressed is never covered.
 */
const SIDE_PX = 48
const COVERED_MS = 700
const LONGEST_MS = 1500 // for whoever presses on
const WATCHED_MS = 20_000 // so long an answer may take

const cover = document.createElement('div')
cover.className = 'px-press-cover'
cover.setAttribute('aria-hidden', 'true')

interface Sight {
  lies: EventTarget | null | undefined
  words?: (string | undefined)[] // if it can be pressed: what it shows, and its name
  isOn?: string | null
  within?: Element | null // a row's "Delete" is not the next row's, and a yes is not what has led to the question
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

/** A figure that ticks is no news, nor is what a control has unfolded on itself. */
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
  look(): void // covers what is new, also before the next frame
  hold(): void // whoever still presses has not read it yet
  end(): void
}

function watchOver({ clientX: x, clientY: y }: MouseEvent): Watch {
  const until = performance.now() + WATCHED_MS
  const pressed = sightAt(x, y)
  let seen = pressed
  let isDrawn = true
  let [drawnAt, takenAt, lookedAt] = [-Infinity, -Infinity, performance.now()]
  let frame = 0

  function look(): Sight {
    const [sight, now] = [sightAt(x, y), performance.now()]
    if (!isDrawn) drawnAt = now // however long that frame took
    isDrawn = isUnchanged(sight, seen)
    if (saysTheSame(sight, pressed)) cover.remove()
    else if (!isDrawn) {
      Object.assign(cover.style, { left: `${x - SIDE_PX / 2}px`, top: `${y - SIDE_PX / 2}px` })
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

let watch: Watch | null = null // over the last press
let isDropped = false // the press that is being made
let down: Sight | null = null // where it began

const isOnCover = ({ clientX, clientY }: MouseEvent): boolean => {
  const { left, right, top, bottom } = cover.getBoundingClientRect()
  return cover.isConnected && clientX >= left && clientX <= right && clientY >= top && clientY <= bottom
}

/** A finger that was already down may come up from something else. */
function hasChanged({ target }: MouseEvent): boolean {
  const sight = sightOf(target)
  return down !== null && sight.lies instanceof HTMLButtonElement && !isUnchanged(sight, down)
}

/** A busy page hears of a press before it has drawn, and so before the cover lies there. A key's click has no place. */
function heed(part: MouseEvent): void {
  if (part.type === 'click' && part.detail === 0) return
  if (part.type === 'pointerdown') {
    watch?.look()
    isDropped = isOnCover(part)
    down = sightOf(part.target)
  } else if (part.type === 'mousedown' && part.detail > 1) {
    watch?.look() // a double click may be quicker than any frame
    isDropped ||= isOnCover(part)
  } else if (part.type === 'click') {
    watch?.look() // it may have begun before the press before was heard
    isDropped ||= isOnCover(part) || hasChanged(part)
    down = null
  }
  if (isDropped) {
    if (part.type === 'click') watch?.hold()
    part.stopImmediatePropagation() // or a press outside would close what has just opened
    part.preventDefault() // the focus stays, and with it a phone's keyboard
  } else if (part.type === 'click') {
    watch?.end()
    watch = watchOver(part)
  }
}

/** By hand: what comes to lie there now was looked for. */
function scroll(): void {
  watch?.end()
  watch = null
}

for (const part of ['pointerdown', 'mousedown', 'pointerup', 'mouseup', 'click', 'dblclick'] as const)
  addEventListener(part, heed, true)
for (const hand of ['wheel', 'touchmove'] as const) addEventListener(hand, scroll, { capture: true, passive: true })
