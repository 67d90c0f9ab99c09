/** Runs a city in its own process, as `npm start` does. Sends its address, and on each message the memory it uses. */
import { startCity } from '../city'

const { origin } = await startCity({ file: process.argv[2] })
process.on('message', () => {
  globalThis.gc?.()
  const { heapUsed, external } = process.memoryUsage()
  process.send?.(heapUsed + external)
})
process.on('disconnect', () => process.exit()) // ends with the process that started it
process.send?.(origin)
