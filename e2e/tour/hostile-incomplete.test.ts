/*
 * Runs the gap test with lists and records removed, and with the scene shown.
 */
import { testWithGaps } from './hostile-gaps'

await testWithGaps('incomplete', { withScene: true })
