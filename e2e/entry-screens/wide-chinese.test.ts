/*
 * Runs the shared entry-screen tests in Chinese at wide size.
 */
import { showEntryScreens } from './every-entry-screen'

await showEntryScreens('wide-zh')
