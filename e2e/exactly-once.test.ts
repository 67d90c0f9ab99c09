/**
 * Tests that each payment happens exactly once. A simulated player spends money, energy and month cards, while answers
 * are lost, refused or late, pages are reloaded, and a second tab is used. Each payment must be carried out once if the
 * screen says so, and not at all if it says otherwise.
 * For 1000 payments, set WISHES=1000 SEED=7. With PLAYERS=4, four players share them, each in a separate city.
 */
import { expect, test } from 'vitest'
import { type Chance, createChance } from '../dev/fault-trial/seeded-chance'
import { REAL_DAY } from '../local-world/ground/game-time'
import { energyOf } from '../local-world/state/account/allowances'
import { lessFee } from '../local-world/state/account/wallet'
import { openPage, startServer } from './client'
import type { Server } from './entry-player'
import { leaveOutScene } from './game-player'
import { newcomer } from './game-screen'
import { isUnanswered, type Mishap, MISHAPS, read, sendLateRequests, spoilRequests } from './money-mishaps'
import {
  boost,
  buyEnergy,
  CHAT,
  open,
  payFromWallet,
  type Player,
  SECOND_TAB,
  useCard,
  type Verdict,
} from './money-wishes'

const WISHES = Number(process.env.WISHES ?? 28)
const SEED = Number(process.env.SEED ?? 1)
const PLAYERS = Number(process.env.PLAYERS ?? 1)
const FUNDS = { money: 100 * WISHES, energy: 60 * WISHES, cards: WISHES + 1 }
const [PAY, SYNC] = ['/game/player/wallet/pay', '/game/player/wallet/sync']

const servers = await Promise.all(Array.from({ length: PLAYERS }, () => startServer()))

interface Kind {
  carryOut(player: Player, mishaps: Mishap[]): Promise<Verdict>
  path: string
  marks(player: Player): unknown[] // one for each payment of this kind that the city has carried out
}

const spends = ({ account }: Player) => account.wallet.spends.map(({ id }) => id)
const fromWallet = (carryOut: Kind['carryOut']): Kind => ({ carryOut, path: PAY, marks: spends })

const KINDS = {
  transfer: fromWallet(payFromWallet('transfer')),
  snacks: fromWallet(payFromWallet('snacks')),
  medicine: fromWallet(payFromWallet('medicine')),
  food: fromWallet(payFromWallet('food')),
  card: {
    carryOut: useCard,
    path: '/shop/items/use',
    marks: ({ account }) => Array.from({ length: FUNDS.cards - account.monthCards.unused }, (_, used) => used),
  },
  boost: {
    carryOut: boost,
    path: '/shop/boost',
    marks: ({ account }) => account.energy.flatMap(({ id, kind }) => (kind === 'boost' ? id : [])),
  },
  checkout: {
    carryOut: buyEnergy,
    path: '/shop/checkout',
    marks: ({ account }) => account.orders.flatMap(({ id, paidAt }) => (paidAt ? id : [])),
  },
} satisfies Record<string, Kind>
type KindName = keyof typeof KINDS
const NAMES = Object.keys(KINDS).filter((name): name is KindName => name in KINDS)

/** Yields the mishaps for each payment of one kind. A default run makes four, which together meet every mishap. */
function* mishapsOfAKind(chance: Chance): Generator<Mishap[], never> {
  yield ['lost', 'throttled']
  yield ['reload']
  yield ['dropped', 'refused']
  yield ['proxy 404', 'late', 'busy', 'slow']
  const deck = chance.deal([...MISHAPS, null])
  // Later tries of a request are not `refused` here, because the backend may have accepted the first one.
  const further = MISHAPS.filter((mishap) => mishap !== 'refused' && mishap !== 'reload')
  for (;;) {
    const first = deck.next().value
    const more = Array.from({ length: isUnanswered(first) ? chance.below(3) : 0 }, () => chance.pick(further))
    yield first ? [first, ...more] : []
  }
}

const met: Record<string, number> = {}
const note = (event: string) => void (met[event] = (met[event] ?? 0) + 1)

async function play(server: Server, chance: Chance) {
  const { controls } = server.city
  controls.until('11:00')
  const options = { viewport: { width: 375, height: 500 }, reducedMotion: 'reduce' } as const
  const { page: tab, expected, address, role, world: worldId } = await newcomer(server, 'wide', 'en', options)
  const world = controls.memory.worlds[worldId]!
  const me = world.residents[role]!
  const account = controls.memory.accounts[me.owner!]!
  account.wallet.carriedForward = FUNDS.money
  account.monthCards.unused = FUNDS.cards
  controls.grantEnergy(role, FUNDS.energy - energyOf(account))

  let planned: Record<string, Mishap[]> = {}
  let getThrough = Infinity // how many more payments reach the city
  const blockPayments = () => {
    getThrough = 1
    return () => void (getThrough = Infinity)
  }
  await spoilRequests(tab.context(), (path) => {
    if (path === SYNC && getThrough <= 0) return 'busy' // otherwise the wallet would show whether the payment was made
    if (path === PAY && getThrough-- <= 0) return 'busy'
    const mishap = planned[path]?.shift() ?? null
    if (mishap) note(mishap)
    return mishap
  })
  const other = await openPage(await tab.context().newPage(), `${server.origin}/worlds`)
  // Any other error fails the test, such as the refusal of a second checkout while one is pending.
  for (const list of [expected, other.expected]) list.push(/boost has a status of 409/, /shop_checkout_return|ApiError/)
  const secondTab = chance.deal(SECOND_TAB)
  const player: Player = {
    tab,
    otherTab: other.page,
    address,
    world,
    me,
    chance,
    controls,
    account,
    secondTab,
    blockPayments,
    note,
  }
  await leaveOutScene(tab.context())
  for (const page of [tab, other.page]) {
    await page.goto(`${address}&surface=player`)
    await read(page, { chat: CHAT })
  }

  const books = { wallet: FUNDS.money, purse: 0, energy: FUNDS.energy }
  const decks = new Map(NAMES.map((name) => [name, mishapsOfAKind(chance)]))
  const kinds = chance.deal(NAMES)
  for (let count = 1; count <= WISHES / PLAYERS; count++) {
    const name = kinds.next().value
    const { carryOut, path, marks } = KINDS[name]
    const mishaps = decks.get(name)!.next().value
    const ofReturn = chance.below(4) ? [] : [chance.pick(['lost', 'dropped', 'busy'] as const)]
    const wish = `wish ${count}: ${name}, ${mishaps.join(' ')}`
    // Checkouts have no request id, so a late one would become a second, unpaid order. The request is dropped instead.
    const fitting = mishaps.map((mishap) => (name === 'checkout' && mishap === 'late' ? 'dropped' : mishap))
    planned = { [path]: fitting, '/shop/refresh': [...ofReturn] }

    const before = new Set(marks(player))
    const { done, amount } = await carryOut(player, mishaps).catch((cause: unknown) => {
      throw new Error(wish, { cause })
    })
    for (const page of [tab, other.page]) await sendLateRequests(page)
    expect(marks(player).filter((mark) => !before.has(mark)).length, wish).toBe(done ? 1 : 0)

    note(done ? 'carried out' : 'shown as not done')
    if (done && path === PAY) books.wallet -= amount
    if (done && name === 'transfer') books.purse += lessFee(amount)
    if (done && name === 'boost') books.energy -= amount
    if (done && name === 'checkout') books.energy += amount
    // The orders are dated back, so that the limit on purchases doesn't stop the next one.
    for (const order of account.orders) order.paidAt &&= new Date(Date.now() - 31 * REAL_DAY).toISOString()
  }

  const sumOf = (amounts: number[]) => amounts.reduce((sum, amount) => sum + amount, 0)
  const lines = world.ledger.money.filter(({ who }) => who === role)
  expect(me.money).toBe(me.carriedForward.money + sumOf(lines.map(({ amount }) => amount)))
  expect(sumOf(lines.map(({ kind, amount }) => (kind === 'player_gift' ? amount : 0)))).toBe(books.purse)

  for (const line of account.wallet.income) line.on = 0 // dated back, so that it counts as settled
  await open(player, tab, 'surface=player&player_page=wallet')
  const { figure: balance } = await read(tab, { balance: /Player wallet \$([\d,]+)/ })
  expect(balance).toBe(books.wallet + sumOf(account.wallet.income.map(({ amount }) => amount)))

  await open(player, tab, 'surface=player&player_page=shop')
  const { figure: energy } = await read(tab, { energy: /Energy ([\d,]+) History/ })
  const ofCards = sumOf(account.energy.map(({ kind, delta }) => (kind === 'month_card_daily' ? delta : 0)))
  expect([energy, energyOf(account)]).toEqual([books.energy + ofCards, books.energy + ofCards])
}

test(
  `each of ${WISHES} payments happens exactly once, or is shown as not done (seed ${SEED})`,
  { timeout: 120_000 + WISHES * 15_000 },
  async () => {
    await Promise.all(servers.map((server, index) => play(server, createChance(SEED * 100 + index))))
    if (process.env.WISHES) console.info(met)
  },
)
