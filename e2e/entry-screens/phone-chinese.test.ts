/*
 * Runs the shared entry-screen tests in Chinese at phone size.
 */
import { showEntryScreens } from './every-entry-screen'

await showEntryScreens('phone-zh')
