/** What is played out at the bar and round a table. */
import { tallyMeeting } from '../../books/census'
import { drink as feelIt } from '../../books/facts'
import { rememberShow } from '../../books/highlights'
import { earn, pay } from '../../books/purse'
import { MENU } from '../../catalogue/dishes'
import { DRINK_LIST } from '../../catalogue/drinks'
import { itemOf } from '../../catalogue/items'
import { BAR, RESTAURANT } from '../../catalogue/places'
import { next } from '../../ground/stage'
import { say } from '../../ground/words'
import { LYRICS, TABLE_TALKS } from '../../texts/receipts'
import { awaitGuest, guestHere } from '../company'
import { perform, settle } from '../moves'
import { emote, floatSum, remark } from '../signs'
import { standsAt } from '../spots'
import { befriend } from '../talk'
import { inTurns, writeFeast } from '../together'
import { seconds, type Script } from './play'

export const drink: Script = function* ({ stage, me, pastime, card }) {
  yield* settle(stage, me, pastime)
  const item_id = next(me, 'drinks', DRINK_LIST)
  const { name, price } = itemOf(item_id)
  pay(stage, me, price, { kind: 'bar_drink', party: BAR, card: card.card_id, what: name })
  floatSum(stage, me, -price)
  feelIt(stage, me)
  me.drinks.tasted = [...new Set([...me.drinks.tasted, item_id.replace('tpl:drink.', '')])]
  yield* perform(stage, me, [{ action: 'eat_drink', item_id, at: standsAt(me) }, 2])
}

const TIPS = 14

export const sing: Script = function* ({ stage, world, me, pastime, card }) {
  yield* settle(stage, me, pastime)
  yield* awaitGuest(world, me)
  yield* remark(
    stage,
    me,
    LYRICS.map((line) => ({ speaker: me, text: line[world.locale] })),
  )
  emote(stage, me, 'note')
  yield seconds(4)
  earn(stage, me, TIPS, {
    kind: 'busking_tips',
    party: BAR,
    card: card.card_id,
    what: say('In the hat', '帽子里的赏钱'),
  })
  floatSum(stage, me, TIPS)
  rememberShow(stage, me)
}

export const feast: Script = function* ({ stage, world, me, pastime, card }) {
  yield* settle(stage, me, pastime)
  yield* awaitGuest(world, me)
  const guest = guestHere(world, me)
  const said = guest ? inTurns(world, guest, me, next(me, 'table talks', TABLE_TALKS)) : []
  writeFeast(stage, me, card, guest ? [guest] : [], said)
  if (guest) befriend(stage, me, guest)
  if (guest) befriend(stage, guest, me)
  yield* remark(stage, me, said)
  if (guest) tallyMeeting(world, 'feast', me.id, guest.id)
  const meal = next(me, 'feasts', MENU)
  const price = itemOf(meal).price * (guest ? 2 : 1)
  pay(stage, me, price, { kind: 'feast_cost', party: RESTAURANT, card: card.card_id, meal })
  floatSum(stage, me, -price)
}
