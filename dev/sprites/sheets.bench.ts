/*
 * Measures in a real browser what it costs to make residents' sheets and to bring a crowd onto a
 * street. `measure` serves the built page, opens it in Chromium and runs the two measurements one
 * after the other on that page. The work itself happens inside the page, through its global
 * functions, and handles keep their results there between calls. Processor time comes from the
 * browser's metrics and from a trace, and waiting time from the clock on this side.
 */
import { chromium, type Page } from 'playwright-core'
import { SOFTWARE_GPU } from '../../e2e/bench-client'
import type * as tools from './measure'
import { serveDevPage } from '../serve'
import type { Figure } from '../../scripts/bench'
import { findChromium } from '../../scripts/chromium'

const RESIDENTS = 60
const ROUNDS = 11

/** Globals of the page, from measure.ts. */
declare const prepareRace: typeof tools.prepareRace
declare const openStreet: typeof tools.openStreet

interface TraceEvent {
  name: string
  pid: number
  tid: number
  tdur?: number // µs of processor time
  args: { name?: string }
}

/** Processor time of the page's longest task, in ms: other programs on the machine don't count. */
export function longestTask(trace: Buffer): number {
  const { traceEvents }: { traceEvents: TraceEvent[] } = JSON.parse(trace.toString())
  // A thread number is unique only within its process, so both make the key.
  const threadOf = ({ pid, tid }: TraceEvent) => `${pid} ${tid}`
  const pages = traceEvents.filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain')
  const threads = new Set(pages.map(threadOf))
  const tasks = traceEvents.filter((event) => event.name.endsWith('RunTask') && threads.has(threadOf(event)))
  // Trace times are in µs: a `tdur` of 48000 gives 48 ms. A task without one counts as 0.
  return Math.max(...tasks.map(({ tdur = 0 }) => tdur)) / 1000
}

async function measureArrival(page: Page): Promise<Figure> {
  const browser = page.context().browser()!
  // The callback runs in the page and can't see this file's constants, so RESIDENTS is passed in.
  // Opening the street also warms up the shaders, which must happen before tracing starts.
  const street = await page.evaluateHandle((residents) => openStreet(residents), RESIDENTS)
  await browser.startTracing(page, { categories: ['toplevel'] })
  await street.evaluate(({ arrive }) => arrive())
  const value = longestTask(await browser.stopTracing())
  return { name: `longest task of the page while ${RESIDENTS} residents arrive`, value, unit: 'ms', limit: 50 }
}

/**
 * With 11 rounds this is the sixth value in order, so a few odd rounds don't move it.
 */
const median = (values: number[]) => values.toSorted((a, b) => a - b)[values.length >> 1]!

/** Measures both ways to make sheets, in turns. Costs are processor time, to which other programs add nothing. */
async function measureSheets(page: Page): Promise<Figure[]> {
  const race = await page.evaluateHandle((residents) => prepareRace(residents), RESIDENTS)
  const session = await page.context().newCDPSession(page)
  await session.send('Performance.enable')
  const processorTime = async () =>
    1000 * (await session.send('Performance.getMetrics')).metrics.find(({ name }) => name === 'ProcessTime')!.value

  const costs: Record<'composed' | 'bare', number[]> = { composed: [], bare: [] }
  // A copy with arrays of its own; sharing them would mix waits with costs.
  const waits = structuredClone(costs)
  for (let round = 0; round < ROUNDS; round++)
    for (const way of ['composed', 'bare'] as const) {
      // Frees the sheets of the last round, or `composed` could reuse them and cost almost
      // nothing. It runs before the clocks are read, so it isn't counted.
      await race.evaluate(({ reset }) => reset())
      const [spent, start] = [await processorTime(), performance.now()]
      // Drops the result inside the page, so that sending it over isn't measured.
      await race.evaluate(async (ways, name) => void (await ways[name]()), way)
      waits[way].push(performance.now() - start)
      // Costs are for one sheet, waits for the whole round: 120 ms for 60 residents is a cost of 2
      // ms.
      costs[way].push(((await processorTime()) - spent) / RESIDENTS)
    }
  // Other programs can only lengthen a wait, so the shortest is the truest. Costs vary both ways,
  // so they take the median.
  const [cost, wait] = [median(costs.composed), Math.min(...waits.composed)]
  return [
    {
      name: 'processor time of a sheet, against its layers decoded and drawn bare',
      value: cost,
      unit: 'ms',
      ratio: cost / median(costs.bare),
      limit: 1.3,
    },
    {
      name: `wait for the last of ${RESIDENTS} sheets, two at a time, against all at once`,
      value: wait,
      unit: 'ms',
      ratio: wait / Math.min(...waits.bare),
    },
  ]
}

export async function measure(): Promise<Figure[]> {
  const server = await serveDevPage('sprites/index.html')
  const browser = await chromium.launch({ executablePath: findChromium(), args: SOFTWARE_GPU })
  try {
    const page = await browser.newPage()
    await page.goto(`${server.address}?view=measure`)
    // The page sets this mark after its functions have become globals; calling them earlier would
    // fail.
    await page.waitForSelector('[data-ready]', { state: 'attached' })
    return [...(await measureSheets(page)), await measureArrival(page)]
  } finally {
    // Runs after a failed measurement too. Closing the server also deletes the folder with the
    // build.
    await browser.close()
    await server.close()
  }
}
