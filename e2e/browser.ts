import { type Browser, chromium } from 'playwright-core'
import { findChromium } from '../scripts/chromium'

/** Features that a browser without a window prepares for every page, although nobody sees them. */
const UNSEEN = ['WebUIOmniboxPopup', 'WebUIOmniboxAimPopup', 'WebUIOmniboxFullPopup', 'SpareRendererForSitePerProcess']

/** Features that Playwright turns off. Only the last `--disable-features` counts, so they are repeated here. */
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
      '--js-flags=--single-threaded', // helper threads would only take the cores from other tests
      `--disable-features=${[...UNSEEN, ...UNWANTED].join()}`,
      '--disable-gpu-compositing',
      '--disable-gpu-rasterization', // GPU rasterization is slower without a graphics card
      '--disable-gpu-watchdog', // it would end the GPU process when a busy machine makes that slow
      '--use-gl=angle',
      '--use-angle=swiftshader',
      '--enable-unsafe-swiftshader',
    ],
  })
}
