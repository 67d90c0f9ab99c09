/**
 * Simulates one of the `FIRST_WORLDS` from day 15 until the morning of day 30. Runs as a child process of the city's
 * server, and sends the finished world to the server.
 */
import { clock, DAY } from './ground/game-time'
import { settledWorld } from './life/new-city'
import { FIRST_WORLDS, OPENING_DAY } from './past'

const id = process.argv[2]!
const { world, days } = settledWorld(id, ...FIRST_WORLDS[id]!, 15)
days.until((OPENING_DAY - 1) * DAY + clock('07:40'))
process.send?.(world, () => process.connected && process.disconnect())
