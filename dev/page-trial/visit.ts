/** Somebody opens a screen in a fresh browser, and one thing goes wrong from the last step on. */
import { setTimeout as pause } from 'node:timers/promises'
import type { Browser, BrowserContext, Page, Request, Route } from 'playwright-core'
import { leaveOutScene } from '../../e2e/game-player'
import { paceScenes } from '../../e2e/scene-watch'
import type { Screen, Visitor } from './screens'

export type Sessions = Record<Visitor, Awaited<ReturnType<BrowserContext['storageState']>>>

const SMALL_WINDOW = { viewport: { width: 1100, height: 480 }, reducedMotion: 'reduce', locale: 'en-US' } as const

const refuse = (route: Route, status: number) => route.fulfill({ status, body: '' })

/** What becomes of each request for a thing, by how often it has been asked for before. */
const FATES = {
  'is never answered': async () => {},
  'is refused once': (route: Route, before: number) => (before ? route.continue() : refuse(route, 503)),
  'is not there': (route: Route) => refuse(route, 404),
}

export interface Harm {
  thing: string // "GET /assets/ui/badges.png", or the line
  fate: keyof typeof FATES | 'is gone'
}

export interface Visit {
  page: Page
  asked: Set<string> // the things that the page has asked for since that last step
  reloads: number // of the page, since then
  pass(seconds: number): Promise<void> // for the page; what it asks for takes none of them
  close(): Promise<void>
}

const nameOf = (request: Request) => `${request.method()} ${new URL(request.url()).pathname}`

async function begin(context: BrowserContext, { thing, fate }: Harm): Promise<void> {
  if (fate === 'is gone') return context.setOffline(true)
  const [method, path] = thing.split(' ')
  let before = 0
  await context.route(
    ({ pathname }) => pathname === path,
    (route) => (route.request().method() === method ? FATES[fate](route, before++) : route.continue()),
  )
}

/** What has been stored is brought in by a script: Playwright would open a page for it. */
function keepStored(stored: { name: string; value: string }[]): void {
  if (window.origin !== 'null' && !localStorage.length) for (const { name, value } of stored) localStorage[name] = value
}

/** At each `step` of the clock, in seconds, whatever is due happens once. */
export async function visit(
  browser: Browser,
  sessions: Sessions,
  screen: Screen,
  step: number,
  harm?: Harm,
): Promise<Visit> {
  const { cookies, origins } = sessions[screen.visitor]
  const context = await browser.newContext({ ...SMALL_WINDOW, storageState: { cookies, origins: [] } })
  await context.addInitScript(
    keepStored,
    origins.flatMap(({ localStorage }) => localStorage),
  )
  const page = await context.newPage()
  const awaited = new Set<Request>()
  const visit: Visit = {
    page,
    asked: new Set(),
    reloads: 0,
    async pass(seconds) {
      for (let left = seconds; left > 0; left -= step) {
        await page.clock.fastForward(Math.min(left, step) * 1000)
        const since = Date.now()
        for (let quiet = 0; quiet < 2 && Date.now() < since + 3000; quiet = awaited.size ? 0 : quiet + 1) {
          await pause(15)
          await page.evaluate('0') // the page has come to tell what else it asks for
        }
      }
    },
    close: () => context.close(),
  }
  context.on('request', (request) => {
    if (request.isNavigationRequest()) visit.reloads += 1
    else if (request.url().startsWith('http')) visit.asked.add(nameOf(request))
    if (nameOf(request) !== harm?.thing && request.resourceType() !== 'eventsource') awaited.add(request)
  })
  context.on('requestfinished', (request) => awaited.delete(request))
  context.on('requestfailed', (request) => awaited.delete(request))

  await page.clock.install()
  await (screen.hasScene ? paceScenes(context) : leaveOutScene(context))
  await screen.approach(page)
  visit.asked.clear()
  if (harm) await begin(context, harm)
  const entering = screen.enter(page).catch(() => {}) // what is missing may bar the way
  await Promise.race([entering, pause(2000)])
  visit.reloads = 0
  return visit
}
