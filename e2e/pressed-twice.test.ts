/**
 * Impatient thumbs press again because nothing seems to happen. The second press must not meet what has just come. But
 * whoever has seen what lies there, or presses the same word again, is heard at once.
 */
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { startServer } from './client'
import { openVisitor } from './entry-player'
import { leaveOutScene } from './game-player'
import { button, newcomer } from './game-screen'
import { typeInto } from './typing'

const server = await startServer()

const PAUSE = 400 // ms between the two presses
const SETTLING = 600 // ms, in which a screen has all its buttons
const BUTTONS = '[data-screen-id] :is(button:enabled, a):visible'

/** Notes each press that reaches something which did not lie there, or said something else, at the press before. */
async function witness(page: Page): Promise<void> {
  await page.addInitScript((pause) => {
    const missed: string[] = Object.assign(window, { missed: [] }).missed
    let [before, words, at] = [null as Element | null, '', -Infinity]
    document.addEventListener(
      'click',
      ({ target, timeStamp }) => {
        const control = target instanceof Element ? target.closest('button, a') : null
        const says = control?.textContent ?? ''
        const isNew = control !== before || says !== words
        if (control && isNew && timeStamp - at < pause + 90) missed.push(`${words.trim()} → ${says.trim()}`)
        ;[before, words, at] = [control, says, timeStamp]
      },
      true,
    )
  }, PAUSE)
}

/** A right thumb, which stays where it was. */
async function tap(control: Locator, times = 1, pause = PAUSE): Promise<void> {
  const { x = 0, y = 0, width = 0, height = 0 } = (await control.boundingBox()) ?? {}
  for (let left = times; left > 0; left--) {
    await control.page().touchscreen.tap(x + width * 0.75, y + height / 2)
    await control.page().waitForTimeout(pause)
  }
}

/** Opens the screen anew for each of its buttons, and taps that one twice. Answers what the second taps have met. */
async function pressAllTwice(page: Page, address: string): Promise<string[]> {
  const missed: string[] = []
  for (let index = 0, count = 1; index < count; index++) {
    await page.goto(address)
    const buttons = page.locator(BUTTONS)
    await buttons.first().waitFor()
    await page.waitForTimeout(SETTLING)
    count = await buttons.count()
    await buttons.nth(index).scrollIntoViewIfNeeded()
    await tap(buttons.nth(index), 2)
    missed.push(...(await page.evaluate(() => Object(window).missed).catch(() => [])))
  }
  return missed
}

test.each(['', '&player_page=shop', '&player_page=call'])('in the chat%s', async (query) => {
  const { page, address } = await newcomer(server)
  await leaveOutScene(page.context())
  await witness(page)
  expect(await pressAllTwice(page, `${address}&surface=player${query}`)).toEqual([])
})

test('the same word again is meant: "Send" after a late answer, and "Next" after "Next"', async () => {
  const { page, address } = await newcomer(server)
  await leaveOutScene(page.context())
  await page.goto(`${address}&surface=player`)
  for (const text of ['Hi', 'thanks', 'bye']) {
    server.city.controls.faults.requests.push({ path: '/game/player/message', delayMs: 1000 })
    await typeInto(page.getByLabel('Text…'), text)
    const send = button(page, 'Send').and(page.locator(':enabled'))
    await send.waitFor()
    await tap(send, 1, 0)
    await button(page, '...').waitFor({ timeout: 5000 })
  }

  const { page: visitor } = await openVisitor(server, '/')
  await button(visitor, 'Play as a guest').click()
  await button(visitor, 'Allow and continue').click()
  await button(visitor, 'Random').click()
  await tap(button(visitor, 'Next'), 2)
  await button(visitor, 'Create character').waitFor({ timeout: 5000 })
})

test.each([
  ['a figure that ticks is no news', '<button>Finish for 17</button>', 'Finish for 16', 2],
  [
    'an arrow is the same, whatever it leads to',
    '<button aria-label="To the city">‹</button>',
    '<button>‹</button>',
    2,
  ],
  ["a row's button is not the next row's", '<li><button>Delete</button></li>', '<li><button>Delete</button></li>', 1],
])('%s', async (_, before, after, heard) => {
  const { page } = await openVisitor(server, '/')
  await button(page, 'Sign in').last().waitFor()
  await page.evaluate(
    ([first, second]) => {
      const desk = document.createElement('div')
      Object.assign(desk.style, { position: 'fixed', inset: '0', zIndex: '9' })
      Object.assign(desk, { id: 'desk', innerHTML: first })
      desk.addEventListener('click', () => {
        desk.dataset.heard = `${Number(desk.dataset.heard ?? 0) + 1}`
        const [button] = desk.getElementsByTagName('button')
        if (second.startsWith('<')) setTimeout(() => (desk.innerHTML = second), 100)
        else setTimeout(() => (button!.textContent = second), 100)
      })
      document.body.append(desk)
    },
    [before, after] as const,
  )
  await tap(page.locator('#desk button'), 2)
  expect(await page.locator('#desk').getAttribute('data-heard')).toBe(String(heard))
})

test('where each frame takes long, what has been read can be pressed', async () => {
  const { page, address } = await newcomer(server)
  await leaveOutScene(page.context())
  await page.goto(`${address}&surface=player&player_page=wallet`)
  await page.getByLabel('Amount').fill('20')
  await page.evaluate(function dawdle() {
    for (const since = performance.now(); performance.now() < since + 200;);
    requestAnimationFrame(dawdle)
  })
  await tap(button(page, 'Continue'), 2, 2000)
  await page.getByText('−$20').waitFor({ timeout: 5000 })
})
