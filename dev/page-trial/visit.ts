/** Opens a screen as if for the first time. From that moment, `harm` makes a request or the whole connection fail. */
import { setTimeout as pause } from 'node:timers/promises'
import type { Browser, BrowserContext, Page, Request, Route } from 'playwright-core'
import { leaveOutScene } from '../../e2e/game-player'
import { paceScenes } from '../../e2e/scene-watch'
import { waitForPressCover } from '../../e2e/wait-for-press-cover'
import type { Screen, Visitor } from './screens'

export type Sessions = Record<Visitor, Awaited<ReturnType<BrowserContext['storageState']>>>

const SMALL_WINDOW = { viewport: { width: 1100, height: 480 }, reducedMotion: 'reduce', locale: 'en-US' } as const

const refuse = (route: Route, status: number) => route.fulfill({ status, body: '' })

/** What happens to the request that goes wrong. `before`: how many times the page has sent it already. */
const FATES = {
  'is never answered': async () => {},
  'is refused once': (route: Route, before: number) => (before ? route.continue() : refuse(route, 503)),
  'is not there': (route: Route) => refuse(route, 404),
}

export interface Harm {
  thing: string // such as "GET /assets/ui/badges.png", or "the connection"
  fate: keyof typeof FATES | 'is lost'
}

export interface Visit {
  page: Page
  asked: Set<string> // what the page has requested since it began to open the screen
  reloads: number // how often the page has reloaded itself since the screen opened
  pass(seconds: number): Promise<void> // moves the page's clock forward in jumps, and waits for answers after each
  close(): Promise<void>
}

const nameOf = (request: Request) => `${request.method()} ${new URL(request.url()).pathname}`

async function begin(page: Page, { thing, fate }: Harm): Promise<void> {
  if (fate === 'is lost') return page.context().setOffline(true)
  const [method, path] = thing.split(' ')
  let before = 0
  await page.route(
    ({ pathname }) => pathname === path,
    (route) => (route.request().method() === method ? FATES[fate](route, before++) : route.continue()),
  )
}

/** Opens a picture in place of the client, and resets the browser's storage to what it was after the sign-in. */
async function comeToRest(page: Page, sessions: Sessions, visitor: Visitor): Promise<void> {
  await page.unrouteAll({ behavior: 'ignoreErrors' })
  await page.context().setOffline(false)
  await page.goto(`${sessions.player.origins[0]!.origin}/assets/ui/badges.png`)
  await page.clock.setSystemTime(Date.now())
  await page.evaluate(
    (stored) => {
      sessionStorage.clear()
      localStorage.clear()
      for (const { name, value } of stored) localStorage[name] = value
    },
    sessions[visitor].origins.flatMap(({ localStorage }) => localStorage),
  )
}

const kinds = new WeakMap<Page, string>()

/** Returns the browser's page for this kind of visit. Reusing it opens the client twice as fast as a new page. */
async function pageFor(browser: Browser, sessions: Sessions, { visitor, hasScene }: Screen): Promise<Page> {
  const isFor = (page: Page) => kinds.get(page) === `${visitor} ${hasScene}`
  const known = browser
    .contexts()
    .flatMap((context) => context.pages())
    .find(isFor)
  if (known) return known
  const { cookies } = sessions[visitor]
  const context = await browser.newContext({ ...SMALL_WINDOW, storageState: { cookies, origins: [] } })
  const page = await context.newPage()
  await page.addInitScript(waitForPressCover)
  await page.clock.install()
  await (hasScene ? paceScenes(context) : leaveOutScene(context))
  await comeToRest(page, sessions, visitor)
  kinds.set(page, `${visitor} ${hasScene}`)
  return page
}

/** `step`: seconds that the page's clock jumps at a time. Each timer that is due runs once per jump. */
export async function visit(
  browser: Browser,
  sessions: Sessions,
  screen: Screen,
  step: number,
  harm?: Harm,
): Promise<Visit> {
  const page = await pageFor(browser, sessions, screen)
  let hasEntered = false
  const awaited = new Set<Request>()
  async function getAnswers(): Promise<void> {
    const since = Date.now()
    for (let quiet = 0; quiet < 2 && Date.now() < since + 3000; quiet = awaited.size ? 0 : quiet + 1) {
      await pause(15)
      await page.evaluate('0') // after this round trip, the page's new requests are known here
    }
  }
  const visit: Visit = {
    page,
    asked: new Set(),
    reloads: 0,
    async pass(seconds) {
      await getAnswers()
      for (let left = seconds; left > 0; left -= step) {
        await page.clock.fastForward(Math.min(left, step) * 1000)
        await getAnswers()
      }
    },
    async close() {
      if (!hasEntered) return page.context().close() // a click that still waits could hit the next visit
      for (const event of ['request', 'requestfinished', 'requestfailed'] as const) page.removeAllListeners(event)
      await comeToRest(page, sessions, screen.visitor)
    },
  }
  page.on('request', (request) => {
    if (request.isNavigationRequest()) visit.reloads += 1
    else if (request.url().startsWith('http')) visit.asked.add(nameOf(request))
    if (nameOf(request) !== harm?.thing && request.resourceType() !== 'eventsource') awaited.add(request)
  })
  page.on('requestfinished', (request) => awaited.delete(request))
  page.on('requestfailed', (request) => awaited.delete(request))

  await screen.approach(page)
  visit.asked.clear()
  if (harm) await begin(page, harm)
  const entering = screen.enter(page).catch(() => {}) // it may fail because of `harm`
  await Promise.race([entering.then(() => (hasEntered = true)), pause(2000)])
  visit.reloads = 0
  return visit
}
