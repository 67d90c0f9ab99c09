/** The screens before the game when requests fail or answers contain markup. Forms: see `entry-refusals.test.ts`. */
import { expect, test } from 'vitest'
import { startServer } from '../client'
import { openPlayer } from '../entry-player'
import { actionsOn } from './page-actions'
import { hasRunMarkup, controlAnswers } from './hostile-answers'

const server = await startServer()

const ADDRESSES = ['/worlds', '/worlds/willow_quay/roles', '/world/willow_quay/create-role', '/survey?redirect=/worlds']

test('screens before the game show an error when their requests fail, and recover on Retry', async () => {
  const { page, expected } = await openPlayer(server, '/welcome')
  expected.push(/ERR_FAILED|has a status of 500|^console: /)
  const { settle } = actionsOn(page, 'en')
  const loading = page.locator('.loading-card, [role=status]').locator('visible=true').first()
  const retry = page.getByRole('button', { name: 'Retry' }).first()
  const backend = await controlAnswers(page, { isWaiting: () => loading.isVisible() })

  for (const address of ADDRESSES) {
    // Empties `awaited` too, so the check below counts only requests of this address.
    backend.begin('failing')
    await page.goto(server.origin + address)
    // `fail` notes a path before it answers the request, so the list can be checked as soon as the
    // button is there.
    await retry.waitFor()
    expect.soft(backend.awaited, `${address} does not show that it is loading`).not.toEqual([])

    // Must precede the press, or the repeated request would fail as well.
    backend.begin('marked up')
    await retry.press('Enter')
    await settle()
    // Detached means that no Retry button is left, since `retry` is the first match.
    await retry.waitFor({ state: 'detached' })
    // Enter was pressed on a button that is now gone; unless the page moves the focus, it falls
    // back to the body.
    const hasFocus = await page.evaluate(() => document.activeElement !== document.body)
    expect.soft(hasFocus, `${address} has lost the focus`).toBe(true)
    expect.soft(await hasRunMarkup(page), `${address} runs markup`).toBe(false)
  }
})
