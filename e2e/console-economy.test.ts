/** The console's economy pages in a real browser, used by keyboard: with real figures, in light and dark colours. */
import { buffer } from 'node:stream/consumers'
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { findViolations } from './accessibility'
import { openClient, startServer } from './client'
import { keyboardOn, openPlayer } from './entry-player'
import { moveIn } from './game-player'

/**
 * Both tests share this server and its world, so the clock and the resident changed in the first
 * test are still changed when the second one starts.
 */
const server = await startServer()
const { controls } = server.city
const world = controls.memory.worlds.liu_an!
controls.memory.worlds.willow_quay!.paused = true // saves time: one simulated world is enough

async function openConsolePage(path: string, colorScheme: 'light' | 'dark', width: number) {
  const options = { colorScheme, viewport: { width, height: 900 } }
  const client = await openPlayer(server, `/admin/${path}?world=${world.id}`, { size: 'wide', operator: true, options })
  const { page } = client
  return {
    ...client,
    ...keyboardOn(page),
    /** Waits until the page has loaded. Then it must be accessible, and nothing may be too wide. */
    async check(name: string, shown: string) {
      // The wait for this text must come first. Just after a key press the old page may still
      // stand there without a loading marker, and the next wait alone would then accept it.
      await page.getByText(shown).first().waitFor()
      // Colours caught in the middle of a fade would distort the contrast check, so running
      // animations must end first. An endless animation would make this wait time out.
      await page.waitForFunction(
        () => !document.querySelector('.is-loading, .is-stale') && !document.getAnimations().length,
      )
      expect(await findViolations(page), name).toEqual([])
      const frames = await page
        .locator('main, .drawer-body')
        .evaluateAll((all) => all.map((one) => one.scrollWidth - one.clientWidth))
      // A frame whose content fits gives 0, and one with content 12 pixels too wide gives 12. If
      // neither frame exists, Math.max returns -Infinity, so the check fails then too.
      expect(Math.max(...frames), name).toBe(0)
      // A figure taller than 40 pixels counts as wrapped. The list keeps the texts, so a failure
      // shows which figures they were.
      const broken = await page
        .locator('.admin-stat b')
        .evaluateAll((all) => all.filter((one) => one.clientHeight > 40).map((one) => one.textContent))
      expect(broken, `${name}: figures on two lines`).toEqual([])
      await client.shot(`console-${name}`)
    },
  }
}

const row = (page: Page, table: string, text = '') =>
  page.getByRole('table', { name: table }).locator('tbody tr', { hasText: text }).first()
/**
 * The label is matched as a part of the tile's text. If it fits two tiles, innerText throws
 * instead of reading the wrong one.
 */
const tile = (page: Page, label: string) => page.locator('.admin-stat', { hasText: label }).locator('b').innerText()
const hasFocus = (control: Locator) => control.evaluate((element) => element === document.activeElement)

/**
 * Returns how many pixels the control has moved up or down on the screen between the click and the
 * appearance of `outcome`. Boxes are measured from the viewport, so a changed scroll position
 * counts as well as a changed layout.
 */
async function movedBy(control: Locator, outcome: Locator) {
  // A click scrolls its target into view by itself. Without this step, that scrolling would be
  // counted as movement.
  await control.scrollIntoViewIfNeeded()
  const before = await control.boundingBox()
  await control.click()
  await outcome.waitFor()
  return Math.abs((await control.boundingBox())!.y - before!.y)
}

const yuan = (amount: number) => `${amount.toLocaleString('zh-CN')}元`

test('the city, money and items pages of the console work by keyboard and show the real cash total', async () => {
  const player = await openClient('about:blank')
  const { role, name } = await moveIn(player.page.context(), server.origin, controls, 'zh')
  for (const hour of ['07:40', '19:30']) controls.until(hour)

  const { page, press, check } = await openConsolePage('city', 'light', 1440)
  await check('city', '城市地理')
  expect(await tile(page, '较前一日')).toBe(String(Object.keys(world.residents).length))
  await press('前一日')
  // Both conditions must hold for the same row, so this waits until the choice has really moved to
  // day 2.
  await row(page, '逐日', '第 2 日').and(page.locator('.is-chosen')).waitFor()

  // A day with an anomaly shows one more card. Even so, its row must stay under the pointer.
  controls.befall(role, 'homeless')
  // Taken before the window shrinks: content 1300 pixels high gives a window of 1200, which is a
  // little too low for it, so that `main` can scroll.
  const height = await page.locator('main').evaluate((main) => main.scrollHeight)
  await page.setViewportSize({ width: 1440, height: height - 100 }) // the tiles above that card stay in view
  await page.locator('main').evaluate((main) => main.scrollTo(0, main.scrollHeight))
  // The card appears while the page is scrolled to its end. The limit of 2 pixels leaves room for
  // rounding, but not for a shift by the height of a card.
  expect(await movedBy(row(page, '逐日', '第 3 日'), page.getByText('无房可住'))).toBeLessThan(2)
  await page.setViewportSize({ width: 1440, height: 900 })

  await press('资金', 'link')
  await check('money', '最近流水')
  const purses = Object.keys(world.residents).map((id) => world.residents[id]!.money)
  // The total is added up from the server's memory. With purses of 300 and 1200, the page must
  // show 1,500元 here and 1,200元 as the first entry of the list below.
  expect(await page.getByText('现金总额').locator('+ dd').innerText()).toBe(yuan(purses.reduce((a, b) => a + b)))
  expect(await page.locator('ol li .num').first().innerText()).toBe(yuan(Math.max(...purses)))

  await press('物品与市场', 'link')
  await check('items', '最近流水')
  await page.getByRole('searchbox', { name: '搜品种' }).fill('鸡蛋')
  const egg = row(page, '行情监控', '鸡蛋')
  await egg.press('Enter')
  await check('goods', '每日明细')
  await page.keyboard.press('Escape')
  // Closing the drawer must give the focus back to the row that opened it. This is polled because
  // the focus may move a moment after the key press.
  await expect.poll(() => hasFocus(egg)).toBe(true)
  await row(page, '最近流水').press('Enter')
  await check('lineage', '本批')
  await page.keyboard.press('Escape')

  await press('餐饮', 'link')
  await row(page, '餐厅账本', name).getByRole('link').press('Enter')
  await page.waitForURL(`**/admin/roles/${role}`)
})

test('the business, food and jobs pages of the console work by keyboard; the CSV matches the total', async () => {
  controls.until('07:40')
  const { page, press, check } = await openConsolePage('business', 'dark', 1024)
  await check('business', '全部经营类别')
  const total = await tile(page, '八类经营现金收款')
  // The wait for the download starts before the button is pressed, as a quick download could
  // otherwise begin unnoticed.
  const [download] = await Promise.all([page.waitForEvent('download'), press('导出 CSV')])
  expect(download.suggestedFilename()).toBe('经营观测-liu_an-7游戏日.csv')
  const lines = String(await buffer(await download.createReadStream())).split('\r\n')
  // Takes the last quoted field of the rows for the current period, so a row ending in "1200"
  // gives 1200. A row that ends in anything but quoted digits makes `exec` return null, and the
  // test fails.
  const exported = lines.filter((line) => line.includes('"本期"')).map((line) => Number(/"(\d*)"$/.exec(line)![1]))
  expect(lines).toHaveLength(19)
  expect(`¥${exported.reduce((a, b) => a + b).toLocaleString('zh-CN')}`).toBe(total)

  await press('统计口径')
  await check('method', '时间与覆盖')
  await page.keyboard.press('Escape')
  await row(page, '全部经营类别', '健身').getByRole('button').press('Enter')
  // Without `exact`, other buttons whose names contain this word would match too.
  await expect.poll(() => hasFocus(page.getByRole('button', { name: '健身', exact: true }))).toBe(true)
  await press('详情 →')
  await check('shop', '逐日账目')
  await press('会员与履约')
  await check('gym', '会员与课包')
  await page.keyboard.press('Escape')

  await press('餐饮', 'link')
  await check('food', '餐厅账本')
  await row(page, '餐厅账本', '角色店').press('Enter')
  await check('restaurant', '员工账本')
  const dish = row(page, '菜单明细', '缺料')
  await dish.press('Enter')
  await check('dish', '原料拆解')
  await press('返回上一层')
  // Going back one level inside the drawer must return to the dish that was opened, not to the
  // start of the list.
  await expect.poll(() => hasFocus(dish)).toBe(true)
  await row(page, '员工账本').press('Enter')
  await check('employee', '最近出勤')
  await page.keyboard.press('Escape')
  await page.locator('main').evaluate((main) => main.scrollTo(0, main.scrollHeight))
  const losing = page.getByRole('radio', { name: '亏损' })
  // The filter can shorten the page while it is scrolled to its end, which would make the browser
  // scroll. The radio button must stay where it was clicked.
  expect(await movedBy(losing, losing.and(page.locator('[aria-checked=true]')))).toBeLessThan(2)

  await press('职业报表', 'link')
  await check('jobs', '角色 / 任职')
  await press('医生')
  await page.getByText('这个时间范围尚无人员记录').waitFor()
  expect(await hasFocus(page.getByRole('region', { name: '职业详情' }))).toBe(true)

  await page.setViewportSize({ width: 375, height: 812 })
  // `count` does not wait, so the narrow layout must be there first. Otherwise the tables of the
  // wide layout could still be counted.
  await page.getByRole('link', { name: '打开准入与问卷' }).waitFor()
  expect(await page.getByRole('table').count()).toBe(0)
})
