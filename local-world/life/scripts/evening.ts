/** Scripts for the bar and the restaurant. */
import { BAR, RESTAURANT } from '../../catalogue/places/places'
import { DRINK_LIST } from '../../catalogue/things/drinks'
import { itemOf } from '../../catalogue/things/items'
import { next } from '../../ground/stage'
import { say } from '../../ground/words'
import { drink as feelIt } from '../../state/body/needs-and-skills'
import { tallyMeeting } from '../../state/console/census'
import { earn, pay } from '../../state/money/purse'
import { nextShow } from '../../state/phone/singer'
import { rememberShow } from '../../state/story/highlights'
import { LYRICS, TABLE_TALKS } from '../../texts/story/receipts'
import { emote, floatSum, remark } from '../moving/bubbles'
import { perform, settle } from '../moving/moves'
import { standsAt } from '../moving/spots'
import { awaitGuest, guestHere } from '../together/company'
import { inTurns, writeFeast } from '../together/shared-events'
import { befriend } from '../together/talk'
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
  const { status, fee } = nextShow(world, me, world.locale) // read before the tips are paid: they end the show
  const isBooked = status === 'performing'
  if (isBooked) earn(stage, me, fee, { kind: 'concert_income', party: BAR, card: card.card_id })
  earn(stage, me, TIPS, {
    kind: 'busking_tips',
    party: BAR,
    card: card.card_id,
    what: say('In the hat', '帽子里的赏钱'),
  })
  floatSum(stage, me, isBooked ? fee + TIPS : TIPS)
  rememberShow(stage, me)
}

const DUMPLINGS = 'tpl:food.dumplings' // the table talks are about them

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
  const { name: what, price } = itemOf(DUMPLINGS)
  const sum = price * (guest ? 2 : 1)
  pay(stage, me, sum, { kind: 'feast_cost', party: RESTAURANT, card: card.card_id, what, meal: DUMPLINGS })
  floatSum(stage, me, -sum)
}
