/** The network fails, or the player moves in ways that the screens don't offer, such as through the history. */
import { expect, test } from 'vitest'
import { startServer } from './client'
import { chooseSomebody, keyboardOn, openPlayer, openVisitor } from './entry-player'
import { lobbyShown } from './session-steps'

const server = await startServer()
const { memory, faults } = server.city.controls
const { worlds } = memory

const CREATION = '/world/willow_quay/create-role'
const OFFLINE = /ERR_INTERNET_DISCONNECTED|dynamically imported module|Unable to preload|load failed/
const NO_NETWORK = 'Network connection failed.'

test('a screen whose code fails to load shows an error, and opens on Retry once the network is back', async () => {
  const { page, expected, shot } = await openPlayer(server, '/worlds', { savesData: true })
  const { press, read } = keyboardOn(page)
  expected.push(/ERR_INTERNET_DISCONNECTED/)
  await lobbyShown(page)
  await page.waitForLoadState('networkidle')
  await page.context().setOffline(true)
  await press(/Willow Quay/)
  await read(NO_NETWORK)
  await shot('screen-not-loaded')
  await page.context().setOffline(false)
  await press('Retry')
  await read('STEP 1')
})

test('after Retry has loaded the list of worlds, its first entry has the focus', async () => {
  faults.requests.push({ path: '/world/list', status: 500 })
  const { page, expected } = await openPlayer(server, '/worlds')
  expected.push(/world\/list .*500/)
  await keyboardOn(page).press('Retry')
  await lobbyShown(page)
  await expect
    .poll(() =>
      page
        .locator('.world-card')
        .first()
        .evaluate((card) => card.matches(':focus')),
    )
    .toBe(true)
})

test('a resident is created only once, even if the network fails before the game opens', async () => {
  const { page, expected, shot } = await openPlayer(server, CREATION, { savesData: true })
  const { press, type, read } = keyboardOn(page)
  expected.push(OFFLINE)
  await chooseSomebody(page)
  await type('Name', 'Bo Lark')
  await page.route('**/api/role/create', async (route) => {
    const response = await route.fetch()
    await page.context().setOffline(true)
    await route.fulfill({ response })
  })
  await press('Create character')
  await read('Bo Lark has moved in.')
  await read(NO_NETWORK)
  await shot('created-offline')
  await page.context().setOffline(false)
  await press('Enter')
  await page.waitForURL(/role_id=/)
  expect(Object.values(worlds.willow_quay!.residents).filter(({ name }) => name === 'Bo Lark')).toHaveLength(1)
})

test("a resident that is still being created when the player goes back appears in the city's list", async () => {
  const { page } = await openPlayer(server, '/worlds')
  const { press, type, read } = keyboardOn(page)
  let answer = () => {}
  const slow = new Promise<void>((resolve) => (answer = resolve))
  await page.route('**/api/role/create', (route) => slow.then(() => route.continue()))
  await press(/Willow Quay/)
  await chooseSomebody(page)
  await type('Name', 'Ada Wren')
  await press('Create character')
  const isLedForth = () =>
    new Promise((resolve) => {
      let moves = 0
      addEventListener('popstate', () => ++moves === 2 && resolve(history.state.step))
      history.back() // the page returns to the last step, because the request has been sent
    })
  expect(await page.evaluate(isLedForth)).toBe(3)
  await page.evaluate(() => history.go(-3))
  await lobbyShown(page)
  await page.waitForLoadState('networkidle')
  const relisted = page.waitForResponse(/world\/list/)
  answer()
  await relisted
  await press(/Willow Quay/)
  await read('Ada Wren')
})

test("the browser's Back and Forward move a guest through the steps of creating a resident", async () => {
  const { page } = await openVisitor(server, '/?play=guest')
  const { press, read } = keyboardOn(page)
  await press('Allow and continue')
  await chooseSomebody(page)
  await page.waitForFunction(() => history.state.step === 3)
  for (const [by, title] of [
    [-1, 'STEP 2'],
    [-1, 'STEP 1'],
    [2, 'STEP 3'],
  ] as const) {
    await page.evaluate((entries) => history.go(entries), by)
    await read(title)
  }
})

test("jumping in the history from one city's resident list to another's shows the right city", async () => {
  const { page } = await openPlayer(server, '/worlds/liu_an/roles', { operator: true })
  const title = (name: string) => page.getByRole('heading', { name, level: 1 }).waitFor()
  await keyboardOn(page).press('Back to worlds')
  await keyboardOn(page).press(/Willow Quay/)
  await title('Willow Quay')
  await page.evaluate(() => history.go(-2))
  await title(worlds.liu_an!.name)
})

test('repeated taps at the same spot do not delete a guest account', async () => {
  const viewport = { width: 430, height: 932 } // at this size, the last button appears where the one before it was
  const { page } = await openVisitor(server, '/?play=guest', { options: { viewport } })
  const { press, read } = keyboardOn(page)
  await press('Allow and continue')
  await read('STEP 1')
  await page.goto(`${server.origin}/account`)
  const button = page.getByRole('button', { name: 'Delete guest data' })
  await button.scrollIntoViewIfNeeded()
  const { x, y, width, height } = (await button.boundingBox())!
  for (let presses = 0; presses < 4; presses++) {
    await page.touchscreen.tap(x + width / 2, y + height / 2)
    await page.waitForTimeout(900) // so slowly that each press counts
  }
  await read('Delete this guest and its character for good?')
})

test("a form's buttons stay above the on-screen keyboard", async () => {
  const { page } = await openPlayer(server, CREATION)
  const next = page.getByRole('button', { name: 'Next', exact: true })
  await next.waitFor()
  await page.evaluate(() => document.documentElement.style.setProperty('--px-keyboard-inset', '300px'))
  expect(await next.evaluate((button) => innerHeight - button.getBoundingClientRect().bottom)).toBeGreaterThan(300)
})
