/** Writing to a resident and reading its phone, in a real browser. */
import { buffer } from 'node:stream/consumers'
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { type FakeShell, openFakeShell } from '@/app/testing/fake-shell'
import { findCutOff, findViolations } from './accessibility'
import { startServer } from './client'
import { chooseSomebody, keyboardOn, openVisitor } from './entry-player'
import { leaveOutScene } from './game-player'
import { button, newcomer, shownScreen } from './game-screen'
import { compose, pressKeyboardsSend, typeInto, typeOn } from './typing'

declare const fakeShell: FakeShell

const server = await startServer()
const { controls } = server.city

const KEYBOARD = 330 // px of the page that it covers

const words = (page: Page, text: string | RegExp) => page.getByText(text).locator('visible=true').first()
const isFocused = (control: Locator) => control.evaluate((element) => element === document.activeElement)
const edges = (element: Locator) => element.evaluate((shown) => shown.getBoundingClientRect().toJSON())
const toEnd = (page: Page) =>
  page.locator('.px-message-list:visible').evaluate((list) => list.scrollHeight - list.scrollTop - list.clientHeight)

/** Lets the city's time pass, a second at a time, until `shown` is visible. */
async function livesUntil(shown: Locator): Promise<void> {
  await expect.poll(async () => (await shown.isVisible()) || controls.step(1000), { interval: 100 }).toBe(true)
}

const cover = (page: Page, pixels: number) =>
  page.evaluate((covered) => {
    Object.defineProperty(visualViewport, 'height', { value: innerHeight - covered, configurable: true })
    visualViewport?.dispatchEvent(new Event('resize'))
  }, pixels)

async function expectUsable(page: Page): Promise<void> {
  expect([...(await findViolations(page)), ...(await findCutOff(page))]).toEqual([])
}

test('a guest can text, hug, suggest an outfit, leave a note and call by keyboard alone', async () => {
  const { page, shot, expected } = await openVisitor(server, '/', { size: 'wide' })
  await leaveOutScene(page.context())
  const { press, type } = keyboardOn(page)
  await press('Play as a guest')
  await press('Allow and continue')
  await chooseSomebody(page)
  await press('Create character')
  await press('Interact')
  const resident = controls.memory.worlds.willow_quay!.residents[new URL(page.url()).searchParams.get('role_id')!]!
  await livesUntil(words(page, "I've arrived!"))

  await type('Text…', 'Where are you?')
  await page.keyboard.press('Control+Enter')
  await words(page, 'Unread').waitFor()
  await livesUntil(page.locator('.px-message-bubble:not(.is-self):last-child'))

  await press('A little affection')
  await press('Hug')
  await expectUsable(page)
  expected.push(/gesture has a status of 500/)
  controls.faults.requests.push({ path: '/game/player/gesture', status: 500 })
  const send = page.locator('[data-block=actions] button:visible')
  await send.press('Enter')
  await page.locator('.px-callout').waitFor()
  await expect.poll(() => isFocused(send)).toBe(true)
  await page.keyboard.press('Enter')
  await livesUntil(words(page, 'They reacted'))
  expect(await isFocused(button(page, 'A little affection'))).toBe(true)

  const wore = resident.wearing.id
  await press('Suggest an outfit')
  const outfits = page.getByRole('combobox')
  async function enter(): Promise<string | null> {
    await outfits.press('Enter') // the first press opens the list, the second chooses; a change of clothes closes it
    return outfits.textContent()
  }
  await expect.poll(enter).not.toContain('Choose an outfit')
  await expectUsable(page)
  await press('Suggest outfit')
  await livesUntil(words(page, 'They agreed and changed into it'))
  expect(resident.wearing.id).not.toBe(wore)

  await press('Sticky note')
  await type('Write one line…', ' Drink   water ')
  await expectUsable(page)
  await page.keyboard.press('Enter')
  await livesUntil(words(page, 'Up now, good through day'))
  expect(resident.reach.notes[0]?.content).toBe('Drink water')

  await press('Call')
  await page.locator('[data-screen-id="player.call"]').waitFor()
  await press('Call')
  await page.locator('.px-confirm .is-primary').press('Enter')
  await livesUntil(words(page, 'your turn to talk'))
  await expect.poll(() => isFocused(page.getByLabel('Say something…'))).toBe(true)
  await page.keyboard.type('I miss you')
  await page.keyboard.press('Enter')
  await words(page, /^Waiting for/).waitFor()
  await livesUntil(page.locator('.px-message-bubble:visible').nth(2))
  await expectUsable(page)
  await page.setViewportSize({ width: 1440, height: 450 }) // some on-screen keyboards leave no more height
  await expect.poll(async () => (await edges(page.locator('.px-message-list:visible'))).height).toBeGreaterThan(80)
  await page.setViewportSize({ width: 1440, height: 900 })
  expected.push(/hang-up has a status of 500/)
  controls.faults.requests.push({ path: '/game/player/call/hang-up', status: 500 })
  await type('Say something…', 'Bye')
  await Promise.all([page.waitForResponse(/hang-up/), press('Hang up')])
  await expect.poll(() => isFocused(button(page, 'Hang up')), { message: 'Enter must not send "Bye"' }).toBe(true)
  await page.keyboard.press('Enter')
  await words(page, 'You hung up').waitFor()
  await expect.poll(() => isFocused(page.locator('.px-message-list:visible'))).toBe(true)
  await press('Back')
  await expect.poll(() => shownScreen(page)).toBe('surface.player')
  await expect.poll(() => isFocused(button(page, 'Call'))).toBe(true)
  await expect.poll(() => toEnd(page)).toBeLessThan(2)
  await expectUsable(page)
  await shot('chat-wide')
})

test('the on-screen keyboard covers no chat field, and new messages keep the scroll position', async () => {
  const { page, address, role, shot, expected } = await newcomer(server, 'phone', 'zh')
  await leaveOutScene(page.context())
  for (let number = 1; number <= 30; number++) controls.textTo(role, `第${number}条`)
  await page.goto(`${address}&surface=player`)
  const field = page.getByLabel('发条短信…')
  await field.tap()
  await cover(page, KEYBOARD)
  await expect.poll(async () => (await edges(field)).bottom).toBeLessThan(812 - KEYBOARD)
  await expect.poll(() => toEnd(page)).toBeLessThan(2)
  const urgent = page.getByRole('checkbox')
  await urgent.tap()
  expect([await urgent.isChecked(), await isFocused(field)], 'the keyboard stays open').toEqual([true, true])
  await field.fill('快来')
  await button(page, '发送').tap()
  await page.locator('.px-confirm').waitFor()
  await page.keyboard.press('Space')
  expect(await page.locator('.px-confirm').isVisible(), 'a space typed next does not press "Cancel"').toBe(true)
  await field.fill('')
  await urgent.setChecked(false)

  await compose(page, 'ni')
  await livesUntil(words(page, '都看过了')) // redraws the chat in the middle of a word
  await compose(page, 'nihao')
  await page.keyboard.insertText('你好')
  expect(await field.inputValue()).toBe('你好')
  // once the field has grown, one more letter must not scroll the messages away from their end
  for (const letters of [100, 101]) await field.fill('好'.repeat(letters))
  await expect.poll(() => toEnd(page)).toBeLessThan(2)
  await field.fill('你好')
  await shot('chat-keyboard')
  expected.push(/(message|sticky-note) has a status of 500/)
  controls.faults.requests.push({ path: '/game/player/message', status: 500 })
  await button(page, '发送').tap()
  expect((await edges(page.locator('.toast').last())).bottom).toBeLessThan((await edges(field)).top)
  const readBack = () => page.locator('.px-message-list:visible').evaluate((list) => (list.scrollTop = 0))
  await readBack()
  controls.faults.requests.push({ path: '/game/player/message', delayMs: 1500 })
  await button(page, '发送').tap()
  await expect.poll(() => toEnd(page)).toBeLessThan(2)
  await readBack()
  await words(page, /^\s*你好\s*$/).waitFor()
  expect(await toEnd(page)).toBeGreaterThan(100)
  expect([await field.inputValue(), await isFocused(field)]).toEqual(['', true])

  const earlier = page.locator('.px-load-more')
  await earlier.scrollIntoViewIfNeeded()
  const read = words(page, '第14条')
  const { top } = await edges(read)
  await earlier.tap()
  await words(page, '第1条').waitFor()
  await livesUntil(page.locator('.px-message-bubble:not(.is-self):last-child'))
  expect((await edges(read)).top).toBeCloseTo(top, -0.5)

  await page.setViewportSize({ width: 375, height: 667 })
  await cover(page, 0)
  await button(page, '便利贴').tap()
  const note = page.locator('[data-block=fields] textarea')
  await note.tap()
  await cover(page, KEYBOARD)
  const post = button(page, '贴上')
  await expect.poll(async () => (await edges(post)).bottom).toBeLessThan(667 - KEYBOARD)
  await expect.poll(async () => (await edges(post)).top - (await edges(note)).top).toBeGreaterThan(40)
  await note.fill('多喝水')
  controls.faults.requests.push({ path: '/game/player/sticky-note', status: 500 })
  await Promise.all([page.waitForResponse(/sticky-note/), post.tap()])
  await expect.poll(() => isFocused(note), { message: 'a space typed next must not post it again' }).toBe(true)
})

test('with a phone keyboard, sending removes only the sent text from the field, not text typed since', async () => {
  const { page, address, role, expected } = await newcomer(server)
  await leaveOutScene(page.context())
  const texts = () => {
    const { thread } = controls.memory.worlds.willow_quay!.residents[role]!
    return thread.flatMap(({ fromPlayer, content }) => (fromPlayer ? content : []))
  }
  await page.goto(`${address}&surface=player`)
  const field = page.getByLabel('Text…')
  await field.tap()
  await typeOn(page, 'See you tomorrow')
  await button(page, 'Send').tap()
  await expect.poll(() => field.inputValue()).toBe('')
  await typeOn(page, 'Sleep well')
  controls.faults.requests.push({ path: '/game/player/message', delayMs: 1500 })
  await button(page, 'Send').tap()
  await typeOn(page, 'well and') // replaces "well", which the keyboard is still composing
  await expect.poll(texts).toEqual(['See you tomorrow', 'Sleep well'])
  await page.waitForTimeout(500)
  // the sent words stay in the field while another word is being composed behind them
  expect(await field.inputValue()).toBe('Sleep well and')
  await page.reload()
  await expect.poll(() => field.inputValue()).toBe('and')
  controls.faults.requests.push({ path: '/game/player/message', delayMs: 1500 })
  await button(page, 'Send').tap()
  // the next text follows without a space, while "and" is still being sent
  for (const letters of ['B', 'By', 'Bye']) await compose(page, letters)
  await expect.poll(texts).toEqual(['See you tomorrow', 'Sleep well', 'and'])
  await button(page, 'Send').tap()
  await expect.poll(texts).toEqual(['See you tomorrow', 'Sleep well', 'and', 'Bye'])
  await expect.poll(() => field.inputValue()).toBe('')

  await page.setViewportSize({ width: 812, height: 375 }) // a phone held sideways: the page scrolls down to the field
  expected.push(/message has a status of 500/)
  controls.faults.requests.push({ path: '/game/player/message', status: 500 })
  await typeInto(field, 'Hello?')
  await button(page, 'Send').tap()
  expect((await edges(page.locator('.toast').last())).top).toBeGreaterThan(0)
  await page.setViewportSize({ width: 375, height: 812 })
  await field.fill('')

  await page.goto(address)
  for (const control of ['Live', 'View controls', 'Full']) await button(page, control).tap()
  const live = page.getByPlaceholder('Text Finn')
  await typeInto(live, 'Look up')
  await pressKeyboardsSend(page)
  await expect.poll(texts).toEqual(['See you tomorrow', 'Sleep well', 'and', 'Bye', 'Look up'])
  await expect.poll(() => live.inputValue()).toBe('')
})

test('new texts appear in the open thread, and a postcard can be saved and shared', async () => {
  const { page, address, role } = await newcomer(server, 'phone', 'en', { viewport: { width: 320, height: 640 } })
  await leaveOutScene(page.context())
  controls.textTo(role, 'First')
  await page.goto(`${address}&surface=phone&phone=comms`)
  await button(page, /^You/).click()
  await words(page, 'First').waitFor()
  controls.textTo(role, 'Second')
  await page.locator('.is-unread', { hasText: 'Second' }).waitFor()
  await livesUntil(page.locator('.px-message-bubble.is-self').first())
  await expect.poll(() => page.locator('.is-unread').count()).toBe(0)

  await page.goBack()
  await expect.poll(() => isFocused(button(page, /^You/))).toBe(true)
  await button(page, /I may need the ladder/).click()
  await expectUsable(page)
  const [download] = await Promise.all([page.waitForEvent('download'), button(page, 'Share').click()])
  const png = await buffer(await download.createReadStream())
  expect(download.suggestedFilename()).toMatch(/^postcard-.+-\d+\.png$/)
  await expect.poll(() => isFocused(button(page, 'Share'))).toBe(true)
  expect([png.readUInt32BE(16), png.readUInt32BE(20)]).toEqual([424, 612])

  await page.goBack()
  await button(page, 'Willow Court').click()
  const earlier = page.locator('.px-load-more')
  await earlier.scrollIntoViewIfNeeded()
  const bubbles = page.locator('.px-message-bubble__text')
  const read = words(page, (await bubbles.first().innerText()).trim())
  const list = page.locator('.px-message-list')
  const place = async () => (await edges(read)).top - (await edges(list)).top // a banner may push the list down
  const before = await place()
  const total = () => controls.snapshotFor(role).viewer.phone.compound_group_chat?.message_count
  await earlier.click()
  await expect.poll(() => bubbles.count()).toBe(total())
  const held = total()
  while (total() === held) controls.step(5000)
  await expect.poll(() => bubbles.count()).toBe(total())
  expect(await place()).toBeCloseTo(before, -0.5)
  await expectUsable(page)

  const greeter = controls.memory.worlds.willow_quay!.residents[role]!.texts[0]!.from
  await page.goto(`${address}&surface=phone&phone=comms&thread=${greeter}`)
  await button(page, 'Share').waitFor()
  // A fake native shell can still be added here, because the page loads the shell's plugins at its first export.
  await page.evaluate(openFakeShell, {
    platform: 'ios' as const,
    answers: { 'Filesystem.writeFile': { uri: 'file:///card' } },
  })
  await button(page, 'Share').click()
  await expect
    .poll(() => page.evaluate(() => fakeShell.calls))
    .toMatchObject([
      {
        name: 'Filesystem.writeFile',
        options: { path: `share/${download.suggestedFilename()}`, data: png.toString('base64') },
      },
      { name: 'Share.share', options: { files: ['file:///card'], text: expect.stringContaining('Our courtyard') } },
    ])
})

test('what is typed after a mouse click on "Send" or "Call" is neither lost nor joined to the sent text', async () => {
  const { page, address } = await newcomer(server, 'wide')
  await leaveOutScene(page.context())
  await page.goto(`${address}&surface=player`)
  await livesUntil(words(page, "I've arrived!"))
  const field = page.getByLabel('Text…')
  controls.faults.requests.push({ path: '/game/player/message', delayMs: 1000 })
  await field.click()
  for (const word of ['Eggs', 'ham']) {
    await page.keyboard.type(word)
    await page.locator('.writing .send button').click({ force: true }) // "ham" must wait
  }
  await page.keyboard.type('jam')
  await expect.poll(() => field.inputValue()).toBe('ham jam')

  await field.fill('Come home')
  await page.getByRole('checkbox').check()
  await page.keyboard.press('Control+Enter')
  controls.faults.requests.push({ path: '/game/player/urgent-message', delayMs: 1000 })
  const size = page.viewportSize()!
  await page.setViewportSize({ width: 640, height: 360 }) // a laptop at 200 % zoom
  await page.locator('.px-confirm').evaluate((question) => question.scrollIntoView(false)) // the field is out of view
  await page.locator('.px-confirm .is-primary').click()
  await page.keyboard.type('Bring bread')
  await words(page, 'Urgent text sent').waitFor()
  expect(await field.inputValue()).toBe('Bring bread')
  await page.setViewportSize(size)

  await field.fill('Bring bread\nand jam')
  await button(page, 'Call').click()
  await page.getByPlaceholder('Text Finn').click()
  await page.locator('[data-screen-id="player.call"] [data-block=composer] button').click()
  await page.locator('.px-confirm .is-primary').click()
  await livesUntil(words(page, 'your turn to talk'))
  await expect.poll(() => isFocused(page.getByLabel('Say something…'))).toBe(true)

  await button(page, 'Hang up').click()
  await livesUntil(words(page, 'You hung up'))
  await button(page, 'Back').click()
  const hidden = await field.evaluate((text) => text.scrollHeight - text.clientHeight)
  expect([await field.inputValue(), hidden], 'both lines are visible after the call').toEqual([
    'Bring bread\nand jam',
    0,
  ])
})
