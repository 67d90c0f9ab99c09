import { leaveGaps } from './hostile-gaps'

await leaveGaps('incomplete', { withScene: true })
