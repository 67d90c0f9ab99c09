/*
 * Sums up the residents' money over a window of days: what came in from outside, what went out,
 * and what passed between residents. moneyReport first reduces the ledger to one line per payment,
 * and the totals, daily figures, accounts and flows are then computed from that same list. The
 * sign of an amount is seen from the resident's side: positive is received, negative is paid. Only
 * the wealth figures and the list of the richest come from the present state of the world, not
 * from the window.
 */
import type { MoneyLedgerRow, MoneyReport } from '@/app/api/admin-records'
import { AccountKind } from '@/app/labels/data/unshown'
import type { StockPortfolio } from '@/game/core/world/role-details'
import { CANTEEN, MARKET } from '../../catalogue/places/places'
import { nameOf } from '../../catalogue/things/items'
import type { World } from '../../memory'
import { stockMarket } from '../market/share-quotes'
import { onDay } from '../money/ledger-lines'
import { kindName, partyName } from '../money/payment-labels'
import type { MoneyLine } from '../records'
import { LEDGER_NOTE, ledgerWindow, RECENT_ROWS, residentName, timeOf } from './ledger-window'
import { during, groupsOf, largestFirst, rounded, sum, volumeOf } from './sums'

const RICHEST = 8

const NOTES = [
  LEDGER_NOTE,
  '居民钱包以外的对方（城市场所、店铺的顾客与供货商、玩家）都按系统科目统计，所以净注入等于全体居民现金的变化。',
  '居民之间的一笔钱只记一行；离城居民带走的现金不记流水。',
]

/**
 * The kind is read from the start of the party's id. Whatever matches no rule counts as 'system',
 * so a new sort of party lands there until it gets a rule.
 */
function accountKindOf(party: string): keyof typeof AccountKind {
  if (party.startsWith('role_')) return 'wallet'
  if (party.startsWith('shop:')) return 'business'
  return party === 'player' ? 'player_wallet' : 'system'
}

const isBetweenResidents = ({ party }: MoneyLine) => accountKindOf(party) === 'wallet'

const ACCOUNT_NAMES: Record<string, string> = { player: '玩家', shops: '店铺往来' }

const accountName = (world: World, party: string) => ACCOUNT_NAMES[party] ?? partyName(world, party).zh

const PLACE_ACCOUNTS: Record<string, string> = { [MARKET]: 'supermarket', [CANTEEN]: 'canteen' }

/** Returns the account that paid a resident, or that a resident paid. Most places share one, and all shops another. */
function systemAccountOf({ party }: MoneyLine): string {
  if (party.startsWith('place:')) return PLACE_ACCOUNTS[party] ?? 'store'
  return party.startsWith('shop:') ? 'shops' : party
}

/**
 * Puts the payer first. `purse` stands for the resident whose line it is, `party` for the other
 * side.
 */
const fromTo = <End>({ amount }: MoneyLine, purse: End, party: End): [End, End] =>
  amount < 0 ? [purse, party] : [party, purse]

/**
 * Expects lines in which a payment between residents appears once, and relies on volumeOf ignoring
 * signs. With +100 and -30 from outside and -20 between residents, injection is 100, absorption 30
 * and volume 150.
 */
function injectionAndAbsorption(lines: MoneyLine[]) {
  const outside = lines.filter((line) => !isBetweenResidents(line))
  const injection = volumeOf(outside.filter(({ amount }) => amount > 0))
  return { injection, absorption: volumeOf(outside) - injection, volume: volumeOf(lines) }
}

function wealth(world: World): MoneyReport['economy'] {
  const day_number = world.census.at(-1)?.day
  // Before the first census there is no day to report, so the whole section is null.
  if (!day_number) return null
  const prices = new Map((stockMarket(world).quotes ?? []).map(({ symbol, current_price }) => [symbol, current_price]))
  // A resident without a portfolio is worth 0 in shares, and so is a holding whose symbol has no
  // quote.
  const worth = ({ positions = {} }: StockPortfolio = {}) =>
    sum(Object.values(positions), ({ symbol, quantity }) => quantity * (prices.get(symbol) ?? 0))
  const everybody = Object.values(world.residents)
  const firms = everybody.flatMap(({ details }) => details.trading_account ?? [])
  const [cash, shares] = [sum(everybody, ({ money }) => money), sum(everybody, (me) => worth(me.shares))]
  return {
    day_number,
    sealed: false,
    role_cash_total: cash,
    stock_holdings_total: rounded(shares),
    liquid_assets_total: rounded(cash + shares),
    trading_account_total: rounded(sum(firms, (firm) => firm.cash + worth(firm.portfolio))),
  }
}

function systemAccounts(world: World, lines: MoneyLine[]): MoneyReport['system_accounts'] {
  const outside = lines.filter((line) => !isBetweenResidents(line))
  const accounts = groupsOf(outside, systemAccountOf).map(([account, own]) => {
    // The names swap because the view changes: what is injected into residents' wallets flows out
    // of the account. An account that paid out 500 and took in 200 has a net of 300, and the
    // largest net givers come first.
    const { injection: outflow, absorption: inflow } = injectionAndAbsorption(own)
    return { account, label: accountName(world, account), outflow, inflow, net: outflow - inflow }
  })
  return largestFirst(accounts, ({ net }) => net)
}

function flowMatrix(lines: MoneyLine[]): MoneyReport['flow_matrix'] {
  const endsOf = (line: MoneyLine) => fromTo<keyof typeof AccountKind>(line, 'wallet', accountKindOf(line.party))
  // The two ends are joined into a text because arrays with equal contents wouldn't match as group
  // keys. The lines of a group share the same ends, so the first one can stand for them all.
  const flows = groupsOf(lines, (line) => endsOf(line).join()).map(([, own]) => {
    const [src_kind, dst_kind] = endsOf(own[0]!)
    const labels = { src_label: AccountKind[src_kind][0], dst_label: AccountKind[dst_kind][0] }
    return { src_kind, dst_kind, ...labels, rows: own.length, amount: volumeOf(own) }
  })
  return largestFirst(flows, ({ amount }) => amount)
}

/**
 * The amount is shown without its sign, since the order of the two labels already tells who paid.
 */
function row(world: World, line: MoneyLine): MoneyLedgerRow {
  const [src_label, dst_label] = fromTo(line, residentName(world, line.who), accountName(world, line.party))
  return {
    id: line.id,
    ...timeOf(line.at, line.on),
    kind_label: kindName(line.kind).zh,
    flow: 'cash',
    flow_label: '现金',
    amount: Math.abs(line.amount),
    src_label,
    dst_label,
    summary: line.meal ? nameOf(line.meal).zh : '',
  }
}

export function moneyReport(world: World, days: number): MoneyReport {
  const { window, covered } = ledgerWindow(world, days)
  // A payment between residents has a line for each of them. Only the payer's is counted.
  const lines = during(world.ledger.money, window.start_day, window.end_day).filter(
    (line) => !isBetweenResidents(line) || line.amount < 0,
  )
  // A loan between friends counts once, because the filter above has already dropped the
  // receiver's line.
  const ofKind = (...kinds: MoneyLine['kind'][]) => volumeOf(lines.filter(({ kind }) => kinds.includes(kind)))
  const { injection, absorption, volume } = injectionAndAbsorption(lines)
  const kinds = groupsOf(lines, ({ kind }) => kind).map(([kind, own]) => ({
    kind,
    label: kindName(kind).zh,
    rows: own.length,
    quantity: volumeOf(own),
  }))
  // What remains of the volume after injection and absorption passed between residents: 150 - 100
  // - 30 = 20. This holds only because all three come from the same filtered lines.
  return {
    window,
    data_available: lines.length > 0,
    coverage_notes: NOTES,
    totals: {
      cash_volume: volume,
      system_injection: injection,
      system_absorption: absorption,
      system_net_injection: injection - absorption,
      role_to_role_volume: volume - injection - absorption,
      debt_incurred: ofKind('bank_loan', 'friend_loan'),
      debt_settled: ofKind('bank_repayment', 'friend_repayment'),
      rows: lines.length,
    },
    daily: covered.map((day_number) => ({ day_number, ...injectionAndAbsorption(onDay(lines, day_number)) })),
    economy: wealth(world),
    kinds: largestFirst(kinds, ({ quantity }) => quantity),
    richest: largestFirst(Object.values(world.residents), ({ money }) => money)
      .slice(0, RICHEST)
      .map(({ id, name, money }) => ({ role_id: id, name, money })),
    system_accounts: systemAccounts(world, lines),
    flow_matrix: flowMatrix(lines),
    recent: lines
      .slice(-RECENT_ROWS)
      .toReversed()
      .map((line) => row(world, line)),
  }
}
