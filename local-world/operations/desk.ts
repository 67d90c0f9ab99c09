/** The operators' desk: worlds at a glance, accounts and bans, players' reports, orders and grants. */
import type { AdminContentReport, AdminShopOrder } from '@/app/api/admin-records'
import type { ShopOrderStatus } from '@/app/api/shop'
import { enterEnergy } from '../books/allowances'
import { allOrders, settleAccount, type Order } from '../books/orders'
import type { Report } from '../books/reports'
import { retire } from '../departures'
import type { Fields } from '../ground/fields'
import { refuse } from '../ground/refusal'
import type { Account, Memory } from '../memory'
import { energyOf, isPending } from '../readings/account'
import { residentsOf, type Town } from '../town'
import { adminWorld, overview } from './desk/overview'
import { allUsers, matchesSearch } from './desk/users'
import { DONE, type Operations } from './operation'

/**
 * Upper bound for one page: a query with limit=500 still gets at most 200 rows.
 */
const MOST_ROWS = 200
/**
 * A repeated request id is recognised only while its grant is among the last 500, so this number
 * also sets how long a retry of grant-energy goes without effect.
 */
const GRANTS_KEPT = 500
const MOST_ENERGY = 1e9 // at once: balances must stay whole numbers
const ORDER_STATUSES: ShopOrderStatus[] = ['checkout_pending', 'paid', 'checkout_expired', 'payment_failed', 'refunded']

/**
 * The total counts the rows before the cut, so a caller can tell whether more pages follow. With
 * 120 rows, offset 100 and no limit, the slice runs from 100 to 150 and gives 20 items and total
 * 120. An offset past the end gives no items and the same total.
 */
function pageOf<Row>(rows: Row[], query: Fields) {
  const offset = query.wholeOr('offset', 0)
  return { items: rows.slice(offset, offset + Math.min(query.wholeOr('limit', 50), MOST_ROWS)), total: rows.length }
}

/**
 * Null means that the query names no status, and the callers then let every row through.
 */
const filterIn = <Status extends string>(query: Fields, choices: Status[]) =>
  query.textOr('status', null) === null ? null : query.oneOf('status', choices)

/**
 * Ids are compared as text because the path supplies a string and the body of a grant a number.
 * The search runs over allUsers, so deleted accounts are found as well.
 */
const userOf = (town: Town, id: string | number) =>
  allUsers(town).find(({ user_id }) => String(user_id) === String(id)) ??
  refuse(404, 'There is no such user.', '用户不存在。')

/**
 * Banned and deleted accounts both end in the 409. That check is also what makes the `!` below
 * hold: allUsers calls a user active only when memory.accounts has an entry for the id.
 */
function openAccountOf(town: Town, id: string | number): Account {
  const { user_id, access_state } = userOf(town, id)
  if (access_state !== 'active') refuse(409, 'This account is closed already.', '该账号已封禁或已注销。')
  return town.memory.accounts[user_id]!
}

/**
 * The account and world looked up here may be gone, hence the fallbacks: null for the target's
 * user, empty text for the reporter's email and the world's name. The three resolution fields stay
 * null until the report is resolved.
 */
const reportRow = (
  { accounts, worlds }: Memory,
  { author, reporter, resolved, ...report }: Report,
): AdminContentReport => ({
  report_id: report.id,
  status: report.status,
  reason: report.reason,
  note: report.note,
  target_kind: report.kind,
  target_role_id: author.id,
  target_role_name: author.name,
  target_user_id: accounts[author.account ?? 0]?.id ?? null,
  reporter_user_id: reporter.account,
  reporter_email: accounts[reporter.account]?.email ?? '',
  reporter_role_id: reporter.id,
  reporter_role_name: reporter.name,
  world_id: report.world,
  world_name: worlds[report.world]?.name ?? '',
  content_snapshot: report.content,
  created_at: report.createdAt,
  resolved_at: resolved?.at ?? null,
  resolved_by_user_id: resolved?.by ?? null,
  resolution_note: resolved?.note ?? null,
})

/**
 * paidAt is shown as the delivery time only for paid and refunded orders; in the other statuses
 * delivered_at is null.
 */
const orderRow = ({ account, order }: { account: Account; order: Order }): AdminShopOrder => ({
  order_id: order.id,
  user_id: account.id,
  product_id: order.product,
  quantity: order.quantity,
  channel: order.channel,
  status: order.status,
  pending: isPending(order),
  refunded_units: order.refundedUnits,
  created_at: order.createdAt,
  delivered_at: order.status === 'paid' || order.status === 'refunded' ? order.paidAt : null,
})

export const desk: Operations = {
  'GET /admin/worlds': ({ town }) => ({ items: Object.values(town.memory.worlds).map(adminWorld) }),

  'GET /admin/overview': ({ town }) => overview(town),

  'GET /admin/users': ({ town, query }) => {
    const search = query.textOr('search', '', 254)
    const found = allUsers(town).filter((user) => matchesSearch(user, search))
    return pageOf(found, query)
  },

  'GET /admin/users/{user_id}': ({ town, path }) => userOf(town, path.user_id!),

  /** Its sessions stay known but open nothing, so that its browser learns why it is out. */
  'POST /admin/users/{user_id}/ban': ({ town, path, body }) => {
    // The reason is read and both refusals are passed before the first write, so a refused ban
    // leaves the account as it was.
    const reason = body.text('reason', 500).trim()
    const account = openAccountOf(town, path.user_id!)
    if (account.operator) refuse(409, 'An operator cannot be banned.', '不能封禁管理员。')
    account.banned = true
    // Kept beside the flag: allUsers takes access_state from `banned`, but ban_reason and
    // banned_at from here.
    account.ban = { reason, at: new Date().toISOString() }
    for (const citizen of residentsOf(town, account)) retire(town.memory, citizen, 'banned')
    // Comes last, so that the sweep meets the account banned and its residents retired.
    town.streams.sweep()
    return DONE
  },

  'GET /admin/reports': ({ town: { memory }, query }) => {
    const status = filterIn(query, ['open', 'reviewed', 'dismissed'])
    const found = memory.reports.filter((report) => !status || report.status === status)
    // Turned around before paging, so that the first page starts with the report that stands last
    // in memory.
    const rows = found.toReversed().map((report) => reportRow(memory, report))
    return pageOf(rows, query)
  },

  'POST /admin/reports/{report_id}/resolve': ({ town, account, path, body }) => {
    // 'open' is not among the choices, so a report cannot be put back to open here.
    const status = body.oneOf('status', ['reviewed', 'dismissed'])
    const note = body.textOr('note', '', 500)
    const report =
      town.memory.reports.find(({ id }) => String(id) === path.report_id) ??
      refuse(404, 'There is no such report.', '举报不存在。')
    // A report is resolved once; a second attempt is refused, and the first operator's name, time
    // and note stay.
    if (report.resolved) refuse(409, 'This report is closed already.', '这条举报已经处理过了。')
    report.status = status
    report.resolved = { at: new Date().toISOString(), by: account.id, note }
    return DONE
  },

  'GET /admin/shop/orders': ({ town: { memory }, query }) => {
    const [user, status] = [query.wholeOr('user_id', null), filterIn(query, ORDER_STATUSES)]
    // The filter works on finished rows, and user and status must both match when both are given.
    const found = allOrders(memory)
      .map(orderRow)
      .filter((row) => (user === null || row.user_id === user) && (!status || row.status === status))
    // The newest 20 of all failed callbacks, whatever user or status the query names. With 25
    // stored, this takes the 6th to the 25th, and the answer lists the 25th first.
    const failed_events = memory.failedCallbacks
      .slice(-20)
      .map(({ id, type, error }) => ({ event_id: id, type, error }))
    return { orders: pageOf(found, query).items, failed_events: failed_events.toReversed() }
  },

  'POST /admin/shop/grant-energy': ({ town, body }) => {
    const { memory } = town
    const [user, energy] = [body.whole('user_id', 1), body.whole('energy', 1, MOST_ENERGY)]
    const request = body.text('request_id', 64)
    // The request id makes a retry harmless. If the same id comes twice with user 7 and energy
    // 100, the balance grows by 100 once and the second call only reports it. The same id with
    // another user or amount is refused, since it can't be a retry.
    const known = memory.grants.find((grant) => grant.request === request)
    if (known && (known.user !== user || known.energy !== energy))
      refuse(409, 'This request id belongs to another grant.', '这个请求编号已用于另一次补偿。')
    // A repeat takes the account straight from memory, so it is still answered when the account
    // has been banned since. A new grant needs an open account.
    const account = (known && memory.accounts[user]) ?? openAccountOf(town, user)
    settleAccount(account)
    if (!known) {
      enterEnergy(account, 'admin_grant', energy)
      // Recorded right after the energy is entered; without this entry a retry would be paid
      // again. The slice drops the oldest grant once there are more than 500.
      memory.grants = [...memory.grants, { request, user, energy }].slice(-GRANTS_KEPT)
    }
    return { energy: energyOf(account) }
  },
}
