/** The entry point. It stays small, so that it can show an error when the rest of the code fails to load. */
import { selectRoleEarly } from './app/http/early-request'
import { initNativeApp } from './app/native/fit-page-to-phone'
import { getAccessToken } from './app/session/session-keys'
import { showStartFailure } from './app/start/start-failure'
import { bindVibrate } from './app/start/vibrate-fix'
import { loadCode } from './app/waiting/code-files'

declare global {
  interface Window {
    __kqrBrowserSupported?: boolean // set by index.html, which asks players with an older browser to update it
  }
}

/** For a signed-in player on the URL of a world: begins to enter it while the application's code is still loading. */
function enterGameAhead() {
  if (!/^\/world\/[^/]+$/.test(location.pathname) || !getAccessToken()) return
  selectRoleEarly()
  loadCode(() => import('./game/shell/GameView.vue')).catch(() => {}) // the router retries and shows the error
}

async function start() {
  bindVibrate(navigator)
  try {
    await initNativeApp()
    const application = loadCode(() => import('./app/application'), showStartFailure)
    enterGameAhead()
    const { startApp } = await application
    await startApp()
  } catch (error) {
    showStartFailure()
    throw error
  }
}

if (window.__kqrBrowserSupported) void start()
