/** What the scene trial does to disturb a page: it loses updates, blocks pictures, hides the page and so on. */
import type { Page, Route } from 'playwright-core'
import type { Chance } from '../dev/fault-trial/seeded-chance'
import type { Faults, StreamFault } from '../local-world/server/faults'

export interface Victim {
  page: Page
  chance: Chance
  faults: Faults
  switchRole(): Promise<void>
  goElsewhere(): void
  reload(): Promise<void>
}

/** Ends a harm. Returns false if it had no effect, for example because the page requested no picture meanwhile. */
type Ending = () => Promise<boolean>
type Harm = (victim: Victim) => Promise<Ending>
type Answer = (route: Route) => Promise<void>

export const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

export const refuse: Answer = (route) => route.fulfill({ status: 502 })
const delay: Answer = (route) => pause(700).then(() => route.continue())

export async function reroute(page: Page, files: string, answer: Answer): Promise<Ending> {
  let wasAsked = false
  function handler(route: Route): Promise<void> {
    wasAsked = true
    return answer(route).catch(() => {}) // the page may have dropped the request
  }
  await page.route(files, handler)
  return () => page.unroute(files, handler).then(() => wasAsked)
}

const onStream =
  (fault: StreamFault): Harm =>
  async ({ faults: { stream } }) => {
    stream.push(fault)
    return async () => {
      const untaken = stream.indexOf(fault)
      if (untaken >= 0) stream.splice(untaken, 1)
      return untaken < 0
    }
  }

const onPictures =
  (answer: Answer): Harm =>
  async ({ page, goElsewhere }) => {
    const end = await reroute(page, '**/assets/**/*.png*', answer)
    goElsewhere()
    return end
  }

/** A page loads its map files only once, so this reloads the page. */
const onMapFiles =
  (answer: Answer): Harm =>
  async ({ page, reload }) => {
    const files = '**/assets/maps/**/*.json*'
    const end = await reroute(page, files, answer)
    await Promise.all([page.waitForRequest(files, { timeout: 0 }), reload()])
    return end
  }

/** Stops a hidden page's frames, which a browser without a window doesn't do by itself. Call before the page opens. */
export const prepareHiding = (page: Page) =>
  page.addInitScript(() => {
    const request = window.requestAnimationFrame
    window.requestAnimationFrame = (draw) =>
      request(function drawIfShown(time) {
        if (document.hidden) request(drawIfShown)
        else draw(time)
      })
  })

const setHidden = (page: Page, hidden: boolean) =>
  page.evaluate((value) => {
    Object.defineProperty(document, 'hidden', { value, configurable: true })
    Object.defineProperty(document, 'visibilityState', { value: value ? 'hidden' : 'visible', configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }, hidden)

export const HARMS: Record<string, Harm> = {
  'cut stream': onStream('cut'),
  'lost update': onStream('skip'),
  'failing pictures': onPictures(refuse),
  'slow pictures': onPictures(delay),
  'failing map files': onMapFiles(refuse),
  'slow map files': onMapFiles(delay),

  async 'lost context'({ page }) {
    const lost = await page.evaluateHandle(async () => {
      const canvas = document.querySelector<HTMLCanvasElement>('.scene-canvas canvas')
      const gpu = canvas?.getContext('webgl')?.getExtension('WEBGL_lose_context')
      if (!canvas || !gpu) return null
      await new Promise((resolve) => {
        canvas.addEventListener('webglcontextlost', resolve)
        gpu.loseContext()
      })
      return { canvas, gpu }
    })
    const wasLost = await lost.evaluate((it) => it !== null)
    const restore = () => lost.evaluate((it) => it?.canvas.isConnected && it.gpu.restoreContext())
    const answer = () => wasLost
    return () => restore().then(answer, answer) // the page may have been reloaded
  },

  async 'hidden page'({ page }) {
    await setHidden(page, true)
    return () => setHidden(page, false).then(() => true)
  },

  async 'another size'({ page, chance }) {
    const widths = [360, 520, 1040].filter((width) => width !== page.viewportSize()?.width)
    await page.setViewportSize({ width: chance.pick(widths), height: 400 + chance.below(150) })
    return async () => true
  },

  async 'another resident'({ switchRole }) {
    await switchRole()
    return async () => true
  },
}
