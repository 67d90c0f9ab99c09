/** News that a resident gets without asking, and when: notices, shop reports, things that it sees or overhears. */
import type { SystemNoticeDetail } from '@/game/core/story/receipt-records'
import { FITTINGS } from '../../catalogue/businesses/shop-fittings'
import { SHOPS } from '../../catalogue/businesses/shops'
import { DAY, gameTime, HOUR } from '../../ground/game-time'
import { nextFor, type Stage } from '../../ground/stage'
import { callName, fill, inMoney, listOf, say, type Pair } from '../../ground/words'
import type { Resident } from '../../memory'
import { earn } from '../../state/money/purse'
import { readTexts, receiveText } from '../../state/phone/texts'
import { closeDay, payStaff, rentOf } from '../../state/shops/takings'
import { tellPhone } from '../../state/shown/tell'
import { newId, openCard, write, writePhase } from '../../state/story/story'
import { WEATHER_NEWS } from '../../texts/answers/to-remarks'
import { BIG_WEN } from '../../texts/people/regulars'
import { BULLETINS, GLIMPSES, GOSSIP, HAPPENINGS, RESOLVES, TEXTS } from '../../texts/story/news'
import { floatSum, toast } from '../moving/bubbles'
import { aNeighbour } from '../together/shared-events'

/**
 * Supplies the news that reaches a resident unasked, each kind as a function of stage and
 * resident, so that they can be stored in lists and called alike. Some only write a notice or a
 * card, while others also change the world first: they pay money, mark texts as read, close a shop
 * or lower a rent. hearTheNews goes through a fixed rotation and keeps its last time in marks, and
 * readTheMorningPost covers the messages and wages of a morning.
 */
export type News = (stage: Stage, me: Resident) => void

/**
 * Passes null where other writers pass a card, so a caller needs no card open to use it.
 */
export function notice(
  stage: Stage,
  me: Resident,
  category: string,
  title: Pair,
  content: Pair,
  detail?: SystemNoticeDetail,
) {
  write(stage, me, null, { notice: { record_type: 'system_notice', category, title, content, detail } })
}

function observe(stage: Stage, me: Resident, lines: Pair[], title?: Pair) {
  const { world } = stage
  const initiator = aNeighbour(world, me)
  // The presence of a title also selects the key, which keeps the places in the two lists apart.
  // Another kind of news with a title would share the key of gossip and needs one of its own.
  const content = fill(nextFor(me, title ? 'gossip' : 'glimpses', lines), {
    who: callName(initiator.name, world.locale),
  })
  const card = openCard(stage, me, {
    aggregate: newId(world, 'event'),
    title: title ?? content,
    initiator,
    watched: true,
  })
  writePhase(stage, me, card, { kind: 'event', name: card.title }, [{ record_type: 'event_output', content }])
}

export const gossip: News = (stage, me) => observe(stage, me, GOSSIP, say('Word gets round', '街坊闲话'))
export const glimpse: News = (stage, me) => observe(stage, me, GLIMPSES)

export const weather: News = (stage, me) =>
  notice(stage, me, 'system', say('Weather', '天气'), nextFor(me, 'weather', WEATHER_NEWS[stage.world.weather]))

/**
 * Each bulletin is a pair of title and content, spread into the last two parameters of notice.
 */
export const announcement: News = (stage, me) =>
  notice(stage, me, 'announcement', ...nextFor(me, 'bulletins', BULLETINS))

export const happening: News = (stage, me) =>
  void write(stage, me, null, {
    notice: { record_type: 'event_output', content: nextFor(me, 'happenings', HAPPENINGS) },
  })

/**
 * The content stays in both languages, while the reason is reduced to the language of the world.
 */
export const resolve: News = (stage, me) => {
  const { locale } = stage.world
  const [what, why] = nextFor(me, 'resolves', RESOLVES)
  const content = fill(what, { name: callName(me.name, locale) })
  write(stage, me, null, { notice: { record_type: 'main_decision', content, reason: why[locale] } })
}

export const ledger: News = (stage, me) => {
  const welcome = say(
    'Welcome money from the city. Spend it on something silly.',
    '市里发的安家费，建议花在没用的东西上。',
  )
  // The sum of 50 is repeated in the floating number and the toast below; change all of them
  // together, or the resident is shown another amount than it earned.
  earn(stage, me, 50, { kind: 'city_subsidy', party: 'city_events', notice: welcome })
  floatSum(stage, me, 50)
  toast(
    stage,
    me,
    fill(say('The city says welcome, with {sum}.', '市里发来 {sum}安家费。'), { sum: inMoney(50) }),
    'key',
  )
}

const SENDERS_NAMED = 2

/** Neighbours send one to three texts. All unread texts are marked as read, and one notice sums them up. */
export const digest: News = (stage, me) => {
  const { world } = stage
  // The number is drawn once, when the loop starts. The sender is drawn for each text, so one
  // neighbour may send several.
  for (let left = nextFor(me, 'texts at once', [2, 3, 1]); left > 0; left--) {
    receiveText(world, me, aNeighbour(world, me).id, nextFor(me, 'texts', TEXTS))
  }
  // Returns older unread texts too, so the total can be higher than the number just sent.
  const read = readTexts(world, me)
  tellPhone(stage, me)
  // Names are counted once however many texts they sent. A sender who is not among the residents
  // appears as BIG_WEN.
  const names = [...new Set(read.map(({ from }) => world.residents[from]?.name ?? BIG_WEN.name[world.locale]))]
  // Three names are all shown, with 0 more; four become two names and 2 more.
  const senders = names.length > SENDERS_NAMED + 1 ? names.slice(0, SENDERS_NAMED) : names // avoids "and 1 others"
  const counts = { senders, more_senders: names.length - senders.length, total: read.length }
  notice(
    stage,
    me,
    'system',
    say('While you were busy', '错过的消息'),
    say('The phone has read these for you.', '手机已经替你看过这些了。'),
    { kind: 'phone_auto_read_digest', channels: [{ channel: 'direct', label: say('Messages', '私信'), ...counts }] },
  )
}

/** Closes the resident's restaurant early, because closing writes the day's report. */
export const restaurantReport: News = (stage, me) => {
  const shop = me.shops.find(({ kind }) => kind === 'restaurant')
  // Somebody without a restaurant gets no report, and shops of other kinds are left open.
  if (shop) closeDay(stage, me, shop)
}

export const wageSettlement: News = (stage, me) => {
  const [shop] = me.shops
  const job_title = shop && FITTINGS[shop.kind].post
  // The chain stops at the first missing link: with no shop or no post, payStaff is not called. A
  // result of 0 ends it as well, so no notice about empty wages appears.
  const amount = job_title && payStaff(stage, me, shop)
  if (!amount) return
  const employee_name = listOf(SHOPS[shop.kind].staff)
  const text = say("Today's wages of {who}: counted twice, paid once.", '{who}今天的工钱：数了两遍，付了一遍。')
  notice(stage, me, 'ledger', say('Wages', '工资结算'), fill(text, { who: employee_name }), {
    kind: 'wage_settlement',
    employee_name,
    job_title,
    amount,
    system_paid: 0,
    employer_paid: amount,
    employer_owed: 0,
    became_personal_debt: false,
  })
}

export const rentChange: News = (stage, me) => {
  const [shop] = me.shops
  if (!shop) return
  const content = say(
    'The shop next door has closed, and the landlord has grown modest.',
    '隔壁的店关了，房东也跟着谦虚起来。',
  )
  // Has to be read before the next line overwrites the rent, or the notice would show no change.
  const previous_daily_rent = rentOf(shop)
  // Reckoned from the catalogue and not from the present rent, so repeating the news does not push
  // it lower: a listed 30 gives 25 each time.
  shop.rent = SHOPS[shop.kind].rent - 5
  const rents = { previous_daily_rent, standard_daily_rent: shop.rent, current_daily_rent: shop.rent }
  notice(stage, me, 'system', say('Shop rents', '店租调整'), content, {
    kind: 'business_rent_change',
    closed_shop_name: say('Left Gloves Only', '左手手套专卖'),
    shops: [{ shop_name: SHOPS[shop.kind].name, ...rents, rent_free_until_day: null }],
  })
}

/**
 * Gossip and glimpses stand here twice, so they come up twice as often as the rest. At 5 hours
 * apart, a full round takes at least 35 hours.
 */
const IN_TURN = [gossip, happening, glimpse, announcement, gossip, resolve, glimpse]
const BETWEEN = 5 * HOUR

export function hearTheNews(stage: Stage, me: Resident) {
  const { time } = stage.world
  // Residents without a player are passed over. The fallback of -DAY lets the first news through
  // even at time zero.
  if (me.owner === null || time - (me.marks['heard news'] ?? -DAY) < BETWEEN) return
  me.marks['heard news'] = time
  nextFor(me, 'news', IN_TURN)(stage, me)
}

/**
 * Called when a player's resident wakes up. Writes a notice about its new phone messages. On Mondays, also pays the
 * staff of its shop and writes a notice about that. On other days, the staff is paid when the shop closes.
 */
export function readTheMorningPost(stage: Stage, me: Resident) {
  digest(stage, me)
  if (gameTime(stage.world.time).day_of_week === 0) wageSettlement(stage, me)
}
