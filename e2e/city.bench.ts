/** Measures the map of a large city and the search in a large market, in the shipped client on a phone's screen. */
import type { Page } from 'playwright-core'
import { sampleMarket, sampleOffer, sampleRow } from '@/game/city/market/testing/sample-market'
import { topology } from '../local-world/catalogue/places/city-plan'
import { FAR_PLACES } from '../local-world/catalogue/places/city-map-details'
import { oneOf, type Place } from '../local-world/catalogue/places/places'
import { say } from '../local-world/ground/words'
import type { Figure } from '../scripts/bench'
import { type BenchClient, fasterHalf, withBenchClient } from './bench-client'
import { leaveOutScene } from './game-player'

const ROUNDS = 16

/** ms of the page's own work from a press, or a changed text, to the end of the frame that shows it. */
const timeInput = ({ target, text, shown }: { target: string; text?: string; shown: string }) =>
  new Promise<number>((resolve, reject) =>
    requestAnimationFrame(() => {
      const element = document.querySelector<HTMLElement>(target)
      const main = document.querySelector('.game-main')
      const [before, start] = [main?.textContent, performance.now()]
      if (element instanceof HTMLInputElement) {
        element.value = text ?? ''
        element.dispatchEvent(new Event('input'))
      } else element?.click()
      const afterFrame = new MessageChannel()
      afterFrame.port1.addEventListener('message', () => {
        const ms = performance.now() - start
        if (document.querySelector(shown) && main?.textContent !== before) resolve(ms)
        else reject(new Error(`The input did not change the page, or ${shown} is missing`))
      })
      afterFrame.port1.start()
      afterFrame.port2.postMessage(null)
    }),
  )

/** The pages take turns, so that a busy machine slows both equally. */
async function compare(
  name: string,
  limit: number,
  pages: Page[],
  time: (page: Page, round: number) => Promise<number>,
) {
  const times = pages.map((): number[] => [])
  for (let round = 0; round < ROUNDS; round++) {
    for (const [index, page] of pages.entries()) times[index]?.push(await time(page, round))
  }
  for (const page of pages) await page.close()
  const [small = 0, large = 0] = times.map(fasterHalf)
  return { name, value: large, unit: 'ms', ratio: large / small, limit } satisfies Figure
}

/** A courtyard, a restaurant and sixteen flats with a bedroom each. */
function compound(number: number): Record<string, Place> {
  const id = `place:residential.compound_${100 + number}`
  const named = (name: string) => say(`${name} ${number}`, `${name} ${number}`)
  const flats = Array.from({ length: 16 }, (_, index) => `${id}.building_1.unit_${index + 1}`)
  return Object.assign(
    {
      [id]: { name: named('Court'), type: 'compound' },
      [`${id}.building_1`]: { name: named('House'), type: 'building' },
    },
    oneOf(`${id}.courtyard`, 'courtyard', 'courtyard', named('Yard')),
    oneOf(`place:residential.restaurant_${100 + number}`, 'venue', 'restaurant', named('Diner')),
    ...flats.map((flat) => oneOf(flat, 'unit', 'unit_one_bedroom', named('Flat'))),
    ...flats.map((flat) => oneOf(`${flat}.bedroom_01`, 'bedroom', 'bedroom', named('Room'))),
  )
}

async function cityOf({ newcomer, controls }: BenchClient, places: number): Promise<Page> {
  const { page, address, world } = await newcomer()
  await leaveOutScene(page.context())
  const built: Record<string, Place> = {}
  const lacking = places - Object.keys(topology(controls.memory.worlds[world]!)).length
  let compounds = 0
  while (Object.keys(built).length < lacking) Object.assign(built, compound(compounds++))
  Object.assign(FAR_PLACES, built)
  try {
    await page.goto(`${address}&surface=log`)
    await page.locator('.top-bar__map').click()
    await page.getByText(`${compounds + 2} compounds`).waitFor() // two are the city's own
    await page.locator('.top-bar__map').click()
  } finally {
    for (const id of Object.keys(built)) delete FAR_PLACES[id]
  }
  return page
}

async function openMap(page: Page): Promise<number> {
  await page.waitForURL((address) => !address.searchParams.has('map'))
  const city = await page.evaluate(timeInput, { target: '.top-bar__map', shown: '.pin' })
  await page.waitForURL(/map=1/)
  const district = await page.evaluate(timeInput, { target: '.pin', shown: '.district-entries' })
  await page.waitForURL(/map_root/)
  await page.locator('.top-bar__map').click()
  return city + district
}

async function marketOf({ newcomer }: BenchClient, goods: number): Promise<Page> {
  const { page, address } = await newcomer()
  await leaveOutScene(page.context())
  const rows = Array.from({ length: goods }, (_, good) =>
    sampleRow(
      `${good % 2 ? 'Rice' : 'Egg'} ${good}`,
      Array.from({ length: 30 }, (_, day) => 10 + ((good * 7 + day * day) % 13)),
      { stall_offers: [sampleOffer('Moving sale', 2, 9)] },
    ),
  )
  await page.route('**/api/game/market?*', (route) => route.fulfill({ json: sampleMarket(rows) }))
  await page.goto(`${address}&detail=market`)
  await page.locator('.market-quote').first().waitFor()
  return page
}

/** Types a letter, which halves the list, and deletes it again. Returns the mean time in ms. */
async function typeLetter(page: Page): Promise<number> {
  const type = (text: string) => page.evaluate(timeInput, { target: '[type=search]', text, shown: '.market-quote' })
  return ((await type('r')) + (await type(''))) / 2
}

export const measure = (): Promise<Figure[]> =>
  withBenchClient(async (client) => [
    await compare(
      'map: opening the city and its largest district with 2,000 places, against 200',
      12,
      [await cityOf(client, 200), await cityOf(client, 2000)],
      openMap,
    ),
    await compare(
      'market: a letter typed into the search with 500 goods, against 50',
      3,
      [await marketOf(client, 50), await marketOf(client, 500)],
      typeLetter,
    ),
  ])
