/*
 * Runs the failure and recovery test on the screens in `ASKING.phone`.
 */
import { ASKING, failAndRecover } from './hostile-game'

await failAndRecover(ASKING.phone)
