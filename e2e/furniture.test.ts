/** A player rearranges the furniture, in the built client. */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { findViolations } from './accessibility'
import { openPage, startServer } from './client'
import { leaveOutScene } from './game-player'
import { button, newcomer, viewIn } from './game-screen'

const server = await startServer()
const { controls } = server.city

const standing = (role: string, kind: string) => {
  const { household } = controls.memory.worlds.willow_quay!.residents[role]!
  return household.furniture.find(({ template_id }) => template_id.endsWith(kind))?.position
}

async function openEditor(size: 'phone' | 'wide', lost?: RegExp) {
  const player = await newcomer(server, size, 'en', size === 'wide' ? { viewport: { width: 1366, height: 650 } } : {})
  const owner = controls.memory.worlds.willow_quay!.residents[player.role]!.owner!
  // On a wide screen, the player is a guest: the editor must also cover `GuestBar`.
  if (size === 'wide') controls.memory.accounts[owner]!.email = null
  if (lost) {
    player.expected.push(lost)
    await player.page.route(lost, (route) => route.fulfill({ status: 404 }))
  }
  await leaveOutScene(player.page.context())
  await choosePicture(player.page, player.address)
  return player
}

async function choosePicture(page: Page, game: string) {
  await page.goto(`${game}&surface=assets`)
  await button(page, 'My Home').click()
  await button(page, 'Arrange').click()
  await button(page, 'Bedroom 2').click()
  await button(page, 'Picture').click()
  await button(page, 'Move left').waitFor()
}

/** Returns a point in the chosen piece, which lies to the left of the arrows. */
async function chosenPiece(page: Page) {
  const { x, y, height } = (await button(page, 'Move left').boundingBox())!
  return { x: x - 20, y: y + height / 2 }
}

async function dragPiece(page: Page, across: number, down: number) {
  const { x, y } = await chosenPiece(page)
  await page.mouse.move(x, y)
  await page.mouse.down()
  await page.mouse.move(x + across, y + down, { steps: 3 })
}

test.each(['phone', 'wide'] as const)(
  'furniture can be dragged, moved by arrows and saved; invalid positions are refused (%s)',
  async (size) => {
    const { page, role, shot } = await openEditor(size)
    const refusal = page.getByRole('status').getByText(/Wall area · Use an available wall area/)
    await button(page, 'Move up').hover()
    await page.mouse.down() // while an arrow is held, the piece keeps moving, here until the wall ends
    await refusal.waitFor()
    await page.mouse.up()
    await button(page, 'Undo').click()
    await expect.poll(() => button(page, 'Save').isDisabled()).toBe(true)

    await dragPiece(page, 0, 120)
    await refusal.waitFor()
    await shot(`furniture-refused-${size}`)
    await page.mouse.up()
    expect(await button(page, 'Save').isDisabled()).toBe(true)

    await dragPiece(page, 12, 0)
    await page.mouse.up()
    await button(page, 'Move up').click()
    expect(await findViolations(page)).toEqual([])
    await button(page, 'Save').click()
    await page.getByText('Layout saved').waitFor()
    const saved = standing(role, 'wall_picture')!
    await expect.poll(() => viewIn(page.url())).not.toContain('furniture')

    await button(page, 'Arrange').click()
    await button(page, 'Bedroom 2').click()
    await button(page, 'Picture').click()
    await button(page, 'Move left').press('Enter')
    await button(page, 'Save').click()
    await expect.poll(() => standing(role, 'wall_picture')).toEqual({ ...saved, x: saved.x - 1 })
  },
)

test('the arrows beside a piece follow it only after the pointer has left them', async () => {
  const { page } = await openEditor('wide')
  const { x, y, width, height } = (await button(page, 'Move left').boundingBox())!
  await page.mouse.move(x + width / 2, y + height / 2)
  await page.mouse.down()
  await page.waitForTimeout(1300)
  await page.mouse.up()
  await page.waitForTimeout(800)
  expect(await button(page, 'Move left').boundingBox()).toMatchObject({ x, y })
  await page.mouse.move(x, y - 200)
  await expect.poll(async () => (await button(page, 'Move left').boundingBox())!.x).toBeLessThan(x - 20)
})

test("leaving the furniture editor with unsaved changes asks first, also with the browser's Back", async () => {
  const { page, role } = await openEditor('phone', /wall_picture\.png/) // the piece can be moved without its picture
  await button(page, 'Move left').click()
  await button(page, 'Cancel').click()
  await button(page, 'Keep editing').click()
  await page.evaluate(() => history.back())
  await button(page, 'Keep editing').click()
  await expect.poll(() => viewIn(page.url())).toContain('furniture')
  expect(await button(page, 'Save').isEnabled()).toBe(true)
  const asked = page.waitForEvent('dialog')
  await page.close({ runBeforeUnload: true })
  await (await asked).dismiss()

  await page.setViewportSize({ width: 812, height: 375 }) // on a phone in landscape, the question opens out of view
  await page.evaluate(() => history.back())
  await expect.poll(async () => (await button(page, 'Discard').boundingBox())?.y).toBeLessThan(375)
  await button(page, 'Keep editing').click()
  await expect.poll(async () => (await button(page, 'Save').boundingBox())?.y).toBeGreaterThan(0)
  await button(page, 'Cancel').click()
  await button(page, 'Discard').click()
  await button(page, 'Arrange').waitFor()
  expect([viewIn(page.url()).includes('furniture'), standing(role, 'wall_picture')]).toEqual([false, undefined])
})

test('a double click on Cancel closes the furniture editor without clicking anything beneath it', async () => {
  const { page } = await openEditor('phone')
  const { x, y, width, height } = (await button(page, 'Cancel').boundingBox())!
  const press = () => page.mouse.click(x + width / 2, y + height / 2)
  await press()
  await page.waitForTimeout(150)
  await press()
  // if the second press had opened the map, it would hide this button
  await button(page, 'Arrange').click()
})

test('one finger drags a piece of furniture, even if a thumb rests beside the room; two fingers zoom', async () => {
  const { page } = await openEditor('phone')
  const canvas = page.getByRole('img', { name: /^Room layout/ })
  const { x, y } = await chosenPiece(page)
  const screen = await page.context().newCDPSession(page)
  let resting: { id: number; x: number; y: number }[] = []
  const fingers = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...across: number[]) =>
    screen.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: across.length ? [...resting, ...across.map((by, at) => ({ id: at + 1, x: x + by, y }))] : [],
    })

  // First with a thumb on the title. It has the lowest id, because the browser begins touches in the order of their ids.
  for (resting of [[{ id: 0, x: 190, y: 20 }], []]) {
    await fingers('touchStart', 0)
    await fingers('touchMove', 20)
    await fingers('touchEnd')
    await button(page, 'Undo').click()
    await expect.poll(() => button(page, 'Save').isDisabled()).toBe(true)
  }

  const onArrow = 35
  await fingers('touchStart', onArrow)
  await fingers('touchStart', onArrow, 0)
  await fingers('touchMove', onArrow + 20, -20)
  await page.waitForTimeout(500)
  await fingers('touchEnd')
  expect(await button(page, 'Save').isDisabled(), 'a pinch that begins on an arrow moves nothing').toBe(true)

  const scale = () => canvas.evaluate((drawn: HTMLCanvasElement) => drawn.getContext('2d')!.getTransform().a)
  const before = await scale()
  await fingers('touchStart', 0)
  await fingers('touchMove', 20)
  await fingers('touchStart', 20, -40)
  await fingers('touchMove', 40, -60)
  await fingers('touchMove', 60, -80)
  await fingers('touchEnd')
  await expect.poll(scale).toBeGreaterThan(before * 1.2)
  expect(await button(page, 'Save').isDisabled()).toBe(true)
})

test('a furniture layout saved in another tab is not overwritten, and can be loaded and edited', async () => {
  const { page, role, address } = await openEditor('phone')
  await button(page, 'Move up').click()
  const other = await openPage(await page.context().newPage(), `${address}&surface=log`)
  await choosePicture(other.page, address)
  await button(other.page, 'Move left').click()
  await button(other.page, 'Save').click()
  await other.page.getByText('Layout saved').waitFor()
  const saved = standing(role, 'wall_picture')!

  await button(page, 'Reload').waitFor()
  expect(await button(page, 'Save').isDisabled()).toBe(true)
  await button(page, 'Reload').click()
  await button(page, 'Bedroom 2').click()
  await button(page, 'Picture').click()
  await button(page, 'Move left').click()
  await button(page, 'Save').click()
  await expect.poll(() => standing(role, 'wall_picture')).toEqual({ ...saved, x: saved.x - 1 })
})

test('unsaved furniture changes do not block the redirect to the sign-in page', async () => {
  const { page, expected } = await openEditor('phone')
  await button(page, 'Move left').click()
  expected.push(/401/)
  await page.route('**/auth/refresh', (route) => route.fulfill({ status: 401, json: { detail: 'Signed out' } }))
  controls.expireTokens()
  await button(page, 'Save').click()
  await page.waitForURL(/reason=expired/)
})
