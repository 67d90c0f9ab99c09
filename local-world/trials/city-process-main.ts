/** A city in a process of its own, opened as `npm start` opens it: tells its address, and when asked how much memory it holds. */
import { startCity } from '../city'

const { origin } = await startCity({ file: process.argv[2] })
process.on('message', () => {
  globalThis.gc?.()
  const { heapUsed, external } = process.memoryUsage()
  process.send?.(heapUsed + external)
})
process.on('disconnect', () => process.exit()) // it must not outlive whoever started it
process.send?.(origin)
