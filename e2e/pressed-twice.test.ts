/**
 * Impatient players press again because nothing seems to happen. The second press must not hit a control that has just
 * appeared there. But it counts if the player has had time to read the control, or if its text is still the same.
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
const SETTLING = 600 // ms after which a screen has all its buttons
const BUTTONS = '[data-screen-id] :is(button:enabled, a):visible'

/** Records each quick press that hits another control than the previous press, or the same one with a new text. */
async function recordWrongHits(page: Page): Promise<void> {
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

/** Taps the right side of a control, each time at the same spot, as a thumb does. */
async function tap(control: Locator, times = 1, pause = PAUSE): Promise<void> {
  const { x = 0, y = 0, width = 0, height = 0 } = (await control.boundingBox()) ?? {}
  for (let left = times; left > 0; left--) {
    await control.page().touchscreen.tap(x + width * 0.75, y + height / 2)
    await control.page().waitForTimeout(pause)
  }
}

/** Taps each button of a screen twice, each on a freshly loaded page. Returns the wrong controls that were hit. */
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

test.each([
  ['chat', ''],
  ['shop', '&player_page=shop'],
  ['call', '&player_page=call'],
])('on the %s page, a second tap on a button never hits another one that has just appeared there', async (_, query) => {
  const { page, address } = await newcomer(server)
  await leaveOutScene(page.context())
  await recordWrongHits(page)
  expect(await pressAllTwice(page, `${address}&surface=player${query}`)).toEqual([])
})

test('a button that shows the same text again ("Send", "Next") can be tapped at once', async () => {
  const { page, address } = await newcomer(server)
  await leaveOutScene(page.context())
  await page.goto(`${address}&surface=player`)
  // undoes `waitForPressCover`
  await page.addStyleTag({ content: '.px-press-cover { pointer-events: none !important }' })
  const field = page.getByLabel('Text…')
  const send = button(page, 'Send').and(page.locator(':enabled'))
  for (const pause of [100, 900, 100]) {
    server.city.controls.faults.requests.push({ path: '/game/player/message', delayMs: 1500 })
    await typeInto(field, `After ${pause} ms`)
    await send.waitFor()
    await Promise.all([page.waitForRequest(/player\/message$/), tap(send, 2, pause)]) // "Send" is now "..."
    expect(await field.evaluate((it) => it === document.activeElement), 'the field is still focused').toBe(true)
  }

  const { page: visitor } = await openVisitor(server, '/')
  await button(visitor, 'Play as a guest').click()
  await button(visitor, 'Allow and continue').click()
  await button(visitor, 'Random').click()
  await tap(button(visitor, 'Next'), 2)
  await button(visitor, 'Create character').waitFor()
})

/**
 * Shows a single button, `first`. `after` ms after a press, `second` replaces the button if it is HTML, otherwise only
 * its text. `count` returns how many presses arrived (`heard`), or how many came too soon after the change (`unread`).
 */
async function showSingleButton(first: string, second: string, after: number) {
  const { page } = await openVisitor(server, '/')
  await button(page, 'Sign in').last().waitFor()
  await page.evaluate(
    ([before, then, pause, unreadMs]) => {
      const box = document.createElement('div')
      Object.assign(box.style, { position: 'fixed', inset: '0', zIndex: '9' })
      Object.assign(box, { id: 'box', innerHTML: before })
      let [heard, unread, changedAt] = [0, 0, Infinity]
      function change(): void {
        changedAt = performance.now()
        if (then.startsWith('<')) box.innerHTML = then
        else box.getElementsByTagName('button')[0]!.textContent = then
      }
      box.addEventListener('click', ({ timeStamp }) => {
        heard += 1
        if (changedAt < Infinity && timeStamp < changedAt + unreadMs) unread += 1
        Object.assign(box.dataset, { heard, unread })
        if (pause) setTimeout(change, pause)
        else queueMicrotask(change)
      })
      document.body.append(box)
    },
    [first, second, after, SETTLING] as const,
  )
  const count = (presses: 'heard' | 'unread') => page.locator('#box').getAttribute(`data-${presses}`)
  return { page, control: page.locator('#box button'), count }
}

const ROW = '<li><button>Delete</button></li>'

test.each([
  ["counts if only a number in the button's text has changed", '<button>For 17</button>', 'For 16', 'heard', '2'],
  [
    'counts if the button still shows the same arrow',
    '<button aria-label="Home">‹</button>',
    '<button>‹</button>',
    'heard',
    '2',
  ],
  ['does not hit the same button of the next row', ROW, ROW, 'unread', '0'],
] as const)('a quick second tap %s', async (_, first, second, presses, expected) => {
  const { control, count } = await showSingleButton(first, second, 100)
  await tap(control, 2)
  expect(await count(presses)).toBe(expected)
})

test.each([
  ['at its upper edge', [0]],
  ['after a press just below it', [1, 0.8]],
])('a press on a button counts %s', async (_, heights) => {
  const { page } = await openVisitor(server, '/')
  const guest = button(page, 'Play as a guest')
  await guest.waitFor()
  const { x = 0, y = 0, width = 0, height = 0 } = (await guest.boundingBox()) ?? {}
  for (const at of heights) {
    await page.mouse.click(x + width / 2, y + height * at, { delay: 90 })
    await page.waitForTimeout(1000)
  }
  await button(page, 'Allow and continue').waitFor({ timeout: 5000 })
})

test('on a busy page, a delayed second tap does not hit the button that replaced the first', async () => {
  const { page, control, count } = await showSingleButton(
    '<button>Continue</button>',
    '<button>Continue and pay</button>',
    0,
  )
  const { x = 0, y = 0 } = (await control.boundingBox()) ?? {}
  const isBusy = page.evaluate(() => {
    for (const since = performance.now(); performance.now() < since + 1500;);
  })
  const first = page.touchscreen.tap(x + 9, y + 9)
  await new Promise((resolve) => setTimeout(resolve, PAUSE))
  await Promise.all([isBusy, first, page.touchscreen.tap(x + 9, y + 9)])
  expect(await count('unread')).toBe('0')
})

test.each([
  ['does not hit the question that replaced a button', 'px-button', '1'],
  ['counts on a page that a list row has opened', 'px-list-item', '2'],
])('a quick second tap, 35 px beside the first and 30 px above it, %s', async (_, pressed, expected) => {
  const size = 'style="width: 200px; height: 44px"'
  const { page, control, count } = await showSingleButton(
    `<button class="${pressed}" ${size}>Continue</button>`,
    `<button ${size}>Pay</button>`,
    0,
  )
  const { x = 0, y = 0 } = (await control.boundingBox()) ?? {}
  await page.touchscreen.tap(x + 80, y + 38)
  await page.waitForTimeout(200)
  await page.touchscreen.tap(x + 115, y + 8)
  expect(await count('heard')).toBe(expected)
})

test('a third quick tap does not hit the new button on iPhones, which report how a finger slides while it taps', async () => {
  const { page, control, count } = await showSingleButton('<button>Continue</button>', '<button>Pay</button>', 0)
  await page.evaluate(() =>
    addEventListener('touchstart', ({ changedTouches: [finger] }) => {
      const { identifier, target, clientX, clientY } = finger!
      const changedTouches = [new Touch({ identifier, target, clientX: clientX + 4, clientY })]
      target.dispatchEvent(new TouchEvent('touchmove', { bubbles: true, changedTouches }))
    }),
  )
  await tap(control, 3, 200)
  expect(await count('heard')).toBe('1')
})

test('after a finger has scrolled while another finger rests on the screen, a press on a new button counts', async () => {
  const { page, control, count } = await showSingleButton('<button>Continue</button>', '<button>Pay</button>', 0)
  const screen = await page.context().newCDPSession(page)
  const fingers = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...heights: number[]) =>
    screen.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: heights.map((y, id) => ({ id, x: 100 + 50 * id, y })),
    })
  await tap(control, 1, 50)
  await fingers('touchStart', 200)
  await fingers('touchStart', 200, 200)
  for (const y of [220, 240, 260]) await fingers('touchMove', y, 200)
  await fingers('touchEnd')
  await tap(control, 1, 200)
  expect(await count('heard')).toBe('2')
})

test('at a very low frame rate, a button that has been visible for a while can be pressed', async () => {
  const { page, address } = await newcomer(server)
  await leaveOutScene(page.context())
  await page.goto(`${address}&surface=player&player_page=wallet`)
  await page.getByLabel('Amount').fill('20')
  await page.evaluate(function dawdle() {
    for (const since = performance.now(); performance.now() < since + 200;);
    requestAnimationFrame(dawdle)
  })
  await tap(button(page, 'Continue'), 2, 2000)
  await page.getByText('−$20').waitFor()
})
