import { BAR, RESTAURANT } from '../../catalogue/places/places'
import { DRINK_LIST } from '../../catalogue/things/drinks'
import { itemOf } from '../../catalogue/things/items'
import { nextFor } from '../../ground/stage'
import { say } from '../../ground/words'
import { drink as feelIt } from '../../state/body/needs-and-skills'
import { tallyMeeting } from '../../state/console/census'
import { earn, pay } from '../../state/money/purse'
import { nextShow } from '../../state/phone/singer'
import { rememberShow } from '../../state/story/highlights'
import { LYRICS, TABLE_TALKS } from '../../texts/story/receipts'
import { emote, floatSum, remark } from '../moving/bubbles'
import { perform, takeSpot } from '../moving/moves'
import { standsAt } from '../moving/spots'
import { awaitCompanion, companionHere } from '../together/company'
import { inTurns, writeFeast } from '../together/shared-events'
import { befriend, meet } from '../together/talk'
import { seconds, type Script } from './play'

export const drink: Script = function* ({ stage, me, pastime, card }) {
  yield* takeSpot(stage, me, pastime)
  const item_id = nextFor(me, 'drinks', DRINK_LIST)
  const { name, price } = itemOf(item_id)
  pay(stage, me, price, { kind: 'bar_drink', party: BAR, card: card.card_id, what: name })
  floatSum(stage, me, -price)
  feelIt(stage, me)
  me.drinks.tasted = [...new Set([...me.drinks.tasted, item_id.replace('tpl:drink.', '')])]
  yield* perform(stage, me, [{ action: 'eat_drink', item_id, at: standsAt(me) }, 2])
}

const TIPS = 14

export const sing: Script = function* ({ stage, world, me, pastime, card }) {
  yield* takeSpot(stage, me, pastime)
  yield* awaitCompanion(world, me)
  const companion = companionHere(world, me)
  if (companion) meet(stage, me, companion)
  yield* remark(
    stage,
    me,
    LYRICS.map((line) => ({ speaker: me, text: line[world.locale] })),
  )
  emote(stage, me, 'note')
  yield seconds(4)
  // Must be called before the tips are paid. After that, `nextShow` returns next week's show.
  const { status, fee } = nextShow(world, me, world.locale)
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

const DUMPLINGS = 'tpl:food.dumplings'

export const feast: Script = function* ({ stage, world, me, pastime, card }) {
  yield* takeSpot(stage, me, pastime)
  yield* awaitCompanion(world, me)
  const companion = companionHere(world, me)
  const said = companion ? inTurns(world, companion, me, nextFor(me, 'table talks', TABLE_TALKS)) : []
  writeFeast(stage, me, card, companion ? [companion] : [], said)
  if (companion) befriend(stage, me, companion)
  if (companion) befriend(stage, companion, me)
  yield* remark(stage, me, said)
  if (companion) tallyMeeting(world, 'feast', me.id, companion.id)
  const { name: what, price } = itemOf(DUMPLINGS)
  const sum = price * (companion ? 2 : 1)
  pay(stage, me, sum, { kind: 'feast_cost', party: RESTAURANT, card: card.card_id, what, meal: DUMPLINGS })
  floatSum(stage, me, -sum)
}
