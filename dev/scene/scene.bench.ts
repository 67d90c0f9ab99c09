/** Measures what the city scene costs in a real browser: script time of a frame, the longest task, and memory. */
import { type Browser, type CDPSession, chromium, type Page } from 'playwright-core'
import { fasterHalf, SOFTWARE_GPU } from '../../e2e/bench-client'
import type { Figure } from '../../scripts/bench'
import { findChromium } from '../../scripts/chromium'
import { serveDevPage } from '../serve'
import { longestTask } from '../sprites/sheets.bench'
import type * as tools from './measure'
import type { Studio } from './studio'

const STREET = 'commercial_street' // the largest map
const OTHERS = 99 // residents besides the viewer
/**
 * An odd number, so that the median is a measured value: the fourth of seven.
 */
const TURNS = 7
const FRAMES = 60 // measured per turn
const WARM_UP = 300 // frames
const ARRIVALS = 5
const PARSES = 100 // take about as long as an arrival's longest task, so a busy machine slows both alike

/**
 * These two exist only in the page. The functions given to `evaluate` run there and can use them,
 * but they can't see this module's constants, so numbers such as `FRAMES` are passed as arguments.
 */
declare const studio: Studio
declare const measuring: typeof tools

interface Bench {
  page: Page
  devtools: CDPSession
}

type Open = () => Promise<Bench>

/**
 * Sorts a copy, so the caller's list keeps its order. The list must not be empty.
 */
const median = (values: number[]) => values.toSorted((a, b) => a - b)[values.length >> 1]!

const metric = async ({ devtools }: Bench, wanted: string) =>
  (await devtools.send('Performance.getMetrics')).metrics.find(({ name }) => name === wanted)!.value

async function openStreet(browser: Browser, address: string): Promise<Bench> {
  const page = await browser.newPage({ viewport: { width: 480, height: 320 } }) // small: there is no GPU
  const devtools = await page.context().newCDPSession(page)
  // `threadTicks` counts the time that the thread really ran, so waiting for a busy processor is
  // not counted as script time.
  await devtools.send('Performance.enable', { timeDomain: 'threadTicks' })
  await page.goto(`${address}?measure&bare&place=${STREET}`)
  // The marker needs only to be in the document, not to be visible.
  await page.waitForSelector('[data-ready]', { state: 'attached' })
  return { page, devtools }
}

/** Returns the ms of script per frame. The page runs only during the measurement. */
async function scriptTime(bench: Bench): Promise<number> {
  const { page } = bench
  await page.evaluate(() => measuring.resumeLoop())
  await page.evaluate(() => measuring.frames(10)) // not measured, as the page may have been hidden until now
  // The script time is read before the first frame number, and after the last one below, so the
  // measured span covers all the counted frames.
  const [spent, first] = [await metric(bench, 'ScriptDuration'), await page.evaluate(() => measuring.frameNumber())]
  await page.evaluate((count) => measuring.frames(count), FRAMES)
  // `frames` looks only every 100 ms and may overshoot, so the real number is used. 0.3 s of
  // script over 64 frames gives 4.7 ms, where dividing by 60 would give 5.
  const frames = (await page.evaluate(() => measuring.frameNumber())) - first
  const time = (1000 * ((await metric(bench, 'ScriptDuration')) - spent)) / frames
  // The loop sleeps between turns, so that this page doesn't take time from the one measured next.
  await page.evaluate(() => measuring.stopLoop())
  return time
}

/** Adds the residents, lets the browser compile the code that runs often, and stops the page's frames. */
async function gather({ page }: Bench, come: (count: number) => Promise<void>): Promise<void> {
  // This comes before the warm-up, so its 300 frames simulate five seconds on a slow machine too.
  await page.evaluate(() => measuring.countFramesAsSixtieths())
  await page.evaluate(come, OTHERS)
  await page.evaluate((count) => measuring.frames(count), WARM_UP)
  await page.evaluate(() => measuring.stopLoop())
}

/** Measures the pages in turns, so that other work on the machine slows all of them alike. */
async function crowdedFrames(open: Open): Promise<Figure[]> {
  const [crowd, bare] = await Promise.all([open(), open()])
  // The bare page gathers its crowd before `showBareScene`, which copies the position, sheet and
  // name of the actors it finds.
  await Promise.all([
    gather(crowd, (count) => studio.crowd('talk', count)),
    gather(bare, (count) => studio.crowd('stand', count).then(measuring.showBareScene)),
  ])
  const times = { bare: [] as number[], shown: [] as number[], hidden: [] as number[] }
  for (let turn = 0; turn < TURNS; turn++) {
    times.bare.push(await scriptTime(bare))
    times.shown.push(await scriptTime(crowd))
    // Hides the scene by a style tag. The tag must go after the measurement, or the next turn
    // would count a hidden scene as shown.
    const hiding = await crowd.page.addStyleTag({ content: '.stage { display: none }' })
    times.hidden.push(await scriptTime(crowd))
    await hiding.evaluate((style: Element) => style.remove())
  }
  // Medians keep a single disturbed turn out of the result. With 4 ms shown and 2 ms bare, the
  // first ratio is 2, against its limit of 2.2.
  const [shown, hidden] = [median(times.shown), median(times.hidden)]
  const crowded = 'scene: script time of a frame, 100 walking and talking, against a bare scene with as many'
  const unseen = 'scene: the same hidden, against shown'
  return [
    { name: crowded, value: shown, unit: 'ms', ratio: shown / median(times.bare), limit: 2.2 },
    { name: unseen, value: hidden, unit: 'ms', ratio: hidden / shown, limit: 0.3 },
  ]
}

async function arrival(open: Open, browser: Browser): Promise<Figure[]> {
  const { page } = await open()
  // Traces only while `work` runs, so preparing a round stays outside. The browser records one
  // trace at a time, so the calls must follow one another.
  async function longestWhile(work: () => Promise<unknown>): Promise<number> {
    await browser.startTracing(page, { categories: ['toplevel'] })
    await work()
    return longestTask(await browser.stopTracing())
  }
  const [arriving, parsing]: [number[], number[]] = [[], []]
  for (let round = 0; round < ARRIVALS; round++) {
    // Asks for a crowd of none and waits 60 frames, so that each round starts from the same state.
    await page.evaluate(() => studio.crowd('stand', 0).then(() => measuring.frames(60)))
    // The result holds functions, which can't leave the page, so a handle keeps it there. The
    // packet is built here, before any tracing.
    const crowd = await page.evaluateHandle(([n, r]) => measuring.prepareArrival(n, r), [OTHERS, round] as const)
    // Each round measures the parsing next to the arrival, so both meet the same load on the
    // machine.
    parsing.push(await longestWhile(() => crowd.evaluate(({ parse }, times) => parse(times), PARSES)))
    arriving.push(await longestWhile(() => crowd.evaluate(({ arrive }) => arrive())))
  }
  const name = `scene: longest task while 100 arrive and set off, against parsing their packet ${PARSES} times`
  const value = fasterHalf(arriving)
  return [{ name, value, unit: 'ms', ratio: value / fasterHalf(parsing), limit: 1.2 }]
}

async function changesOfPlace(open: Open): Promise<Figure[]> {
  const bench = await open()
  const { page, devtools } = bench
  // Makes the changes numbered from `from` up to but not including `to`, then counts what the page
  // still holds.
  async function heldAfter(from: number, to: number) {
    await page.evaluate(([first, last]) => measuring.changePlaces(first, last), [from, to] as const)
    // Without this, objects that are no longer used but not yet collected would count as held.
    await devtools.send('HeapProfiler.collectGarbage')
    const { textures, listeners } = await page.evaluate(() => measuring.engineHoldings())
    const heap = (await devtools.send('Runtime.getHeapUsage')).usedSize / 2 ** 20
    // Adds the listeners of the engine's own emitters to those that the browser counts.
    return { heap, textures, listeners: listeners + (await metric(bench, 'JSEventListeners')) }
  }
  // The second call goes on in the same page with change 120, so its newcomers have new names. If
  // nothing piles up during those 160 changes, the ratios stay near 1.
  const [before, after] = [await heldAfter(0, 120), await heldAfter(120, 280)] // the caches fill first
  return (['heap', 'textures', 'listeners'] as const).map((held) => ({
    name: `scene: ${held} after 280 changes of place, against after 120`,
    value: after[held],
    unit: held === 'heap' ? 'MB' : '',
    ratio: after[held] / before[held],
    limit: 1.1,
  }))
}

export async function measure(): Promise<Figure[]> {
  const server = await serveDevPage('scene/index.html')
  const browser = await chromium.launch({ executablePath: findChromium(), args: SOFTWARE_GPU })
  const figures: Figure[] = []
  try {
    for (const take of [crowdedFrames, arrival, changesOfPlace]) {
      // Each measurement opens its own pages through the callback. Only `arrival` uses the browser
      // as well, for its traces.
      figures.push(...(await take(() => openStreet(browser, server.address), browser)))
      // A page opened from the browser has its own context. Closing them all ends the pages, so
      // they don't run during the next measurement.
      for (const context of browser.contexts()) await context.close()
    }
    return figures
  } finally {
    // Also reached when a measurement throws.
    await browser.close()
    await server.close()
  }
}
