/** A child process that simulates one of the first worlds from day 15 to day 30, and sends it to the city. */
import { clock, DAY } from './ground/game-time'
import { settledWorld } from './life/new-city'
import { FIRST_WORLDS, OPENING_DAY } from './past'

const id = process.argv[2]!
const { world, days } = settledWorld(id, ...FIRST_WORLDS[id]!, 15)
days.until((OPENING_DAY - 1) * DAY + clock('07:40'))
process.send?.(world, () => process.connected && process.disconnect())
