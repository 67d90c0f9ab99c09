/** Drawings wait their turn: two at a time, the most urgent first, and none while nobody can see the page. */
const composeConcurrency = 2

export interface Drawing {
  isWanted(): boolean
  urgency(): number // asked whenever a place is free, so it may change while the drawing waits
}

const waiting: (Drawing & { begin(itsTurn: boolean): void })[] = [] // the earliest first
let running = 0

/** The next task of the page, so that many drawings never make one long one. A timer would add its least delay. */
const nextTask = () =>
  new Promise<void>((resolve) => {
    const { port1, port2 } = new MessageChannel()
    port1.addEventListener('message', () => {
      port1.close()
      resolve()
    })
    port1.start()
    port2.postMessage(null)
  })

/** True when the turn has come; the drawing then has to end it. False when nobody wants the drawing any more. */
export const takeTurn = (drawing: Drawing): Promise<boolean> =>
  new Promise((begin) => {
    waiting.push({ isWanted: drawing.isWanted, urgency: drawing.urgency, begin })
    pumpComposeQueue()
  })

export function endTurn(): void {
  running--
  pumpComposeQueue()
}

function pumpComposeQueue(): void {
  if (document.hidden && waiting.length > 0)
    return document.addEventListener('visibilitychange', pumpComposeQueue, { once: true })
  while (running < composeConcurrency && waiting.length > 0) {
    const next = waiting.reduce((first, other) => (other.urgency() > first.urgency() ? other : first))
    waiting.splice(waiting.indexOf(next), 1)
    if (next.isWanted()) {
      running++
      void nextTask().then(() => next.begin(true))
    } else next.begin(false)
  }
}
