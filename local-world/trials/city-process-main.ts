/** The process that `startCityProcess` starts. */
import { startCity } from '../city'

const { origin } = await startCity({ file: process.argv[2] })
process.on('message', () => {
  globalThis.gc?.()
  const { heapUsed, external } = process.memoryUsage()
  process.send?.(heapUsed + external)
})
process.on('disconnect', () => process.exit()) // ends with the process that started it
process.send?.(origin)
