/*
 * Plays errands in shops, paid services, a waiter's rounds and a visit to the doctor. Each script
 * strings together walks, short gestures and pauses. Where something is bought or a service
 * delivered, one call does it after the browsing or waiting, so a script stopped earlier leaves it
 * undone, while a hurried one still reaches it.
 */
import { SHOPPING_STREET } from '../../catalogue/places/places'
import { nextFor } from '../../ground/stage'
import { anchorOf } from '../../ground/stances'
import { buy } from '../../state/things/shopping'
import type { Stance } from '../../texts/pastimes/pastime'
import { GRANNY_GU } from '../../texts/people/regulars'
import { emote, floatSum } from '../moving/bubbles'
import { perform, takeSpot, walk } from '../moving/moves'
import { besideOf, pointAt, takenSpots } from '../moving/spots'
import { buyGroceries } from '../receipts/groceries'
import * as looks from '../receipts/hair-and-clothes'
import type { RecordedAction } from '../receipts/recorded-action'
import { awaitCompanion } from '../together/company'
import { inTurn, linger, seconds, timeLeft, type Script } from './play'

/**
 * In `bodyFor`, `quiet` means a pick among all matching spots, not just the three nearest to other
 * people.
 */
const shopping = (by: RegExp): Stance => ({ can: 'shop', by, body: 'idle', quiet: true })

/**
 * The cabbage and the apple are only gestures. `buyGroceries` isn't told of them and works from
 * the card.
 */
export const groceries: Script = function* ({ stage, world, me, card }) {
  for (const [by, item_id] of [
    [/greens/, 'cabbage'],
    [/market_table/, 'apple'],
  ] as const) {
    yield* takeSpot(stage, me, shopping(by), { gait: 'push_cart' })
    yield* awaitCompanion(world, me) // on a newcomer's tour, the guide talks here
    yield* perform(stage, me, [{ action: 'pickup', item_id }, 1.4])
  }
  yield* takeSpot(stage, me, shopping(/^pay/), { gait: 'push_cart' })
  yield seconds(2)
  buyGroceries(stage, me, card)
}

/** A script for a service such as a haircut. Near the end, `action` takes the price, and delivers the service. */
const served = (action: RecordedAction): Script =>
  function* (play) {
    const { stage, me, pastime, card } = play
    yield* takeSpot(stage, me, pastime)
    // Waits for 70% of the time left, but at least 9 s: 42 s of 60, and 9 s of 10. When hurried,
    // the wait is skipped and the action still runs.
    yield* linger(play, 0.7, 9)
    action(stage, me, card)
    emote(stage, me, 'heart')
    yield seconds(3)
  }

export const haircut = served(looks.haircut)
export const dressmaking = served(looks.tailoring)

export const makeover: Script = function* ({ stage, me, pastime, card }) {
  yield* takeSpot(stage, me, pastime)
  yield* perform(stage, me, [{ action: 'pickup' }, 1], [{ action: 'idle', direction: 'down' }, 1])
  emote(stage, me, 'question_yellow')
  yield seconds(2)
  yield* takeSpot(stage, me, shopping(/dresser/))
  yield* perform(stage, me, [{ action: 'idle', direction: 'down' }, 1])
  looks.styling(stage, me, card)
  const twirl = (['down', 'left', 'up', 'right'] as const).map((direction) => ({ action: 'idle', direction }) as const)
  // Four turns of 0.4 s and a last look of 3 s make 4.6 s. The return type is spelled out because
  // `map` would otherwise infer arrays, not pairs of body and time.
  yield* perform(stage, me, ...twirl.map((body): [typeof body, number] => [body, 0.4]), [twirl[0]!, 3])
}

const OFF_THE_CLOTH = 52 // px from the seller, so that nobody stands on the goods

export const stall: Script = function* ({ stage, world, me, pastime, card }) {
  // Without a point beside the seller, the walk, the wait for a companion and the gestures are
  // left out, but the purchase below still takes place.
  const beside = besideOf(world, me, pointAt(world, me, { kind: 'target', id: GRANNY_GU.spot }), OFF_THE_CLOTH)
  if (beside) {
    yield* walk(stage, me, anchorOf(beside))
    yield* awaitCompanion(world, me) // on a newcomer's tour, the guide talks here
    emote(stage, me, 'coin', GRANNY_GU.id)
    yield* perform(
      stage,
      me,
      [{ action: 'idle', face_actor_id: GRANNY_GU.id }, 3],
      [{ action: 'pickup', item_id: 'chips' }, 1.4],
    )
  }
  const [line] = buy(stage, me, [['tpl:food.biscuits', 2]], {
    kind: 'stall_purchase',
    party: SHOPPING_STREET,
    card: card.card_id,
  })
  floatSum(stage, me, -line!.subtotal)
  yield* takeSpot(stage, me, pastime, { near: me })
}

/** Walks back and forth between the kitchen and the tables where somebody sits. */
export const serve: Script = function* (play) {
  const { stage, world, me, pastime } = play
  do {
    yield* takeSpot(stage, me, pastime)
    yield seconds(6)
    yield* perform(stage, me, [{ action: 'pickup', item_id: 'fish' }, 1.2])
    // Keeps the approach of each occupied spot where one can eat. Spots without an approach are
    // dropped, as there is no target to walk to.
    const tables = takenSpots(world, me).flatMap(({ approach, capabilities }) =>
      approach && capabilities.includes('eat') ? approach : [],
    )
    // With nobody at the tables, the round goes on without this walk, and the next gestures play
    // where the waiter already stands.
    if (tables.length) yield* walk(stage, me, { kind: 'target', id: nextFor(me, 'tables', tables) })
    yield* perform(stage, me, [{ action: 'pickup' }, 1], [{ action: 'idle' }, 3])
  } while (timeLeft(play) > 20)
}

/**
 * Half of the time goes to the waiting seats and all the rest to the second seat: with 60 s and no
 * walking, 30 s each.
 */
export const checkUp = inTurn(
  { can: 'rest', by: /^waiting_seats/, body: 'sit' },
  { can: 'rest', by: /^patient_0$/, body: 'sit' }, // across from the doctor
)
