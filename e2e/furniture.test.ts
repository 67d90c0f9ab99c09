/** A player rearranges the furniture, in the built client. */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { findViolations } from './accessibility'
import { startServer } from './client'
import { button, newcomer, viewIn } from './game-screen'

const server = await startServer()
const { controls } = server.city

/** As the world has it, by kind. */
const standing = (role: string, kind: string) => {
  const { household } = controls.memory.worlds.willow_quay!.residents[role]!
  return household.furniture.find(({ template_id }) => template_id.endsWith(kind))?.position
}

async function openEditor(size: 'phone' | 'wide') {
  const player = await newcomer(server, size)
  await player.page.goto(`${player.address}&surface=assets&assets_tab=home`)
  await button(player.page, 'Arrange').click()
  await button(player.page, 'Bedroom 2').click()
  await button(player.page, 'Picture').click() // which brings it to the middle
  await button(player.page, 'Move left').waitFor()
  return player
}

async function dragFromMiddle(page: Page, across: number, down: number) {
  const { x, y, width, height } = (await page.getByRole('img', { name: /^Room layout/ }).boundingBox())!
  await page.mouse.move(x + width / 2, y + height / 2)
  await page.mouse.down()
  await page.mouse.move(x + width / 2 + across, y + height / 2 + down, { steps: 3 })
}

test.each(['phone', 'wide'] as const)('a piece is dragged, refused, nudged and saved (%s)', async (size) => {
  const { page, role, shot } = await openEditor(size)
  await dragFromMiddle(page, 0, 120)
  await page
    .getByRole('status')
    .getByText(/Wall area · Use an available wall area/)
    .waitFor()
  await shot(`furniture-refused-${size}`)
  await page.mouse.up()
  expect(await button(page, 'Save').isDisabled()).toBe(true)

  await dragFromMiddle(page, 12, 0)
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
})

test("unsaved changes are asked about, also by the browser's own way back", async () => {
  const { page, role } = await openEditor('phone')
  await button(page, 'Move left').click()
  await button(page, 'Cancel').click()
  await button(page, 'Keep editing').click()
  await page.evaluate(() => history.back())
  await button(page, 'Keep editing').click()
  await expect.poll(() => viewIn(page.url())).toContain('furniture')
  expect(await button(page, 'Save').isEnabled()).toBe(true)

  await page.evaluate(() => history.back())
  await button(page, 'Discard').click()
  await button(page, 'Arrange').waitFor()
  expect([viewIn(page.url()).includes('furniture'), standing(role, 'wall_picture')]).toEqual([false, undefined])
})
