/** Drawings wait their turn: two at a time, the most urgent first, and none while nobody can see the page. */
const AT_ONCE = 2

/** The answer of a drawing that found the page hidden; it starts over when the page is shown. */
export const whenVisible = Symbol('when the page is visible')

export interface Drawing<Picture> {
  draw(): Promise<Picture | null | typeof whenVisible>
  isWanted(): boolean
  urgency(): number // asked whenever a place is free, so it may change while the drawing waits
}

interface Waiting {
  isWanted(): boolean
  urgency(): number
  start(): Promise<boolean> // false: has to wait again
  drop(): void
}

const waiting: Waiting[] = [] // the earliest first
let running = 0

/** A turn of the event loop, so that many drawings never make one long task. A timer would add its least delay. */
const nextTurn = () =>
  new Promise<void>((resolve) => {
    const { port1, port2 } = new MessageChannel()
    port1.onmessage = () => {
      port1.close()
      resolve()
    }
    port2.postMessage(null)
  })

/** Null means that nobody wants the picture any more. */
export function queueDrawing<Picture>({ draw, isWanted, urgency }: Drawing<Picture>): Promise<Picture | null> {
  return new Promise((resolve, reject) => {
    const start = async () => {
      try {
        const picture = isWanted() ? await (document.hidden ? whenVisible : draw()) : null
        if (picture === whenVisible) return false
        resolve(picture)
      } catch (error) {
        reject(error)
      }
      return true
    }
    waiting.push({ isWanted, urgency, start, drop: () => resolve(null) })
    startNext()
  })
}

function startNext(): void {
  ...
}
