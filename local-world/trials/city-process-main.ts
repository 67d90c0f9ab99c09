/** Runs a city in its own process. Sends the city's address, and later its memory use as the answer to each message. */
import { startCity } from '../city'

const { origin } = await startCity({ file: process.argv[2] })
process.on('message', () => {
  globalThis.gc?.()
  const { heapUsed, external } = process.memoryUsage()
  process.send?.(heapUsed + external)
})
process.on('disconnect', () => process.exit()) // ends with the process that started it
process.send?.(origin)
