/** A phone closes the page while its player is in another app: when the page is back, the typed text is there again. */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { startServer } from './client'
import { reloadWithoutEvents } from './reload-without-events'
import { leaveOutScene } from './game-player'
import { button, newcomer } from './game-screen'
import { typeInto } from './typing'

const server = await startServer()
server.city.controls.until('12:00')

/**
 * Makes a step that clicks the named buttons in the given order, for use as `way` or `again` in
 * the table below.
 */
const press =
  (...names: string[]) =>
  async (page: Page) => {
    for (const name of names) await button(page, name).first().click()
  }
const [report, showAll] = [press('Report'), press('View controls', 'Full')]

async function chooseClothes(page: Page): Promise<void> {
  const clothes = page.getByRole('combobox')
  await clothes.press('Enter') // opens the list
  // The second Enter takes the entry that the open list has highlighted.
  await clothes.press('Enter')
}

/** `way` makes the field appear. `again` does the same after the reload, for fields that the reload hides. */
type Form = [name: string, view: string, field: string, way?: typeof report, again?: typeof report]

// The outfit suggestion has a `way` but no `again`: its field must come back without help, so the
// chosen clothes have to outlive the reload too. The report and the live view are opened again by
// hand.
test.each<Form>([
  ['an unsent text', 'surface=player', 'Text…'],
  ['an unsent text in the live view', 'surface=fishtank', 'Text Finn', showAll, showAll],
  ['an unsent sticky note', 'surface=player&player_page=note', 'Write one line…'],
  ['the note of an outfit suggestion', 'surface=player&player_page=outfit', 'A note for them', chooseClothes],
  ['the note of a payment', 'surface=player&player_page=wallet&wallet_tab=transfer', 'Note'],
  ['the note of a report', 'surface=phone&phone=moments', 'Anything else', report, report],
])(
  '%s is still in its field after the browser has closed and reopened the page',
  async (_, view, label, way, again) => {
    const { page, address } = await newcomer(server)
    await leaveOutScene(page.context())
    await page.goto(`${address}&${view}`)
    await way?.(page)
    // A label may also belong to a hidden field, so only the visible one counts. The locator is
    // looked up again at each use and therefore still works after the reload.
    const field = page.getByLabel(label).locator('visible=true')
    await typeInto(field, 'See you tomorrow')
    await reloadWithoutEvents(page)
    await again?.(page)
    await expect.poll(() => field.inputValue()).toBe('See you tomorrow')
  },
)

test('a text sent again after a reload, while the first request is still pending, arrives once', async () => {
  const { page, address, role } = await newcomer(server)
  await leaveOutScene(page.context())
  await page.goto(`${address}&surface=player`)
  const field = page.getByLabel('Text…')
  await typeInto(field, 'See you tomorrow')
  const { faults, memory } = server.city.controls
  // Nine seconds keep the first request unanswered during the pause of one second and the reload
  // after it.
  faults.requests.push({ path: '/game/player/message', delayMs: 9000 })
  await button(page, 'Send').click()
  // Gives the page time to send the request. A reload straight after the click could stop it
  // before it leaves.
  await page.waitForTimeout(1000)
  await page.reload()
  // No answer has confirmed the text yet, so the page must still keep it for the player.
  await expect.poll(() => field.inputValue()).toBe('See you tomorrow')
  await button(page, 'Send').click()
  // The field is emptied once the text has been accepted. The long limit is needed because the
  // delayed request alone takes nine seconds.
  await expect.poll(() => field.inputValue(), { timeout: 30_000 }).toBe('')
  await page.getByText('See you tomorrow').first().waitFor()
  const thread = memory.worlds.willow_quay!.residents[role]!.thread
  // The thread can also hold messages from the resident, so they are left out. A length of 2 would
  // mean that both requests were stored.
  expect(thread.filter(({ fromPlayer }) => fromPlayer)).toHaveLength(1)
})
