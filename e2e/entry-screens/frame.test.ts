/*
 * Runs the shared entry-screen tests in a window of 820 by 700.
 */
import { showEntryScreens } from './every-entry-screen'

await showEntryScreens('frame-en')
