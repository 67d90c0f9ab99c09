/** When files get lost, the client requests them again by itself, and doesn't reload the page. */
import { expect, test } from 'vitest'
import { startServer } from './client'
import { button, newcomer } from './game-screen'
import { typeInto, typeOn } from './typing'

const server = await startServer()
const { controls } = server.city
controls.until('12:00')

test.each(['phone', 'wide'] as const)(
  'while the live scene repeatedly fails to load, text that is being typed is not lost (%s)',
  async (size) => {
    const { page, role, address, expected, shot } = await newcomer(server, size)
    const styles = /SceneCanvas-[\w-]+\.css/
    expected.push(styles, /stream/)
    let asked = 0
    // Counts each attempt before it is aborted, so `asked` grows with every retry that the page
    // makes.
    await page.route(styles, (route) => (asked++, route.abort('connectionfailed')))
    await page.goto(`${address}&surface=phone&phone=moments`)
    // A property of the window doesn't survive a page load, so finding it at the end proves that
    // the page was never reloaded.
    await page.evaluate(() => Object.assign(window, { isSamePage: true }))
    await button(page, 'Report').first().click()
    const note = page.getByLabel('Anything else')
    await typeInto(note, 'Too many ')
    await expect.poll(() => asked).toBeGreaterThan(1)

    // The fault must be queued before the text is sent, because the text causes the update at
    // which the stream is cut.
    const reconnect = () => {
      controls.faults.stream.push('cut')
      controls.textTo(role, 'Hello') // the stream is cut at the next update
    }
    for (const word of ['herons ', 'here']) {
      const before = asked
      reconnect()
      // Waits for at least two new requests, so that each word is typed while loading keeps
      // failing: after 3 requests, it takes 5.
      await expect.poll(() => asked).toBeGreaterThan(before + 1)
      await typeOn(page, word)
    }
    expect(await note.inputValue()).toBe('Too many herons here')
    await shot(`lost-city-${size}`)

    // Without the route, the next request for the styles can succeed.
    await page.unroute(styles)
    reconnect()
    if (size === 'phone') {
      await button(page, 'Cancel').click()
      await button(page, 'Live').click()
    }
    await page.locator('.fishtank__canvas canvas').waitFor()
    expect(await page.evaluate(() => Reflect.get(window, 'isSamePage'))).toBe(true)
  },
)
