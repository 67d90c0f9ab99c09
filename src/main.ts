/** The first code of the page. It stays small, so that it is there to say when the rest does not arrive. */
import { initNativeApp } from './app/native/fit-page-to-phone'
import { getAccessToken } from './app/session/session-keys'
import { showStartFailure } from './app/start/start-failure'
import { bindVibrate } from './app/start/vibrate-fix'
import { loadCode } from './app/waiting/code-files'

declare global {
  interface Window {
    __kqrBrowserSupported?: boolean // the page has checked, and tells the player when not
  }
}

/** A signed-in player's way into the game is no longer than the application's own: both are fetched side by side. */
function fetchGameAhead() {
  if (/^\/world\/[^/]+$/.test(location.pathname) && getAccessToken())
    loadCode(() => import('./game/shell/GameView.vue')).catch(() => {}) // the router asks again, and tells
}

async function start() {
  bindVibrate(navigator)
  try {
    await initNativeApp()
    const application = loadCode(() => import('./app/application'), showStartFailure)
    fetchGameAhead()
    const { startApp } = await application
    await startApp()
  } catch (error) {
    showStartFailure()
    throw error
  }
}

if (window.__kqrBrowserSupported) void start()
