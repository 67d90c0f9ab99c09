/*
 * Runs the gap test with `null` entries in lists, without the scene.
 */
import { testWithGaps } from './hostile-gaps'

await testWithGaps('patchy')
