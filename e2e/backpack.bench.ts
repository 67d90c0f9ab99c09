/** Measures how long a backpack with 1,000 things takes to open, against one with 50. */
import type { Page } from 'playwright-core'
import type { PackageItem } from '@/game/core/world/records'
import { CREATED } from '../local-world/catalogue/things/dishes'
import { REGISTERED } from '../local-world/catalogue/things/items'
import type { Figure } from '../scripts/bench'
import { type BenchClient, fasterHalf, withBenchClient } from './bench-client'
import { leaveOutScene } from './game-player'

const ROUNDS = 20
const THING = '[data-screen-id="surface.backpack"] [data-block=rows] button'

const templatesOf = (type: string) => Object.keys(REGISTERED).filter((id) => REGISTERED[id]!.type === type)

/**
 * Ten slots that repeat, so a type's share is its number of slots: three for ingredients, one for
 * food, one for created dishes, three for clothing and two for cards.
 */
const MIX = [
  ...Array<string[]>(3).fill(templatesOf('ingredient')),
  templatesOf('food'),
  [`${CREATED}sunday_noodles`, `${CREATED}golden_rice`],
  ...Array<string[]>(3).fill(templatesOf('clothing')),
  ...Array<string[]>(2).fill(templatesOf('card')),
]

/** Returns a thing that differs from all others. */
function thingAt(index: number): PackageItem {
  // Thing 15, for example, falls on slot 5, which is clothing, and gets the id `g15` and the value
  // 16. For other types `own` is false or undefined, and spreading that adds nothing.
  const templates = MIX[index % MIX.length]!
  const template_id = templates[index % templates.length]!
  const own = REGISTERED[template_id]?.type === 'clothing' && { id: `g${index}`, cleanliness: 90, durability: 80 }
  return { template_id, value: index + 1, ...own }
}

async function ownerOf(things: number, { newcomer, controls }: BenchClient): Promise<Page> {
  const { page, world, role, address } = await newcomer()
  // The bag is replaced before the page opens, so the client loads it at its full size.
  controls.memory.worlds[world]!.residents[role]!.bag = Array.from({ length: things }, (_, index) => thingAt(index))
  await leaveOutScene(page.context())
  await page.goto(`${address}&surface=backpack`)
  await page.locator(THING).first().waitFor()
  return page
}

/** Returns the ms from the press on the dock until the things are shown. */
async function open(page: Page): Promise<number> {
  // Leaves the backpack first, and waits for the other screen's text so that its loading isn't
  // timed.
  await page.getByRole('button', { name: 'Assets' }).click()
  await page.getByText('Recent activity').waitFor()
  // The clock runs inside the page, so messages between the test and the browser don't count.
  return page.getByRole('button', { name: 'Backpack' }).evaluate(async (dock: HTMLElement, thing) => {
    const start = performance.now()
    dock.click()
    while (!document.querySelector(thing)) await new Promise((next) => setTimeout(next))
    // Reading a box forces the layout of the new rows, which would otherwise fall outside the
    // measured time.
    document.body.getBoundingClientRect()
    return performance.now() - start
  }, THING)
}

export const measure = (): Promise<Figure[]> =>
  withBenchClient(async (client) => {
    const [few, many] = [await ownerOf(50, client), await ownerOf(1000, client)]
    const times = { few: [] as number[], many: [] as number[] }
    // The two pages take turns, so that a slow spell of the machine affects both. Of the 20 times
    // for each, the 10 fastest are averaged.
    for (let round = 0; round < ROUNDS; round += 1) {
      times.few.push(await open(few))
      times.many.push(await open(many))
    }
    const value = fasterHalf(times.many)
    const name = 'backpack: opening one of 1,000 things, against one of 50'
    return [{ name, value, unit: 'ms', ratio: value / fasterHalf(times.few), limit: 2 }]
  })
