/** Gives new residents what they bring to the city. Money and what goes into the bag also get lines in the ledger. */
import type { Appearance } from '@/game/core/world/records'
import {
  AUNTS_SHOPS,
  belongingsOf,
  NEWCOMER_EXTRAS,
  LOAN_DAYS,
  MEANS,
  NEWCOMER,
  TRADING_CAPITAL,
  TRADING_SHARES,
  type Belongings,
} from '../../catalogue/belongings'
import { garmentOf } from '../../catalogue/things/garments'
import { NOTEBOOKS } from '../../catalogue/things/songs'
import { jobFor } from '../../catalogue/work/first-jobs'
import { postingOf } from '../../catalogue/work/jobs'
import { numberOf } from '../../ground/chance'
import { dayOf, gameTime } from '../../ground/game-time'
import type { Stage } from '../../ground/stage'
import type { Resident, World } from '../../memory'
import { FIRST_POSTS } from '../../texts/newcomers/first-posts'
import { bringCat } from '../home/cats'
import { quoteAt } from '../market/share-quotes'
import { lend, takeLoan } from '../money/debts'
import { book } from '../money/purse'
import { penFriendOf } from '../people/friends'
import { inItsTurn } from '../people/newcomers'
import { placeFirstOrders } from '../phone/deliveries'
import { publish } from '../phone/moments'
import { welcomeByText } from '../phone/texting-neighbours'
import { receiveText } from '../phone/texts'
import type { Holdings } from '../records'
import { tellCore } from '../shown/tell'
import { takeOverShop } from '../shops/takings'
import { beginDiary } from '../story/diary'
import { newId } from '../story/story'
import { sellHarvest } from '../work/farm-sales'
import { add, newThing } from './bag'
import { logCatch } from './fishing'

/** The state of a resident who owns nothing but the clothes that it wears. */
export function emptyHands(world: World, look: Appearance): Holdings {
  const today = dayOf(world.time)
  const lastDone = { bathedOn: today, exercisedOn: today - 1, outdoorsOn: today }
  const body = { satiety: 70, stamina: 85, mood: 72, glasses: 0, ailing: null }
  return {
    money: 0,
    bag: [],
    carriedForward: { money: 0, things: {} },
    wearing: newThing(world, garmentOf(look)),
    household: { homeless: false, cleanliness: 90, furniture: [], revision: 1 },
    vitals: { at: world.time, strain: 'light', atWork: false, ...body, ...lastDone },
    skills: {},
    practice: [],
    footprints: {},
    titles: {},
    job: null,
    shops: [],
    finance: { debt: 0, loans: [], personal_debts: [], days_in_debt: 0 },
    shares: { positions: {}, trades: [] },
    dishes: [],
    songs: [],
    drinks: { own: [], tasted: [] },
    declutters: [],
    orders: { food: [], foodVersion: 1, furniture: [] },
    phoneRevision: 1,
    reach: { gestures: [], notes: [], calls: [], urgent: [] },
    texts: [],
    posts: [],
    suggestions: [],
    parcels: [],
    remittances: [],
    details: {},
  }
}

/**
 * Shared by locals and newcomers. It expects a resident fresh from `emptyHands`: the skills and
 * the job are replaced, while money, things, titles and shops are added to what is there.
 */
function outfit(stage: Stage, me: Resident, belongings: Belongings) {
  const { money, things, job, skills, titles = [], shops = [], losing = false } = belongings
  const { world } = stage
  const today = dayOf(world.time)
  book(world, me, money, { kind: 'starting_money', party: 'bank' })
  // Without the clone, nested values of the catalogue would end up in the bags of several
  // residents, and a change to one would show in all of them.
  for (const [item, quantity, extra] of things) add(world, me, item, quantity, 'brought', structuredClone(extra))
  me.skills = { ...skills }
  for (const title of titles) me.titles[title] = today
  if (job) {
    // Hours and days come from the posting unless the belongings bring their own. The default can
    // use `posting` because the pattern binds its elements from left to right.
    const [posting, place, { from, to, days } = postingOf(posting)] = job
    const fresh = { daysWorked: 0, hoursToday: 0, settlements: [] }
    me.job = { posting, place: place === 'home' ? me.home : place, from, to, days, ...fresh }
    me.footprints.employment = today
  }
  for (const kind of shops) takeOverShop(stage, me, kind)
  for (const shop of me.shops) shop.losing = losing
}

export const outfitLocal = (stage: Stage, me: Resident) => outfit(stage, me, belongingsOf(me.persona))

const AUNTS_DAYS = 20 // how long the aunt ran the shop before she left it to the newcomer

export function outfitNewcomer(stage: Stage, me: Resident) {
  const { world } = stage
  outfit(stage, me, {
    ...NEWCOMER,
    job: jobFor(String(me.tags.background ?? '')),
    shops: [inItsTurn(me, AUNTS_SHOPS).kind],
  })
  // Moves the opening back by the aunt's days, but not past day 1: a shop opened on day 30 gets
  // day 10, one opened on day 15 gets day 1.
  for (const shop of me.shops) shop.openedDay = Math.max(1, shop.openedDay - AUNTS_DAYS)
  if (me.job) me.job.firstDay = dayOf(world.time) + 1
  // This and the next step must follow `outfit`: `bringKeepsakes` keeps the drinks that the
  // resident already has, and `bringMoneyMatters` looks at the job to decide on a trading account.
  bringKeepsakes(world, me)
  bringMoneyMatters(stage, me)
  placeFirstOrders(stage, me)
  sellHarvest(stage, me, NEWCOMER_EXTRAS.harvestHours)
  meetNeighbours(stage, me)
  beginDiary(world, me)
  const touched = [
    'gacha',
    'fishing',
    'singer',
    'taming',
    'furniture',
    'stocks',
    'dish_research',
    'marketplace',
  ] as const
  // Marks these pastimes as begun today. `drawCards`, `landCatch` and `inventDish` set their
  // footprints with `??=`, so they leave these days as they are.
  for (const kind of touched) me.footprints[kind] = dayOf(world.time)
}

function bringKeepsakes(world: World, me: Resident) {
  // The clone matters because parts of it become the resident's own state. `inventDish`, for
  // example, pushes to `me.dishes`; on a shared array, that would change what later newcomers
  // bring.
  const { worn, catches, dishes, furniture, task } = structuredClone(NEWCOMER_EXTRAS)
  // Changes the garment from `emptyHands` in place, so fields that `worn` doesn't mention, such as
  // the template id, stay.
  Object.assign(me.wearing, worn)
  for (const [item, kg] of catches) {
    add(world, me, item, 1, 'brought')
    logCatch(me, item, kg)
  }
  me.dishes = dishes
  // Drinks that are already the resident's own stay, after the one from the extras. The set
  // prevents a second mention if that one is among them.
  me.drinks = {
    own: [...new Set([NEWCOMER_EXTRAS.drinks.own, ...me.drinks.own])],
    tasted: [NEWCOMER_EXTRAS.drinks.tasted],
  }
  me.songs = [...inItsTurn(me, NOTEBOOKS)]
  me.household.furniture = furniture.map((piece) => ({ id: newId(world, 'furniture'), ...piece }))
  bringCat(world, me)
  me.details.tasks = [task]
}

function bringMoneyMatters(stage: Stage, me: Resident) {
  const { world } = stage
  // Spending habits without an entry in `MEANS`, or a missing tag, count as balanced.
  const { loan, shares } = MEANS[String(me.tags.spending)] ?? MEANS.balanced!
  takeLoan(stage, me, loan, LOAN_DAYS)
  me.shares = portfolioOf(world, shares)
  // These shares are paid from the resident's own money, so each purchase is booked as a negative
  // amount. The trading account below has separate capital, and its purchases are only deducted
  // from its `cash`.
  for (const { notional } of me.shares.trades) {
    book(world, me, -notional, { kind: 'stock_purchase', party: 'stock_exchange' })
  }
  if (me.job?.posting !== 'job:office.trader') return
  const portfolio = portfolioOf(world, TRADING_SHARES)
  // With a capital of 10,000 and purchases of 3,000 and 2,500, for example, 4,500 would be left as
  // cash. `principal` keeps the full capital.
  const cash = portfolio.trades.reduce((left, { notional }) => left - notional, TRADING_CAPITAL)
  me.details.trading_account = { cash, principal: TRADING_CAPITAL, portfolio }
}

function portfolioOf(world: World, shares: Record<string, number>): Holdings['shares'] {
  const portfolio: Holdings['shares'] = { positions: {}, trades: [] }
  for (const [symbol, quantity] of Object.entries(shares)) {
    // The average cost is derived from the rounded total, so that quantity times cost matches what
    // was paid: 3 shares at 10.50 come to 32, or about 10.67 each. The quantity must not be zero,
    // since it is the divisor.
    const notional = Math.round(quantity * quoteAt(world, symbol, world.time))
    portfolio.positions[symbol] = { symbol, quantity, avg_cost: notional / quantity }
    portfolio.trades.push({ timestamp: gameTime(world.time).current_datetime, symbol, side: 'BUY', notional })
  }
  return portfolio
}

/** A newcomer's first post, texts and debts. */
function meetNeighbours(stage: Stage, me: Resident) {
  const { world } = stage
  const { lent, borrowed, text } = NEWCOMER_EXTRAS
  const locals = Object.values(world.residents).filter(({ persona }) => persona !== 'newcomer')
  // Picks two neighbours in a row, starting at a place that depends on the id. With 5 locals and
  // the number 7, these are the ones at 2 and 3. With a single local, both are the same; with
  // none, both are undefined.
  const [one, other] = [0, 1].map((step) => locals[(numberOf(me.id) + step) % locals.length])
  const said = Object.values(world.residents).flatMap(({ posts }) => posts.map(({ content }) => content.en))
  // Prefers a first post whose English text isn't among the posts that residents have now. Once
  // all are taken, the first one is used again.
  const { answer, ...hello } = FIRST_POSTS.find(({ says }) => !said.includes(says.en)) ?? FIRST_POSTS[0]!
  publish(world, me, { ...hello, comments: [[answer]] }, 0)
  // The post above needs no neighbours, so it is published even in a city without locals.
  // Everything below needs them.
  if (!one || !other) return
  const friend = penFriendOf(world, me)!
  me.friends[friend.id] = friend.friends[me.id] = 0 // pen friends for years, but they have never talked
  tellCore(stage, friend)
  receiveText(world, me, one.id, text)
  welcomeByText(world, me, one, other)
  // The two debts run in opposite directions: the newcomer lends to the first neighbour and
  // borrows from the second.
  lend(stage, me, one, lent.amount, lent.days)
  lend(stage, other, me, borrowed.amount, borrowed.days)
}
