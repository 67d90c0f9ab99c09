import { type BrowserServer, chromium } from 'playwright-core'
import type { TestProject } from 'vitest/node'
import { findChromium } from '../scripts/chromium'

declare module 'vitest' {
  export interface ProvidedContext {
    browsers: string[] // their addresses
  }
}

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

/** Whatever is opened in one browser shares a thread that draws it, and another that steers it. */
const BROWSERS = 4

function launch(): Promise<BrowserServer> {
  return chromium.launchServer({
    executablePath: findChromium(),
    args: [
      '--disable-quic',
      '--disable-background-networking',
      '--disable-component-update',
      '--disable-sync',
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

export default async function setup(project: TestProject) {
  const browsers = await Promise.all(Array.from({ length: BROWSERS }, launch))
  project.provide(
    'browsers',
    browsers.map((browser) => browser.wsEndpoint()),
  )
  return () => Promise.all(browsers.map((browser) => browser.close()))
}
