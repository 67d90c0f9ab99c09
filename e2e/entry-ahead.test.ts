/** While newcomers are on the way in, the client loads what they need next. */
import { expect, test } from 'vitest'
import { startServer } from './client'
import { chooseSomebody, keyboardOn, openVisitor } from './entry-player'

const server = await startServer()

test("a guest gets into the street even if the scene's code, requested ahead, never arrives", async () => {
  const { page } = await openVisitor(server, '/')
  let requests = 0
  // The first request is neither continued nor aborted, so it stays pending for good. `requests++`
  // gives 0 for that one and more for later ones, which go through.
  await page.route(/SceneCanvas-[\w-]+\.js/, (route) => (requests++ ? route.continue() : undefined))
  const { press } = keyboardOn(page)
  await press('Play as a guest')
  await press('Allow and continue')
  await chooseSomebody(page)
  // Proves that the code was requested before the character was created. The canvas below can then
  // appear only if the client asks a second time.
  await expect.poll(() => requests).toBe(1)
  await press('Create character')
  await page.locator('.fishtank__canvas canvas').waitFor()
})
