/*
 * Measures in a real Chromium how long residents' sheets take to compose, and how long the page is
 * blocked while residents arrive. `measure` draws the resident pictures, serves them, opens the
 * measuring page and calls functions that the page itself provides. The trace covers the arrival
 * alone, and `longestTask` reduces it to one number.
 */
import { chromium } from 'playwright-core'
import { drawPictures } from '../../../art/draw'
import { serveSprites } from '../../../dev/sprites/serve'
import type { Figure } from '../../../scripts/bench'
import { findChromium } from '../../../scripts/chromium'

/** The parts of the page's own measuring tools that are called here. */
declare const measureSheets: () => Promise<{ composed: number; bare: number }[]>
declare const openStreet: () => Promise<{ arrive(): Promise<void> }>

interface TraceEvent {
  name: string
  pid: number
  tid: number
  tdur?: number // µs of processor time
  args: { name?: string }
}

/** Processor time of the page's longest task, in ms: other programs on the machine don't count. */
function longestTask(trace: Buffer): number {
  const { traceEvents }: { traceEvents: TraceEvent[] } = JSON.parse(trace.toString())
  const threadOf = ({ pid, tid }: TraceEvent) => `${pid} ${tid}`
  const pages = traceEvents.filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain')
  const threads = new Set(pages.map(threadOf))
  const tasks = traceEvents.filter((event) => event.name.endsWith('RunTask') && threads.has(threadOf(event)))
  // `tdur` is in µs, so 48000 becomes 48 ms.
  return Math.max(...tasks.map(({ tdur = 0 }) => tdur)) / 1000
}

/**
 * For an even count this is the upper of the two middle values: [1, 2, 3, 4] gives index 4 >> 1 =
 * 2, so 3.
 */
const median = (values: number[]) => values.toSorted((a, b) => a - b)[values.length >> 1]!

export async function measure(): Promise<Figure[]> {
  await drawPictures(['residents'])
  const server = await serveSprites()
  // SwiftShader renders in software, so no graphics card is needed.
  const args = ['--use-gl=angle', '--use-angle=swiftshader', '--enable-unsafe-swiftshader']
  const browser = await chromium.launch({ executablePath: findChromium(), args })
  try {
    const page = await browser.newPage()
    await page.goto(`${server.address}?view=measure`)
    await page.waitForSelector('[data-ready]', { state: 'attached' })
    const rounds = await page.evaluate(() => measureSheets())
    const street = await page.evaluateHandle(() => openStreet())
    // Begins only after the street is open, so that opening it can't supply the longest task.
    await browser.startTracing(page, { categories: ['toplevel'] })
    await street.evaluate(({ arrive }) => arrive())
    const longest = longestTask(await browser.stopTracing())
    // Each round is divided before the median is taken, so both times of a ratio come from the
    // same round.
    return [
      {
        name: "a resident's sheet, 60 at once, against its layers drawn bare",
        value: median(rounds.map(({ composed }) => composed)),
        unit: 'ms',
        ratio: median(rounds.map(({ composed, bare }) => composed / bare)),
        limit: 1.3,
      },
      { name: 'longest task of the page while 60 residents arrive', value: longest, unit: 'ms', limit: 50 },
    ]
  } finally {
    await browser.close()
    await server.close()
  }
}
