/** The first code of the page. It stays small, so that it is there to say when the rest does not arrive. */
import { initNativeApp } from './app/native/fit-page-to-phone'
import { getAccessToken } from './app/session/session-keys'
import { showStartFailure } from './app/start/start-failure'
import { bindVibrate } from './app/start/vibrate-fix'

declare global {
  interface Window {
    __kqrBrowserSupported?: boolean // the page has checked, and tells the player when not
  }
}

/** A signed-in player's way into the game is no longer than the application's own: both are fetched side by side. */
function fetchGameAhead() {
  if (/^\/world\/[^/]+$/.test(location.pathname) && getAccessToken())
    import('./game/shell/GameView.vue').catch(() => {}) // the router asks again, and tells
}

const PATIENCE_MS = 20_000

async function start() {
  bindVibrate(navigator)
  try {
    await initNativeApp()
    const application = import('./app/application')
    fetchGameAhead()
    const tooLong = setTimeout(showStartFailure, PATIENCE_MS) // it may still come, over a slow line
    const { startApp } = await application
    clearTimeout(tooLong)
    await startApp()
  } catch (error) {
    showStartFailure()
    throw error
  }
}

if (window.__kqrBrowserSupported) void start()
