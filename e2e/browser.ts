import { type Browser, chromium } from 'playwright-core'
import { findChromium } from '../scripts/chromium'

/** Features that no test needs: popups of the address bar, and a spare process for the next page. */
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
      '--js-flags=--single-threaded', // helper threads would only take the cores from other tests
      `--disable-features=${[...UNSEEN, ...UNWANTED].join()}`,
      '--disable-gpu-compositing',
      '--disable-gpu-rasterization', // GPU rasterization is slower without a graphics card
      '--disable-gpu-watchdog',
      '--use-gl=angle',
      '--use-angle=swiftshader',
    ],
  })
}
