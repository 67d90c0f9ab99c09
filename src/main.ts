/** The first code of the page. It stays small, so that it is there to say when the rest does not arrive. */
import { initNativeApp } from './app/start/native-init'
import { showStartFailure } from './app/start/start-failure'
import { bindVibrate } from './app/start/vibrate'

declare global {
  interface Window {
    __kqrBrowserSupported?: boolean // the page has checked, and tells the player when not
  }
}

async function start() {
  bindVibrate(navigator)
  try {
    await initNativeApp()
    const { startApp } = await import('./app/application')
    await startApp()
  } catch (error) {
    showStartFailure()
    throw error
  }
}

if (window.__kqrBrowserSupported) void start()
