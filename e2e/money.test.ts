/** The wallet and the shop, from the first transfer to the last refund. */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { findCutOff, findViolations } from './accessibility'
import { startServer } from './client'
import { keyboardOn } from './entry-player'
import { leaveOutScene } from './game-player'
import { button, newcomer, shownScreen } from './game-screen'
import { press } from './money-mishaps'

const server = await startServer()
const { controls } = server.city
controls.until('12:00')

const see = (page: Page, words: string | RegExp) => page.getByText(words).locator('visible=true').first().waitFor()
const flaws = async (page: Page) => [...(await findViolations(page)), ...(await findCutOff(page))]

test('on a small phone, a player can send money, a snack and dinner from the wallet', async () => {
  const { page, shot, address, world, role } = await newcomer(server, 'phone', 'en', {
    viewport: { width: 320, height: 640 },
  })
  const me = controls.memory.worlds[world]!.residents[role]!
  const purse = me.money
  const choose = async (field: string, option: RegExp) => {
    const select = page.getByRole('combobox', { name: field })
    await select.scrollIntoViewIfNeeded()
    await page.evaluate(() => new Promise(requestAnimationFrame)) // a late scroll event would close the list
    await select.click()
    await page.getByRole('option', { name: option }).click()
  }
  const pay = async (status: string) => {
    await button(page, 'Continue').click()
    await press(page, /^Pay$/)
    await see(page, status)
  }
  await leaveOutScene(page.context())
  await page.goto(`${address}&surface=player`)
  await button(page, 'Player wallet').click()
  await page.getByLabel('Amount').waitFor()
  await page.keyboard.press('Space') // typed before a tap into the field: doesn't press "Back"

  await page.getByLabel('Amount').fill('999')
  await see(page, 'Insufficient wallet balance')
  await page.getByLabel('Amount').fill('101')
  await see(page, 'Fee $6 · Recipient gets $95')
  expect(await flaws(page)).toEqual([])
  await shot('wallet-transfer')
  // In Safari, a press focuses the page around the button, not the button. This does the same.
  await page.locator('main').focus()
  for (const name of ['Continue', 'Cancel']) await button(page, name).dispatchEvent('click')
  await expect.poll(() => button(page, 'Continue').evaluate((shown) => shown === document.activeElement)).toBe(true)
  await pay('Sent to character')
  expect(await page.locator('[data-screen-id="player.wallet"] :focus').count(), 'the focus stays in the wallet').toBe(1)
  expect(me.money).toBe(purse + 95)

  await button(page, 'Snacks').click()
  await choose('Item', /Ice cream/)
  const { x, y } = (await button(page, 'Continue').boundingBox())!
  for (const _ of ['once', 'again']) {
    await page.touchscreen.tap(x + 10, y + 10)
    await new Promise((resolve) => setTimeout(resolve, 400))
  }
  await see(page, 'Spend $9 for')
  await press(page, /^Pay$/)
  await see(page, '−$9')

  await button(page, 'Treat').click()
  await button(page, 'Shops').click()
  await page.getByRole('button', { name: /The Blue Bowl/ }).click()
  await page.locator('[data-screen-id="player.wallet.shop"] .px-list-group [aria-expanded]').first().click()
  expect(await flaws(page)).toEqual([])
  await shot('wallet-restaurant')
  await button(page, 'Choose item').click()
  await choose('Deliver to', /Home/)
  expect(await flaws(page)).toEqual([])
  await pay('Order placed')
  expect(await flaws(page)).toEqual([])
  await shot('wallet-history')

  controls.step(8000)
  await page.goBack()
  await expect.poll(() => shownScreen(page), { message: 'Back does not lead into the checkout' }).toBe('surface.player')
  await see(page, 'Sent Ice cream ×1')
})

test("on a phone at 200 % zoom, the wallet's amount field is fully visible", async () => {
  const { page, address } = await newcomer(server, 'phone', 'en', { viewport: { width: 206, height: 390 } })
  await leaveOutScene(page.context())
  await page.goto(`${address}&surface=player&player_page=wallet`)
  const amount = page.getByLabel('Amount')
  await amount.scrollIntoViewIfNeeded()
  const share = amount.evaluate(
    (field) =>
      new Promise((tell) => new IntersectionObserver(([seen]) => tell(seen?.intersectionRatio)).observe(field)),
  )
  expect(await share).toBe(1)
})

test('a player can buy and use a month card by keyboard, in a wide window in Chinese', async () => {
  const { page, shot, address, world, role } = await newcomer(server, 'wide', 'zh')
  const { press: reach } = keyboardOn(page)
  const account = controls.memory.accounts[controls.memory.worlds[world]!.residents[role]!.owner!]!
  account.monthCards.unused = 0
  const checkOut = async (way: RegExp, notice: string) => {
    await reach(/^购买/)
    await see(page, '每个角色 1 张')
    await reach(/^支付宝/)
    await page.waitForURL(/\/api\/checkout\//)
    await see(page, '¥30.00')
    await reach(way)
    await see(page, notice)
  }
  await leaveOutScene(page.context())
  await page.goto(`${address}&surface=player&player_page=shop`)
  await see(page, '未开通')

  await checkOut(/^让付款失败/, '这次付款没有完成，没有扣款。')
  await checkOut(/^返回/, '已取消结账。')
  await checkOut(/^付款/, '付款已到账。')
  expect(page.url()).not.toContain('checkout')

  await see(page, '持有 1')
  await reach(/^使用$/)
  await see(page, '用一张月卡？')
  await reach(/^使用$/)
  await see(page, '还剩 30 天')
  expect(await flaws(page)).toEqual([])
  await shot('shop-wide-zh')

  await reach(/^已买满/)
  await see(page, /30 天内已买满 · .*起可再买/)
  expect(await flaws(page)).toEqual([])
  await shot('shop-item-wide-zh')
  await page.goBack()

  await see(page, '账号通用')
  await reach(/明细/)
  await see(page, '+60')
  expect(await flaws(page)).toEqual([])
  await page.goBack()

  controls.refund(account.orders.at(-1)!.id, 1)
  await see(page, '账号通用')
  await reach(/^我的订单/)
  for (const status of ['已退款', '已过期', '付款失败']) await see(page, status)
  expect(await flaws(page)).toEqual([])
})
