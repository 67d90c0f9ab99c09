/** Queues the drawing of sprite sheets: two at a time, the most urgent first. None begins while the page is hidden. */
const composeConcurrency = 2
const longestTurnMs = 1000 // after this, a drawing that still waits for its pictures no longer blocks the queue

export interface Drawing {
  isWanted(): boolean
  urgency(): number // called whenever another drawing may begin, so the result may change
}

const waiting: (Drawing & { begin(endTurn: (() => void) | null): void })[] = []
let running = 0

/** Waits for the browser's next task, so that the page can react between two drawings. A timer would be slower. */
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

/** Resolves when the drawing may begin, with a function that ends its turn; null if it is no longer wanted. */
export const takeTurn = (drawing: Drawing): Promise<(() => void) | null> =>
  new Promise((begin) => {
    waiting.push({ isWanted: drawing.isWanted, urgency: drawing.urgency, begin })
    pumpComposeQueue()
  })

function beginTurn(): () => void {
  running++
  const timer = setTimeout(endTurn, longestTurnMs)
  let isOver = false
  function endTurn(): void {
    if (isOver) return
    isOver = true
    clearTimeout(timer)
    running--
    pumpComposeQueue()
  }
  return endTurn
}

function pumpComposeQueue(): void {
  if (document.hidden && waiting.length > 0)
    return document.addEventListener('visibilitychange', pumpComposeQueue, { once: true })
  while (running < composeConcurrency && waiting.length > 0) {
    const next = waiting.reduce((first, other) => (other.urgency() > first.urgency() ? other : first))
    waiting.splice(waiting.indexOf(next), 1)
    if (next.isWanted()) {
      const endTurn = beginTurn()
      void nextTask().then(() => next.begin(endTurn))
    } else next.begin(null)
  }
}
