/** What the operators' console does on the backend's bad days. */
import { expect, test } from 'vitest'
import { startServer } from '../client'
import { CONSOLE_WALK, openConsole } from './console-walk'
import { hasRunMarkup, ruleAnswers } from './hostile-answers'

const server = await startServer()

test('what a page asks for comes late and fails: it says so, and recovers by its own button', async () => {
  const { page, expected } = await openConsole(server)
  expected.push(/ERR_FAILED|has a status of 500|^console: /)
  const loading = page.locator('.is-loading, .is-stale').first()
  const retries = page.getByRole('alert').getByRole('button')
  const backend = await ruleAnswers(page, { isWaiting: () => loading.isVisible() })

  let waited = 0
  for (const [name, press, shown] of CONSOLE_WALK) {
    const words = page.getByText(shown).locator('visible=true').first()
    backend.begin('failing')
    await press(page).click()
    await words.or(retries.first()).first().waitFor()
    await loading.waitFor({ state: 'detached' })
    if (backend.awaited.length) {
      waited += 1
      expect.soft(await page.getByRole('alert').count(), `${name} says nothing`).toBeGreaterThan(0)
    }

    backend.mood = 'marked up'
    for (let left = await retries.count(); left; left--) {
      await retries.last().press('Enter')
      await loading.waitFor({ state: 'detached' })
    }
    await words.waitFor()
    const hasFocus = await page.evaluate(() => document.activeElement !== document.body)
    expect.soft(hasFocus, `${name} has lost the focus`).toBe(true)
    expect.soft(await hasRunMarkup(page), `${name} runs markup`).toBe(false)
  }
  expect(waited).toBeGreaterThan(12)
}, 600_000)
