/** An operator reaches every page of the console, with its drawers and tabs, by pressing what they see. */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { routes } from '@/app/routes/routes'
import { startServer } from '../client'
import { CONSOLE_WALK, go, openConsole } from './console-walk'
import { checkScreen } from './check-screen'

const server = await startServer()
const router = createRouter({ history: createMemoryHistory(), routes })
const pages = routes.find(({ path }) => path === '/admin')!.children!.map(({ name }) => name)

/** Finds characters that the system's fonts lack: they are drawn like a character that doesn't exist. */
const findMissingGlyphs = (page: Page): Promise<string[]> =>
  page.evaluate(() => {
    const pen = document.createElement('canvas').getContext('2d', { willReadFrequently: true })!
    pen.font = `16px ${getComputedStyle(document.querySelector('.admin')!).fontFamily}`
    const draw = (character: string) => {
      pen.clearRect(0, 0, 32, 32)
      pen.fillText(character, 4, 20)
      return pen.getImageData(0, 0, 32, 32).data.join()
    }
    const missing = draw('\u{10fffd}')
    return [...new Set(document.body.innerText)].filter((one) => one.trim() && draw(one) === missing)
  })

test('every page of the console can be opened by clicking, is accessible, and has no broken texts', async () => {
  const client = await openConsole(server)
  const { page, expected } = client
  expected.push(/^not in the font/) // that check is for the game's font
  expected.push(/^a key in place of a text: .*\b(tpl:|place:|checkout\.session)/) // operators may see ids
  const reached = new Set()
  for (const stop of CONSOLE_WALK) {
    const [name] = stop
    await go(page, stop)
    reached.add(router.resolve(new URL(page.url()).pathname).name)
    if (name.endsWith('-closed')) continue
    await checkScreen(client, `tour/console/${name}`)
    expect.soft(await findMissingGlyphs(page), name).toEqual([])
  }
  expect([...reached]).toEqual(expect.arrayContaining(pages))
})
