/** The first code of the page. It stays small, and free of what an old browser cannot read. */
import { checkBrowserSupport } from './app/start/browser-support'
import { initNativeApp } from './app/start/native-init'
import { showStartFailure } from './app/start/start-failure'
import { bindVibrate } from './app/start/vibrate'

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

if (checkBrowserSupport()) void start()
