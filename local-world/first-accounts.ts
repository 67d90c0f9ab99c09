/** Sample accounts, orders and reports, so that a new city's console isn't empty. The accounts have no password. */
import { randomUUID } from 'node:crypto'
import type { RetirementReason } from '@/app/api/roles'
import { newNumber } from './backend'
import { closeAccount } from './departures'
import type { Account, Memory, World } from './memory'
import { firstAllowances } from './state/account/allowances'
import { deliverOrder, placeOrder, refundOrder, type Order } from './state/account/shop-orders'
import { roleState } from './state/console/role-state'
import { fileReport, type Report } from './state/player/reported-content'
import { newId } from './state/story/story'

/**
 * Takes fractions, and negative hours give a time in the future.
 */
const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3600_000).toISOString()

/**
 * The world needs at least one resident, because the first one serves as the template for those
 * who have left. Accounts come first, since the orders and reports below refer to them and to
 * their residents.
 */
export function addFirstAccounts(memory: Memory, world: World) {
  const local = Object.values(world.residents)[0]!

  /**
   * Adds an account whose resident has left the city. Most of that resident's last state is copied from `local`, a
   * resident who still lives there.
   */
  function player(email: string | null, name: string, why: RetirementReason, joined: number, left: number) {
    const account: Account = {
      id: newNumber(memory),
      email,
      password: null,
      locale: world.locale,
      createdAt: hoursAgo(joined),
      signedInAt: hoursAgo(left + 1),
      operator: false,
      banned: false,
      surveyAnswers: null,
      creations: {},
      ...firstAllowances(),
    }
    memory.accounts[account.id] = account
    const id = newId(world, `role_${world.id}`)
    const seenAt = hoursAgo(left)
    const own = { role_id: id, name, user_id: account.id, retirement_reason: why, freshness_at: seenAt }
    // Later spreads win, so `own` replaces the template's id, name, player and times. Activity,
    // titles and job are emptied, or the departed would show those of `local`.
    const last = { ...roleState(world, local), ...own, current_activity: '', titles: [], job: null }
    // Added directly, because `retire` works on a resident of the world, and these never lived
    // there.
    memory.departures.residents.push({ seenAt, last: { ...last, data_source: 'recovery_snapshot' } })
    return { account, role: { id, name, account: account.id } }
  }

  const lin = player('lin.xia@example.org', '林夏', 'inactive', 620, 52)
  const gone = player('gone@example.org', '老周', 'account_deleted', 480, 130)
  const seller = player('coins4you@example.net', '金币小铺', 'banned', 150, 20)
  const momo = player('momo@example.org', '桃桃', 'player_deleted', 96, 3)
  player(null, '路过的阿云', 'player_deleted', 9, 8)
  // `player` creates every account as not banned, so the ban is added afterwards. Its time, 20
  // hours ago, is also when the seller's resident left and when the first report was resolved.
  Object.assign(seller.account, { banned: true, ban: { reason: '多次在朋友圈发布代充广告', at: hoursAgo(20) } })
  // This deletes the account from `memory.accounts`, but `gone` still holds its role, which a
  // report below names as the author.
  closeAccount(memory, gone.account)

  type Player = typeof lin
  // Places an order and moves it back in time. Only a `paid` order is delivered; any other status
  // is just written onto it.
  function order(
    { account, role }: Player,
    hours: number,
    product: Order['product'],
    quantity: number,
    status: Order['status'],
  ) {
    const channel = account === lin.account ? 'stripe_alipay' : 'stripe_managed'
    const placed = placeOrder(account, { product, quantity, channel, world: world.id, role: role.id })
    placed.createdAt = hoursAgo(hours)
    if (status !== 'paid') return Object.assign(placed, { status })
    // 0.02 hours are 72 seconds, so an order from 410 hours ago was paid 409.98 hours ago.
    placed.paidAt = hoursAgo(hours - 0.02)
    deliverOrder(account, placed)
    return placed
  }
  order(lin, 410, 'month_card', 1, 'paid')
  // Takes back one unit of three, a partial refund; Momo's refund below covers the whole order.
  refundOrder(lin.account, order(lin, 200, 'energy_small', 3, 'paid'), 1)
  order(seller, 120, 'energy_large', 2, 'payment_failed')
  refundOrder(momo.account, order(momo, 70, 'energy_large', 1, 'paid'), 1)
  order(momo, 28, 'month_card', 1, 'checkout_expired')
  // Momo has paid for this order, but the payment service's callback failed. So the order must stay pending. Without a
  // `paidAt` it would expire, and with a past one it would become `paid`. So its `paidAt` is a month from now.
  order(momo, 4, 'energy_small', 1, 'checkout_pending').paidAt = hoursAgo(-24 * 30)
  // Received 3.9 hours ago, six minutes after the pending order above was placed.
  memory.failedCallbacks.push({
    id: `evt_${randomUUID().slice(0, 8)}`,
    type: 'checkout.session.completed',
    error: '回调金额与订单不一致',
    receivedAt: hoursAgo(3.9),
  })

  function report(by: Player, of: Player, hours: number, what: Pick<Report, 'kind' | 'reason' | 'note' | 'content'>) {
    // The target is a newly made id, not that of a post in the world; the reported text itself is
    // in `content`.
    fileReport(memory, { world: world.id, target: newId(world, 'post'), reporter: by.role, author: of.role, ...what })
    // Relies on `fileReport` adding the new report at the end of the list; otherwise another
    // report would get this date.
    return Object.assign(memory.reports.at(-1)!, { createdAt: hoursAgo(hours) })
  }
  const closed = report(lin, seller, 60, {
    kind: 'role',
    reason: 'spam_or_scam',
    note: '名字就是广告',
    content: '金币小铺',
  })
  // Filed 60 hours ago and resolved 40 hours later; the two reports after it are left as they were
  // filed.
  Object.assign(closed, { status: 'reviewed', resolved: { at: hoursAgo(20), by: 0, note: '属实，账号已封禁' } })
  report(lin, gone, 54, {
    kind: 'moment_comment',
    reason: 'harassment',
    note: '',
    content: '就你这手艺也敢开店？趁早关门吧。',
  })
  report(momo, seller, 22, {
    kind: 'moment_post',
    reason: 'spam_or_scam',
    note: '一天发了五六条',
    content: '能量代充五折，先到先得！\n私聊发你付款码。',
  })
}
