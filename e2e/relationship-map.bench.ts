/** Measures the work of dragging the relationship map, in a small city and in one ten times its size. */
import type { Page } from 'playwright-core'
import { type SampleEdge, sampleMap } from '@/game/shared/relations/testing/sample-map'
import type { Figure } from '../scripts/bench'
import { type BenchClient, fasterHalf, withBenchClient } from './bench-client'
import { leaveOutScene } from './game-player'

const CIRCLE = 15 // members
const DRAGS = 8
const FRAMES = 30 // in each drag

/** Everybody knows six of their own circle and two of others. */
function cityOf(residents: number) {
  const sizes = Array.from({ length: residents / CIRCLE }, () => CIRCLE)
  const ids = sampleMap(sizes).roles.map(({ role_id }) => role_id)
  const steps = [
    [1, 'close'],
    [2, 'frequent'],
    [3, 'known'],
    [CIRCLE + 2, 'known'],
  ] as const
  return sampleMap(
    sizes,
    ids.flatMap((id, at) =>
      steps.map(([step, closeness]): SampleEdge => [id, ids[(at + step) % residents]!, closeness]),
    ),
  )
}

async function openMap({ newcomer }: BenchClient, residents: number): Promise<Page> {
  const { page, address } = await newcomer()
  await leaveOutScene(page.context())
  await page.route('**/game/relationship-map?*', (route) => route.fulfill({ json: cityOf(residents) }))
  await page.goto(`${address}&surface=role`)
  for (const tab of ['rels', 'city']) await page.locator(`[data-tab-id=${tab}]`).click()
  await page.getByRole('button', { name: 'Zoom in' }).click()
  await page.locator('.map').evaluate((map) => map.scrollIntoView())
  return page
}

/** ms of the page's own work for each frame of a drag: script, style, layout and paint. */
async function timeFrames({ x, y, frames, way }: { x: number; y: number; frames: number; way: number }) {
  const canvas = document.querySelector('.map__canvas')!
  const times: number[] = []
  for (let frame = 1; frame <= frames; frame++) {
    await new Promise(requestAnimationFrame)
    const start = performance.now()
    const at = { clientX: x + way * 2 * frame, clientY: y + way * frame }
    canvas.dispatchEvent(new PointerEvent('pointermove', { pointerId: 1, pointerType: 'mouse', buttons: 1, ...at }))
    await new Promise((drawn) => {
      const afterFrame = new MessageChannel()
      afterFrame.port1.addEventListener('message', drawn)
      afterFrame.port1.start()
      afterFrame.port2.postMessage(null)
    })
    times.push(performance.now() - start)
  }
  return times.reduce((sum, time) => sum + time) / frames
}

async function drag(page: Page, way: number): Promise<number> {
  const view = () => page.locator('.map svg').first().getAttribute('viewBox')
  const [before, box] = [await view(), (await page.locator('.map__canvas').boundingBox())!]
  const [x, y] = [box.x + box.width / 2, box.y + box.height / 2]
  await page.mouse.move(x, y)
  await page.locator('.px-press-cover').waitFor({ state: 'detached' }) // covers controls that have just moved
  await page.mouse.down()
  const time = await page.evaluate(timeFrames, { x, y, frames: FRAMES, way })
  await page.mouse.up()
  await page.waitForFunction((old) => document.querySelector('.map svg')?.getAttribute('viewBox') !== old, before)
  return time
}

export const measure = (): Promise<Figure[]> =>
  withBenchClient(async (client) => {
    const pages = [await openMap(client, 30), await openMap(client, 300)]
    const times = pages.map((): number[] => [])
    // The pages take turns, so that a busy machine slows both equally.
    for (let turn = 0; turn < DRAGS; turn++)
      for (const [index, page] of pages.entries()) times[index]!.push(await drag(page, turn % 2 ? -1 : 1))
    const [small = 0, large = 0] = times.map(fasterHalf)
    const name = 'relationship map: a frame of panning 300 residents (reference: 30)'
    return [{ name, value: large, unit: 'ms', ratio: large / small, limit: 2 }]
  })
