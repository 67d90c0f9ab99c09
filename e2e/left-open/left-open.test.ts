/** What the client holds in memory when it is left open for long, and when another player signs in. */
import { expect, test } from 'vitest'
import { openClient, startServer } from '../client'
import { type Arrival, moveIn } from '../game-player'
import { button, newcomer } from '../game-screen'
import { goTo } from '../go-to'
import { hurryScenes } from '../scene-watch'
import { lobbyShown, signIn } from '../session-steps'
import { beginLongVisit, SMALL_WINDOW } from './long-visit'
import { countHoldings, type Holdings } from './page-holdings'

const server = await startServer()
const { controls } = server.city

/** The heap isn't compared, because compiled code makes it grow for a while. */
const withoutHeap = (holdings: Holdings) => ({ ...holdings, heap: null })

/** Retries, because on a busy machine a timer or a notice may not have ended yet. A real leak shows every time. */
const PATIENT = { retry: 2 }

test('opening and closing every view leaves no timers, listeners or other objects in memory', PATIENT, async () => {
  const { page, address, role } = await newcomer(server, 'wide', 'en', SMALL_WINDOW)
  const count = await countHoldings(page)
  await hurryScenes(page, 8)
  controls.write(role, 'all')
  await page.goto(address)
  const visit = beginLongVisit(page, controls, { role, address })
  await visit.comesToRest()
  await visit.hideWords()

  async function openEverything(): Promise<Holdings> {
    await visit.openAllViews()
    for (let outing = 0; outing < 2; outing++) {
      visit.moveResident(outing)
      await visit.comesToRest()
    }
    await visit.settleDown()
    return count()
  }
  const first = await openEverything() // loads the code, and fills the caches
  const second = await openEverything()
  expect(withoutHeap(second)).toEqual(withoutHeap(first))
})

/** Views that cache something of the resident. The last is the conversation, whose field is then used. */
const PERSONAL = [
  'surface=log',
  'surface=role',
  'surface=phone&phone=moments',
  'surface=phone&phone=news&news=newspaper',
  'detail=market',
  'surface=player',
]

test("signing out leaves none of the player's data in the page for the next player", PATIENT, async () => {
  const { page } = await openClient('about:blank', 'wide', { locale: 'en-US', ...SMALL_WINDOW })
  const second = await moveIn(page.context(), server.origin, controls)
  const first = await moveIn(page.context(), server.origin, controls) // the browser stays signed in as this player
  const count = await countHoldings(page)
  const draft = 'quicksilver'

  const emailOf = ({ world, role }: Arrival) =>
    controls.memory.accounts[controls.memory.worlds[world]!.residents[role]!.owner!]!.email!

  /** Opens the views of `PERSONAL`, begins a message, and signs out. Returns what the page still holds then. */
  async function playAndLeave(player: Arrival): Promise<Holdings> {
    await goTo(page, player.address)
    const visit = beginLongVisit(page, controls, player)
    await visit.comesToRest()
    for (const view of PERSONAL) await visit.open(view)
    const message = page.getByRole('textbox').first()
    expect(await message.inputValue()).toBe('')
    await message.fill(draft)
    for (const words of ['More', 'Back to characters', 'Leave']) await button(page, words).click()
    await page.locator('.role-card__who').first().waitFor()
    await goTo(page, '/worlds')
    await button(page, 'Sign out').click()
    await page.locator('input[type=password]').waitFor()
    return count()
  }

  await page.goto(`${server.origin}/worlds`)
  await lobbyShown(page)
  const left = await playAndLeave(first)
  expect(left).toMatchObject({ streams: 0, textures: 0, addresses: 0 })
  const remembered = await page.evaluate<string>(`JSON.stringify([
    document.querySelector('#app').__vue_app__.config.globalProperties.$pinia.state.value,
    { ...localStorage },
    { ...sessionStorage },
  ])`)
  for (const trace of [first.role, first.name, emailOf(first), draft, 'access_token'])
    expect(remembered.slice(Math.max(0, remembered.indexOf(trace) - 200)).slice(0, 300)).not.toContain(trace)

  await signIn(page, emailOf(second))
  await page.waitForURL(/welcome/)
  const { heap: _heap, ...again } = await playAndLeave(second)
  const grown = Object.entries(again).filter(([held, count]) => count > 1.1 * left[held as keyof Holdings] + 1)
  expect(grown).toEqual([])
})
