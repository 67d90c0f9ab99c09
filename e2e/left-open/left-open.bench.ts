/** Measures what the client holds in memory after a game day, which passes many times as fast here. */
import type { Figure } from '../../scripts/bench'
import { SOFTWARE_GPU, withBenchClient } from '../bench-client'
import { hurryScenes, paceScenes } from '../scene-watch'
import { beginLongVisit, SMALL_WINDOW } from './long-visit'
import { countHoldings, type Holdings } from './page-holdings'

const PACE = 32
const QUARTER = 720 // s: a quarter of the city's day
const OUTING = 80 // s at each place, so that the resident visits every place once in a quarter
const LEARNT = 10 // rounds after which the browser has compiled the code that runs often, on any machine
const HELD = ['heap', 'nodes', 'listeners', 'effects', 'refs', 'timers', 'observers', 'textures'] as const
const TOASTS_END = 6000 // ms

export const measure = (): Promise<Figure[]> =>
  withBenchClient(async ({ controls, newcomer }) => {
    const { page, address, role } = await newcomer()
    await page.setViewportSize(SMALL_WINDOW.viewport)
    const count = await countHoldings(page)
    await paceScenes(page.context())
    await hurryScenes(page, PACE)
    controls.write(role, 'all')
    await page.goto(address)
    const visit = beginLongVisit(page, controls, { role, address })
    await visit.comesToRest()

    /** The resident goes from place to place, and the player from screen to screen. */
    async function liveOn(quarters: number, rounds = 1): Promise<Holdings> {
      let seconds = 0
      const city = setInterval(() => {
        if (seconds % OUTING === 0) visit.moveResident(seconds / OUTING)
        seconds++
        controls.step(1000)
      }, 1000 / PACE)
      for (let round = 0; round < rounds || seconds < quarters * QUARTER; round++) await visit.openAllViews()
      clearInterval(city)
      await visit.showAllPlaces()
      await visit.settleDown()
      await page.waitForTimeout(TOASTS_END)
      return count()
    }

    const first = await liveOn(1, LEARNT)
    const last = await liveOn(3)
    return HELD.map((held) => ({
      name: `left open: ${held} after a day, against after its first quarter`,
      value: last[held],
      unit: held === 'heap' ? 'MB' : '',
      ratio: last[held] / first[held],
      limit: 1.1,
    }))
  }, SOFTWARE_GPU)
