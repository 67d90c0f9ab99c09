/** Measures the work that updates cause while a phone shows the story, with every day unfolded. */
import type { Page } from 'playwright-core'
import type { ComponentInternalInstance, VNode } from 'vue'
import { at } from '@/game/core/testing/story-fixtures'
import type { Figure } from '../scripts/bench'
import { type BenchClient, fasterHalf, withBenchClient } from './bench-client'
import { busySince, type StoryServer, serveStory, writeErrand } from './story-server'

/**
 * `watchRedraws` fills this list inside the browser page, and `take` empties it there.
 */
declare global {
  var redrawn: string[]
}

const A_DAY = 100 // entries, about as many as in the city
const ERRANDS = 28 // the measured ones; each has five entries

interface Reader {
  page: Page
  storyServer: StoryServer
  role: string
  today: number
}

/**
 * Fills a story and opens it with its days loaded and unfolded. For 3,000 entries `today` is 30:
 * each day gets 20 errands of five entries, which start at minutes 0 to 570.
 */
async function openReader({ newcomer }: BenchClient, held: number): Promise<Reader> {
  const today = held / A_DAY
  const { page, ...arrival } = await newcomer()
  const storyServer = await serveStory(page, arrival, at(1300, today), (story) => {
    for (let day = 1; day <= today; day++)
      for (let errand = 0; errand < A_DAY / 5; errand++) writeErrand(story, day, errand * 30)
  })
  await page.goto(`${arrival.address}&surface=log`)
  // Each click loads two more days. From day 30 the loop waits for day 27, then 25, and so on down
  // to 1. From day 3 it clicks once, and `Math.max` keeps it from waiting for day 0.
  for (let oldest = today - 1; oldest > 1; oldest -= 2) {
    await page.getByRole('button', { name: 'Earlier days' }).dispatchEvent('click')
    await page.locator(`[data-day="${Math.max(1, oldest - 2)}"]`).waitFor()
  }
  await page
    .locator('[data-day][aria-expanded=false]')
    .evaluateAll((days: HTMLElement[]) => days.forEach((day) => day.click()))
  await page.locator('.story-feed').evaluate((feed) => feed.scrollTo(0, feed.scrollHeight))
  // A font that arrives later would cause a new layout in the middle of a measurement.
  await page.evaluate(() => document.fonts.ready)
  return { page, storyServer, role: arrival.role, today }
}

/** ms of the page's own work from the update to the end of the frame that shows it: script, style, layout and paint. */
const timeUpdate = (update: string) =>
  new Promise<number>((resolve) =>
    requestAnimationFrame(() => {
      // The clock starts inside the frame callback, so waiting for the frame isn't counted. The
      // message is posted from there too, and its task runs once the browser has finished the
      // frame.
      const start = performance.now()
      fakeStream.send(update)
      const afterFrame = new MessageChannel()
      afterFrame.port1.addEventListener('message', () => resolve(performance.now() - start))
      afterFrame.port1.start()
      afterFrame.port2.postMessage(null)
    }),
  )

/** Times new entries in a short and a long story. The two take turns, so that a busy machine slows both equally. */
async function drawing(readers: Reader[]): Promise<Figure> {
  const times = readers.map((): number[] => [])
  for (let errand = 0; errand < ERRANDS; errand++) {
    for (const [index, { page, storyServer, today }] of readers.entries()) {
      // These errands start at minutes 700 to 1240, after those that `openReader` wrote, so the
      // ids awaited below are new.
      writeErrand(storyServer.story, today, 700 + errand * 20)
      let total = 0
      // The five entries are sent one by one, each in its own frame. `delta` is awaited before the
      // page starts its clock, so preparing the update isn't part of the time.
      for (let entry = 0; entry < 5; entry++) total += await page.evaluate(timeUpdate, await storyServer.delta(1))
      await page.locator(`.story-feed [data-aggregate-id="${today}-${700 + errand * 20}"]`).waitFor()
      times[index]?.push(total / 5)
    }
  }
  const [short = 0, long = 0] = times.map(fasterHalf)
  return {
    name: 'feed: drawing one more entry with 3,000 held, against 300',
    value: long,
    unit: 'ms',
    ratio: long / short,
    limit: 1.3,
  }
}

/** Has every component on the screen note its name when it is redrawn. */
function watchRedraws(): void {
  window.redrawn = []
  const visit = (node: unknown): void => {
    if (typeof node !== 'object' || !node) return
    const { component, children }: Partial<VNode> = node
    if (Array.isArray(children)) children.forEach(visit)
    if (!component) return
    // Vue keeps a component's `updated` hooks in the internal field `u`, which its public type
    // leaves out.
    const hooked: ComponentInternalInstance & { u?: (() => void)[] } = component
    ;(hooked.u ??= []).push(() => redrawn.push(String(Reflect.get(component.type, '__name'))))
    visit(component.subTree)
  }
  // Vue stores the rendered root on the container as `_vnode`. The tree is walked once, so
  // components mounted later are not watched.
  visit(Reflect.get(document.querySelector('#app')!, '_vnode'))
}

const SHOW_THE_TIME = new Set(['TopBarTime', 'NowProgress', 'PxBar', 'ActivityBoost'])

async function redrawing({ page, storyServer, role, today }: Reader): Promise<Figure[]> {
  storyServer.story.event('walk', 'Walking home', at(1300, today)).act('MoveActivity', 'start', 'Sets off.')
  await storyServer.sendEntries()
  await storyServer.sendStatus(role, busySince(at(1300, today)))
  await page.locator('.now-panel [role=progressbar]').waitFor()
  // Unfolds the panel before the hooks are placed, so that its contents are watched as well.
  await page.locator('.now-panel button').click()
  await page.getByRole('button', { name: 'Speed up' }).waitFor()
  await page.evaluate(watchRedraws)
  // Waits for the next frame, by which time Vue has applied the update, then returns the noted
  // names and empties the list for the next cause.
  const take = () =>
    page.evaluate(() => new Promise<string[]>((resolve) => requestAnimationFrame(() => resolve(redrawn.splice(0)))))

  // Discards redraws left over from opening the panel, which would otherwise be counted for the
  // clock.
  await take()
  await storyServer.sendTime(at(1301, today))
  const byClock = await take()
  // `NowProgress` has to redraw when the time changes. If it didn't, the hooks or the update
  // failed, and a count of 0 would prove nothing.
  if (!byClock.includes('NowProgress')) throw new Error('The new time did not redraw NowProgress')
  await storyServer.sendStatus('a-neighbour', busySince(at(1301, today)))
  const byStatus = await take()

  // The name lists a component once, but the value counts its redraws: two of `PxBar` give the
  // value 2.
  const figure = (cause: string, names: string[]): Figure => ({
    name: `feed: components redrawn by ${cause} ${[...new Set(names)].join(' ')}`.trim(),
    value: names.length,
    unit: 'components',
    limit: 0,
  })
  return [
    figure(
      'a clock tick that do not show the time',
      byClock.filter((name) => !SHOW_THE_TIME.has(name)),
    ),
    figure("another resident's status", byStatus),
  ]
}

export const measure = (): Promise<Figure[]> =>
  withBenchClient(async (client) => {
    const short = await openReader(client, 300)
    const long = await openReader(client, 3000)
    // The drawing is timed first, because `redrawing` leaves hooks in the short story's page that
    // would add to its times.
    return [await drawing([short, long]), ...(await redrawing(short))]
  })
