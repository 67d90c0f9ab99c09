/** Visits the pages of the operators' console by its links and buttons. */
import type { Locator, Page } from 'playwright-core'
import { addFirstAccounts } from '../../local-world/first-accounts'
import { openPlayer, type Server } from '../entry-player'
import { newcomer } from '../game-screen'

type Press = (page: Page) => Locator

const link =
  (name: string | RegExp): Press =>
  (page) =>
    page.getByRole('link', { name, exact: true }).first()
const button =
  (name: string | RegExp): Press =>
  (page) =>
    page.getByRole('button', { name, exact: true }).last()
const choice =
  (name: string): Press =>
  (page) =>
    page.getByRole('radio', { name, exact: true }).first()
const rowOf =
  (table: string, text = ''): Press =>
  (page) =>
    page.getByRole('table', { name: table }).locator('tbody tr', { hasText: text }).first().locator('td').first()

const back = button('返回上一层')
const close = button('关闭')

/** The name of a page or drawer, the control that opens it, and a text that it shows once its data has loaded. */
export type Stop = [name: string, press: Press, shown: string]

/** Starts at the console's home page. */
export const CONSOLE_WALK: Stop[] = [
  ['city', link('城市概况'), '城市地理'],
  ['city-day', button('前一日'), '第 1 日'],
  ['money', link('资金'), '最近流水'],
  ['items', link('物品与市场'), '最近流水'],
  ['goods', rowOf('行情监控'), '每日明细'],
  ['goods-closed', close, '行情监控'],
  ['lineage', rowOf('最近流水'), '本批'],
  ['lineage-closed', close, '最近流水'],

  ['business', link('经营观测'), '全部经营类别'],
  ['method', button('统计口径'), '时间与覆盖'],
  ['method-closed', close, '全部经营类别'],
  ['business-restaurant', button('餐饮'), '当前店铺'],
  ['business-gym', button('健身'), '详情 →'],
  ['shop', button('详情 →'), '逐日账目'],
  ['shop-members', button('会员与履约'), '教练配置'],
  ['shop-closed', close, '当前店铺'],
  ['food', link('餐饮'), '餐厅账本'],
  ['restaurant', rowOf('餐厅账本'), '员工账本'],
  ['dish', rowOf('菜单明细'), '原料拆解'],
  ['dish-left', back, '员工账本'],
  ['employee', rowOf('员工账本'), '最近出勤'],
  ['employee-closed', close, '餐厅账本'],
  ['jobs', link('职业报表'), '怎么理解这些数字'],

  ['orders', link('道具订单'), '补偿能量'],
  ['reports', link('举报'), '内容快照'],
  ['reports-done', choice('已处理'), '处理结果'],
  ['users', link('用户与角色'), '最近角色活跃'],
  ['user', link(/^watcher-/), '名下角色'],
  ['ban', button('发起封禁'), '确认封禁'],
  ['role', link(/^小满/), '追踪号'],
  ['role-feed', button(/^玩家看到的经历/), '共'],
  ['role-profile', button('档案'), '档案更新于'],
  ['role-memories', button(/^长期记忆/), '证据'],
  ['role-reflections', button(/^反思任务/), '反思任务'],
  ['role-changes', button(/^每日变化/), '每日变化'],

  ['access', link('准入与问卷'), '定向入城邀请'],
  ['community', link('社区入口'), '各世界的社区入口'],
  ['community-editor', button('编辑'), '保存链接'],
  ['community-closed', close, '各世界的社区入口'],
  ['home', link(/^值班台/), '需要处理'],
]

/** Lets more than a day pass in a city where a player's resident runs a restaurant, then opens the console. */
export async function openConsole(server: Server) {
  const { controls } = server.city
  const world = controls.memory.worlds.liu_an!
  controls.memory.worlds.willow_quay!.paused = true // saves time: one simulated world is enough
  addFirstAccounts(controls.memory, world)
  const [local] = Object.values(world.residents)
  controls.giveShop(local!.id, 'gym')
  const player = await newcomer(server, 'phone', 'zh')
  controls.giveShop(player.role, 'restaurant')
  for (const hour of ['07:40', '07:40']) controls.until(hour)

  return openPlayer(server, `/admin?world=${world.id}`, { size: 'wide', operator: true })
}

/** Waits for the new address, because the old page stays until the new page's code has loaded. */
export async function follow(page: Page, [, press]: Stop): Promise<void> {
  const target = await press(page).getAttribute('href')
  await press(page).click()
  if (target) await page.waitForURL(({ pathname }) => pathname === target.split('?')[0])
}

export async function go(page: Page, stop: Stop): Promise<void> {
  await follow(page, stop)
  const [, , shown] = stop
  await page.getByText(shown).locator('visible=true').first().waitFor()
  await page.locator('.is-loading, .is-stale').first().waitFor({ state: 'detached' })
}
