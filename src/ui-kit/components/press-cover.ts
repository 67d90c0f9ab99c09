/**
 * Whoever presses again because nothing seems to happen must not hit what has just come to lie there. As soon as something
 * else lies under the last press, or it says something else, a transparent cover takes the presses for a moment. But whoever
 * presses "Next" after "Next" means it: what says the same as what was pressed is never covered.
 */
const SIDE_PX = 48
const COVERED_MS = 700
const LONGEST_MS = 1500 // for whoever presses on
const WATCHED_MS = 20_000 // so long an answer may take
const BUSY_MS = 100 // without a frame

const cover = document.createElement('div')
cover.className = 'px-press-cover'
cover.setAttribute('aria-hidden', 'true')

/** What somebody sees there, and what it says if it can be pressed: its name, which way it is switched, whether it is a yes. */
function sightOf(lies: EventTarget | null | undefined): [EventTarget | null | undefined, string | undefined] {
  const control = lies instanceof Element ? lies.closest('a, button, label, summary') : null
  const name = control?.getAttribute('aria-label') ?? control?.textContent.trim()
  const answers = control?.closest('.px-confirm') ? 'to a question' : ''
  return [control ?? lies, control ? `${name} ${control.getAttribute('aria-checked')} ${answers}` : undefined]
}

/** What a control unfolds may stand on it, and says nothing new. */
const isSame = ([one, says]: ReturnType<typeof sightOf>, [other, said]: ReturnType<typeof sightOf>): boolean =>
  one === other && (says === said || (one instanceof Element && one.hasAttribute('aria-expanded')))

function sightAt(x: number, y: number): ReturnType<typeof sightOf> {
  const [top, beneath] = cover.isConnected ? document.elementsFromPoint(x, y) : [document.elementFromPoint(x, y)]
  return sightOf(top === cover ? beneath : top)
}

interface Watch {
  look(): unknown // covers what is new
  catchUp(): void // the same, if no frame has done so for a while
  hold(): void // whoever still presses has not read it yet
  end(): void
}

function watchOver({ clientX: x, clientY: y }: MouseEvent): Watch {
  const until = performance.now() + WATCHED_MS
  let seen = sightAt(x, y)
  const [, pressed] = seen
  let isDrawn = true
  let [drawnAt, takenAt, lookedAt] = [-Infinity, -Infinity, performance.now()]
  let frame = 0

  function look(): ReturnType<typeof sightOf> {
    const [sight, now] = [sightAt(x, y), performance.now()]
    if (!isDrawn) drawnAt = now // however long that frame took
    isDrawn = isSame(sight, seen)
    if (pressed !== undefined && sight[1] === pressed) cover.remove()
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
    look,
    hold: () => void (takenAt = performance.now()),
    catchUp() {
      if (lookedAt < until && performance.now() - lookedAt > BUSY_MS) look()
    },
    end() {
      cancelAnimationFrame(frame)
      cover.remove()
    },
  }
}

let watch: Watch | null = null // over the last press
let isDropped = false // the press that is being made
let down: ReturnType<typeof sightOf> | null = null // where it began

const isOnCover = ({ clientX, clientY }: MouseEvent): boolean => {
  const { left, right, top, bottom } = cover.getBoundingClientRect()
  return cover.isConnected && clientX >= left && clientX <= right && clientY >= top && clientY <= bottom
}

/** A finger that was already down may come up from something else. */
function hasChanged({ target }: MouseEvent): boolean {
  const sight = sightOf(target)
  return down !== null && sight[0] instanceof HTMLButtonElement && !isSame(sight, down)
}

/** A busy page hears of a press before it has drawn, and so before the cover lies there. A key's click has no place. */
function heed(part: MouseEvent): void {
  if (part.type === 'click' && part.detail === 0) return
  if (part.type === 'pointerdown') {
    watch?.catchUp()
    isDropped = isOnCover(part)
    down = sightOf(part.target)
  } else if (part.type === 'mousedown' && part.detail > 1) {
    watch?.look() // a double click may be quicker than any frame
    isDropped ||= isOnCover(part)
  } else if (part.type === 'click') {
    isDropped ||= hasChanged(part)
    down = null
  }
  if (isDropped) {
    if (part.type === 'click') watch?.hold()
    part.stopImmediatePropagation() // or a press outside would close what has just opened
    if (part.type !== 'pointerdown') part.preventDefault() // the focus stays, and with it a phone's keyboard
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
