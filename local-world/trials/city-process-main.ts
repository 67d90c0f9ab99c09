/** Runs a city in a process of its own. Sends the city's address, and after each message the memory that it uses. */
import { startCity } from '../city'

const { origin } = await startCity({ file: process.argv[2] })
process.on('message', () => {
  globalThis.gc?.()
  const { heapUsed, external } = process.memoryUsage()
  process.send?.(heapUsed + external)
})
process.on('disconnect', () => process.exit()) // ends with the process that started it
process.send?.(origin)
