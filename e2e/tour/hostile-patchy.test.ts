import { leaveGaps } from './hostile-gaps'

await leaveGaps('patchy')
