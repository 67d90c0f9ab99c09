/** What the operators' console does when the backend's answers fail, have gaps, or contain markup. */
import { expect, test } from 'vitest'
import { startServer } from '../client'
import { CONSOLE_WALK, follow, go, openConsole, type Stop } from './console-walk'
import { hasRunMarkup, controlAnswers } from './hostile-answers'

const server = await startServer()

/**
 * Opens the console first and intercepts its answers only afterwards. The mood starts as `well`,
 * so requests pass unchanged until a test sets another one.
 */
async function openHostileConsole() {
  const client = await openConsole(server)
  const loading = client.page.locator('.is-loading, .is-stale').first()
  const retries = client.page.getByRole('alert').getByRole('button')
  const backend = await controlAnswers(client.page, { isWaiting: () => loading.isVisible() })

  /** Goes to a page, and waits until it shows its data or an error. */
  async function tryToGo(stop: Stop): Promise<void> {
    await follow(client.page, stop)
    const [, , shown] = stop
    // Either the data or a retry button ends this wait, so a page that fails does not run into the
    // timeout.
    await client.page.getByText(shown).locator('visible=true').or(retries).first().waitFor()
    // `loading` is the first match of its selector, so it counts as detached only when no match is
    // left.
    await loading.waitFor({ state: 'detached' })
  }
  return { ...client, loading, retries, backend, tryToGo }
}

test('console pages show an error when their requests fail, and recover on Retry', async () => {
  const { page, expected, loading, retries, backend, tryToGo } = await openHostileConsole()
  expected.push(/ERR_FAILED|has a status of 500|^console: /)

  let waited = 0
  for (const stop of CONSOLE_WALK) {
    const [name, , shown] = stop
    backend.begin('failing')
    await tryToGo(stop)
    // A stop that requests nothing, or only paths in `UNSEEN`, leaves `awaited` empty and needs no
    // error.
    if (backend.awaited.length) {
      waited += 1
      expect.soft(await page.getByRole('alert').count(), `${name} shows no error`).toBeGreaterThan(0)
    }

    // The answers to the retries carry markup, so one step tests both the recovery and the
    // handling of markup.
    backend.mood = 'marked up'
    // The buttons are counted once, but `last()` is looked up anew for each press. With two
    // notices, the first press removes the lower one, and the second finds the other.
    for (let left = await retries.count(); left; left--) {
      await retries.last().press('Enter')
      await loading.waitFor({ state: 'detached' })
    }
    await retries.first().waitFor({ state: 'detached' }) // the home page's button stays until the answer arrives
    await page.getByText(shown).locator('visible=true').first().waitFor()
    // The browser moves the focus to the body when the focused element is removed, as a pressed
    // retry button is.
    const hasFocus = await page.evaluate(() => document.activeElement !== document.body)
    expect.soft(hasFocus, `${name} has lost the focus`).toBe(true)
    expect.soft(await hasRunMarkup(page), `${name} runs markup`).toBe(false)
  }
  // Without this, the test would also pass if `loading` matched nothing, because the check for an
  // error would be skipped at every stop.
  expect(waited).toBeGreaterThan(12)
})

test("retrying from the console overview's error notice removes the notice and keeps the focus", async () => {
  const { page, expected, retries } = await openHostileConsole()
  expected.push(/has a status of 500/)
  await page.getByText('需要处理').waitFor()
  // Set only after the overview has shown its text, so that the refresh meets the fault and not
  // the first load.
  server.city.controls.faults.requests.push({ path: '/admin/overview', status: 500 })
  await page.getByRole('button', { name: '刷新', exact: true }).click()
  await retries.press('Enter')
  await retries.waitFor({ state: 'detached' })
  expect(await page.evaluate(() => document.activeElement !== document.body)).toBe(true)
})

test('an incomplete response breaks only its own console page, until a complete one arrives', async () => {
  const { page, expected, backend, tryToGo } = await openHostileConsole()
  expected.push(/^console: /)
  const links = page.locator('.admin-sidebar a')
  const home = CONSOLE_WALK.at(-1)!
  let way: Stop[] = [] // the steps from the sidebar to the open page
  for (const stop of CONSOLE_WALK) {
    const [name, press] = stop
    // These stops lead back by one step: with two steps in `way`, the first remains.
    if (/-(closed|left)$/.test(name)) {
      way.pop()
      continue
    }
    backend.mood = 'well'
    await links.first().dispatchEvent('click') // a drawer may cover it
    await go(page, home)
    // A stop that is itself a sidebar link starts a new way. For others, the steps before it are
    // repeated with complete answers, so that only the stop's own requests get gaps.
    if (await press(page).and(links).count()) way = []
    for (const step of way) await go(page, step)

    backend.mood = 'patchy'
    // Data and an error are both accepted here. That the rest still works shows in the next round,
    // which must get through the sidebar again.
    await tryToGo(stop)
    way.push(stop)
  }
})
