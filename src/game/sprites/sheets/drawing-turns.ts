/** Drawings wait their turn: two at a time, the most urgent first, and none while nobody can see the page. */
const composeConcurrency = 2
const longestTurnMs = 1000 // whoever still waits for pictures then goes on beside the others

export interface Drawing {
  isWanted(): boolean
  urgency(): number // asked whenever a place is free, so it may change while the drawing waits
}

const waiting: (Drawing & { begin(endTurn: (() => void) | null): void })[] = [] // the earliest first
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

/** Answers how to end the turn once it has come, or null when nobody wants the drawing any more. */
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
