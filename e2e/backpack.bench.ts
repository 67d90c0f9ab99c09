/** Opening a hoarder's backpack, against an ordinary one. */
import type { Page } from 'playwright-core'
import { REGISTERED } from '../local-world/catalogue/items'
import type { Figure } from '../scripts/bench'
import { type BenchClient, fasterHalf, withBenchClient } from './bench-client'
import { leaveOutScene } from './game-player'

const ROUNDS = 20

/** All in the category that opens, and no two alike. */
async function ownerOf(things: number, { newcomer, controls }: BenchClient): Promise<Page> {
  const { page, world, role, address } = await newcomer()
  const kinds = Object.keys(REGISTERED).filter((id) => REGISTERED[id]!.type === 'ingredient')
  controls.memory.worlds[world]!.residents[role]!.bag = Array.from({ length: things }, (_, index) => ({
    template_id: kinds[index % kinds.length]!,
    value: index + 1,
  }))
  await leaveOutScene(page.context())
  await page.goto(`${address}&surface=backpack`)
  await page.locator('.item-tile').first().waitFor()
  return page
}

/** From the press on the dock until the things are laid out. */
async function open(page: Page): Promise<number> {
  await page.getByRole('button', { name: 'Assets' }).click()
  await page.getByText('Recent activity').waitFor()
  return page.getByRole('button', { name: 'Backpack' }).evaluate(async (dock: HTMLElement) => {
    const start = performance.now()
    dock.click()
    while (!document.querySelector('.item-tile')) await new Promise((next) => setTimeout(next))
    document.body.getBoundingClientRect()
    return performance.now() - start
  })
}

export const measure = (): Promise<Figure[]> =>
  withBenchClient(async (client) => {
    const [few, many] = [await ownerOf(50, client), await ownerOf(1000, client)]
    const times = { few: [] as number[], many: [] as number[] }
    for (let round = 0; round < ROUNDS; round += 1) {
      times.few.push(await open(few))
      times.many.push(await open(many))
    }
    const value = fasterHalf(times.many)
    const name = 'backpack: opening one of 1,000 things, against one of 50'
    return [{ name, value, unit: 'ms', ratio: value / fasterHalf(times.few), limit: 2 }]
  })
