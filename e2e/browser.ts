import { type Browser, chromium } from 'playwright-core'
import { findChromium } from '../scripts/chromium'

/** What a browser without a window does for every page that is opened, and nobody sees. */
const UNSEEN = ['WebUIOmniboxPopup', 'WebUIOmniboxAimPopup', 'WebUIOmniboxFullPopup', 'SpareRendererForSitePerProcess']

/** Only the last such switch counts, so this repeats what Playwright's own turns off. */
const UNWANTED = [
  'AvoidCorsURLLoaderRestartOnRedirect',
  'AvoidUnnecessaryBeforeUnloadCheckSync',
  'DestroyProfileOnBrowserClose',
  'HttpsUpgrades',
  'NetworkTimeServiceQuerying',
  'OptimizationHints',
  'PaintHolding',
  'PreconnectToSearch',
  'ThirdPartyStoragePartitioning',
]

export function launchBrowser(): Promise<Browser> {
  return chromium.launch({
    executablePath: findChromium(),
    args: [
      '--disable-quic',
      '--disable-background-networking',
      '--disable-component-update',
      '--disable-sync',
      '--js-flags=--single-threaded', // a page's helpers would only take the cores from other tests
      `--disable-features=${[...UNSEEN, ...UNWANTED].join()}`,
      '--disable-gpu-compositing',
      '--disable-gpu-rasterization', // there is no graphics card, and playing one for every letter takes long
      '--disable-gpu-watchdog', // it ends what draws the pages when a busy machine keeps that waiting
      '--use-gl=angle',
      '--use-angle=swiftshader',
      '--enable-unsafe-swiftshader',
    ],
  })
}
