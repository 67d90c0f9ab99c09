/*
 * Sells random cards: works out the price, picks by rarity, fills the bag and awards a title for a
 * complete set. The usage counters in `details` cover one game day and start again with the first
 * draw of another day. Sets are checked last, because the check counts what the bag holds after
 * the whole draw.
 */
import { RoleTitleId } from '@/app/labels/data/residents'
import { BY_RARITY, CARDS, cardSets, DRAW_PRICES } from '../../catalogue/things/cards'
import { LANTERN_HOUR, LANTERN_PRICE } from '../../catalogue/weekly-events'
import { pickByOdds } from '../../ground/chance'
import { dayOf, MINUTE } from '../../ground/game-time'
import type { Stage } from '../../ground/stage'
import type { Locale } from '../../ground/words'
import type { Resident } from '../../memory'
import { awardTitle } from '../body/titles'
import { pay } from '../money/purse'
import type { Title } from '../records'
import { isOn } from '../weekly-events'
import { add, countOf } from './bag'

const isTitle = (id: string): id is Title => Object.hasOwn(RoleTitleId, id)

export const drawRules = (locale: Locale) => ({
  card_sets: cardSets(locale),
  base_price_by_count: DRAW_PRICES,
  daily_draw_limit: 20,
  daily_spend_limit: 400,
  happy_hour: {
    title: LANTERN_HOUR.title[locale],
    active_weekdays: LANTERN_HOUR.weekdays,
    start_minute: LANTERN_HOUR.from / MINUTE,
    end_minute: LANTERN_HOUR.to / MINUTE,
    ...LANTERN_PRICE,
  },
})

/** Draws cards and pays for them. The caller must write the receipt into the story. */
export function drawCards(stage: Stage, me: Resident, count: number) {
  const { world } = stage
  const { details } = me
  const today = dayOf(world.time)
  const share = isOn(LANTERN_HOUR, world.time) ? LANTERN_PRICE.price_numerator / LANTERN_PRICE.price_denominator : 1
  // A count without a price of its own costs that many single draws. The discount comes before the
  // rounding.
  const price = Math.round((DRAW_PRICES[count] ?? count * DRAW_PRICES[1]!) * share)
  const cards = Array.from({ length: count }, () => {
    const card = pickByOdds(world, CARDS, ({ rarity }) => BY_RARITY[rarity].odds)
    // Has to come before `add`, or even a first copy would count as a duplicate. The second of two
    // equal cards in one draw does count as one.
    const duplicate = countOf(me, card.template_id) > 0
    add(world, me, card.template_id, 1, 'drawn')
    return { ...card, duplicate }
  })
  // Earlier use counts only if it is from today: after 5 yesterday, a draw of 10 gives 10; after 5
  // today, it gives 15. So both counters must be updated before the day is set below.
  const soFar = (used = 0) => (details.gacha_draw_quota_day_number === today ? used : 0)
  details.gacha_draw_quota_used = soFar(details.gacha_draw_quota_used) + count
  details.gacha_spend_used = soFar(details.gacha_spend_used) + price
  details.gacha_draw_quota_day_number = details.gacha_spend_day_number = today
  me.footprints.gacha ??= today
  pay(stage, me, price, { kind: 'card_draw', party: 'card_club' })
  for (const { set } of cards) {
    const title = `gacha.${set}`
    const isWhole = CARDS.every((card) => card.set !== set || countOf(me, card.template_id) > 0)
    if (isWhole && isTitle(title)) awardTitle(stage, me, title)
  }
  return { price, cards }
}
