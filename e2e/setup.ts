import { chromium } from 'playwright-core'
import type { TestProject } from 'vitest/node'
import { findChromium } from '../scripts/chromium'

declare module 'vitest' {
  export interface ProvidedContext {
    browser: string // address of the one browser that all tests share
  }
}

export default async function setup(project: TestProject) {
  const browser = await chromium.launchServer({
    executablePath: findChromium(),
    args: [
      '--disable-quic',
      '--disable-background-networking',
      '--disable-component-update',
      '--disable-sync',
      '--use-gl=angle',
      '--use-angle=swiftshader',
      '--enable-unsafe-swiftshader',
    ],
  })
  project.provide('browser', browser.wsEndpoint())
  return () => browser.close()
}
