import { mapOf } from '../../catalogue/places/city-plan'
import { byNature, nextFor, type Life, type Stage } from '../../ground/stage'
import { anchorOf } from '../../ground/stances'
import { say } from '../../ground/words'
import type { Resident } from '../../memory'
import { tellCore } from '../../state/shown/tell'
import { chosenDish, cook, eat } from '../../state/things/cooking'
import { COMPANY_WANTED, ON_ITS_OWN, UNTIL_TOMORROW, WELCOMES } from '../../texts/newcomers/tour'
import type { Stance } from '../../texts/pastimes/pastime'
import { TEA_TALKS } from '../../texts/story/receipts'
import { hasFreeHours } from '../day/hours'
import { act } from '../moving/beats'
import { emote, remark, toast } from '../moving/bubbles'
import { perform, takeSpot, usePhone, walk } from '../moving/moves'
import { catsCorner } from '../moving/regulars-and-pets'
import { besideOf, standsAt, walkingTime } from '../moving/spots'
import { greeterFor } from '../newcomers/tour'
import { makeDish, spoilDish, startCooking } from '../receipts/in-the-kitchen'
import * as onPhone from '../receipts/on-the-phone'
import type { RecordedAction } from '../receipts/recorded-action'
import { ask, awaitCompanion, companionHere } from '../together/company'
import { aNeighbour, inTurns, writeChat, writeGift } from '../together/shared-events'
import { befriend, meet } from '../together/talk'
import { linger, seconds, type Play, type Script } from './play'

const standingBy = (by: RegExp): Stance => ({ can: 'stand', by, body: 'idle', quiet: true })
const AT_THE_STOVE: Stance = { can: 'cook', by: /stove/, body: { work: 'chef' } }

export const unpack: Script = function* (play) {
  const { stage, world, me, doing } = play
  for (const [by, item_id] of [
    [/shoe_bench/, 'gift_box'],
    [/sofa/, 'book'],
  ] as const) {
    yield* takeSpot(stage, me, standingBy(by))
    yield* perform(stage, me, [{ action: 'pickup', item_id }, 1.4])
  }
  yield* takeSpot(stage, me, { can: 'wash', by: /sink/, body: { work: 'cleaning' } })
  if (me.details.tasks?.length) {
    me.details.tasks = []
    tellCore(stage, me)
    toast(stage, me, say('Unpacked, more or less.', '箱子拆得差不多了。'))
  }
  if (doing.onTour === undefined) return
  yield* linger(play, 0.2) // so that the neighbour arrives when tea begins, not before
  ask(me, greeterFor(world, me), 'dropIn', me.home)
}

export const petCat: Script = function* (play) {
  yield* greetCat(play)
  yield* takeSpot(play.stage, play.me, play.pastime)
}

function* greetCat({ stage, world, me }: Play): Life {
  const cat = me.details.cats?.[0]?.actor_id
  const beside = cat && besideOf(world, me, catsCorner(mapOf(world, me.place)))
  if (!cat || !beside) return
  yield* walk(stage, me, anchorOf(beside))
  emote(stage, me, 'heart', cat)
  yield* perform(stage, me, [{ action: 'idle', face_actor_id: cat }, 0.3], [{ action: 'pickup', item_id: 'fish' }, 1.6])
}

function* handOverPresent(stage: Stage, giver: Resident, receiver: Resident): Life {
  const { scene } = giver
  const back = standsAt(giver) ?? anchorOf(undefined)
  const way = walkingTime(stage.world, giver, back, standsAt(receiver))
  act(stage, giver, [
    { scene, body: { action: 'run', to_anchor: { kind: 'actor', actor_id: receiver.id } } },
    { scene, body: { action: 'gift', receiver_actor_id: receiver.id, item_id: 'gift_box' }, duration_ms: 1500 },
    { scene, body: { action: 'walk', to_anchor: back } },
  ])
  yield way + seconds(0.5)
  emote(stage, receiver, 'heart')
  yield way + seconds(1)
}

export const tea: Script = function* (play) {
  const { stage, world, me, doing, pastime } = play
  yield* greetCat(play)
  yield* takeSpot(stage, me, pastime)
  yield* awaitCompanion(world, me)
  const companion = companionHere(world, me)
  const item = nextFor(me, 'presents', ['tpl:food.biscuits', 'tpl:food.lemonade'])
  if (!companion) {
    const neighbour = aNeighbour(world, me)
    writeGift(stage, me, neighbour, item) // the scene doesn't show this present, because no neighbour is there
    return meet(stage, me, neighbour)
  }
  yield* handOverPresent(stage, companion, me)
  const card = writeGift(stage, me, companion, item)
  const welcome = byNature(me, 'welcome', WELCOMES)
  const isLoner = COMPANY_WANTED[String(me.tags.social)] === 0
  const ending = !hasFreeHours(me, world.time) ? UNTIL_TOMORROW : isLoner ? ON_ITS_OWN : welcome.slice(4)
  const greeting = [...welcome.slice(0, 4), ...ending]
  const said = inTurns(
    world,
    companion,
    me,
    doing.onTour === undefined ? nextFor(me, 'tea talks', TEA_TALKS) : greeting,
  )
  writeChat(stage, me, card, companion, said)
  befriend(stage, me, companion)
  befriend(stage, companion, me)
  yield* remark(stage, me, said)
  yield seconds(2) // time to read the last words, before the next activity begins with a new thought
}

/**
 * A script for what a resident does on its phone, such as buying scratch cards. The resident first stands and uses the
 * phone. Then `action` writes the result, and the resident takes the pastime's own pose.
 */
const onThePhone = (action: (play: Play) => RecordedAction): Script =>
  function* (play) {
    const { stage, world, me, pastime, card } = play
    yield* takeSpot(stage, me, { ...pastime, ...standingBy(pastime.by ?? /table/) })
    yield* usePhone(stage, me, 4)
    const before = me.money
    action(play)(stage, me, card)
    if (me.money !== before) emote(stage, me, me.money > before ? 'money' : 'gem')
    yield seconds(2)
    yield* takeSpot(stage, me, pastime, { near: companionHere(world, me) })
  }

export const draw = onThePhone(() => onPhone.draw)
export const tickets = onThePhone(() => onPhone.tickets)
export const phone = onThePhone(({ me }) =>
  nextFor(
    me,
    'phone',
    me.owner === null
      ? [onPhone.idlePhone, onPhone.guide]
      : [onPhone.idlePhone, onPhone.draw, onPhone.guide, onPhone.tickets],
  ),
)

export const cookFirst: Script = function* (play) {
  const { stage, me, doing, pastime, card } = play
  yield* takeSpot(stage, me, AT_THE_STOVE)
  startCooking(stage, me, card)
  yield* linger(play, 0.25)
  const cooked = cook(stage, me, chosenDish(doing.words))
  if (cooked) eat(stage, me, cooked)
  yield* takeSpot(stage, me, pastime)
}

/** Every other time, the baking fails. On a newcomer's tour, the resident tries twice: only the second try succeeds. */
export const bake: Script = function* (play) {
  const { stage, world, me, doing, card } = play
  yield* takeSpot(stage, me, AT_THE_STOVE)
  const tries = doing.onTour === undefined ? [nextFor(me, 'baking', [makeDish, spoilDish])] : [spoilDish, makeDish]
  for (const outcome of tries) {
    yield* linger(play, 0.8 / tries.length, 6)
    outcome(stage, me, card)
    emote(stage, me, outcome === makeDish ? 'exclaim_yellow' : 'boom')
  }
  yield seconds(2)
  const taster = Object.values(world.residents).find(
    (other) => other !== me && other.scene === me.scene && other.body.action === 'sit',
  )
  if (taster && tries.includes(makeDish)) yield* handOverPresent(stage, me, taster)
}

export const bath: Script = function* (play) {
  const { stage, me, pastime } = play
  yield* takeSpot(stage, me, { ...pastime, body: 'bathe' })
  yield* linger(play, 0.3)
  if (me.body.action === 'bathe') act(stage, me, [], { ...me.body, action: 'soak' })
}

/** The scene can show reading only briefly and only standing, so the resident reads before it sits down. */
export const browse: Script = function* ({ stage, me, pastime }) {
  yield* takeSpot(stage, me, { can: 'read', by: /bookcase/, body: 'idle', quiet: true })
  yield* perform(stage, me, [{ action: 'read' }, 4], [{ action: 'idle' }, 0.6], [{ action: 'read' }, 5])
  yield* takeSpot(stage, me, pastime)
}
