/** A player asks the resident to part with things. It answers after a few minutes, and mostly agrees. */
import type { DeclutterKind, DeclutterQuota } from '@/app/api/player'
import { MIXER_COST } from '../../catalogue/businesses/shop-fittings'
import { CREATIONS } from '../../catalogue/things/dishes'
import { DRINKS } from '../../catalogue/things/drinks'
import { nameOf } from '../../catalogue/things/items'
import { SONGS } from '../../catalogue/things/songs'
import { MINUTE } from '../../ground/game-time'
import { refuse } from '../../ground/refusal'
import { refuseField } from '../../ground/request-fields'
import type { Stage } from '../../ground/stage'
import { callName, fill, say, type Pair } from '../../ground/words'
import type { Resident } from '../../memory'
import { dayOfInteractions } from '../account/allowances'
import { earn } from '../money/purse'
import type { Declutter } from '../records'
import { tellCore } from '../shown/tell'
import { newId, openCard, remember, write } from '../story/story'
import { add, unstow } from '../things/bag'

/**
 * What the requests need to know about one kind of thing. `held` is consulted twice, when the
 * player asks and again when the resident answers. `nameOf` and `drop` expect an id that is held
 * at that moment, so names have to be read before anything is dropped.
 */
interface Shelf {
  held(me: Resident): string[]
  nameOf(me: Resident, id: string): Pair
  drop(stage: Stage, me: Resident, id: string): void // removes the thing, and adds its reusable materials to the bag
  refund?: number // money for each thing
}

const A_DAY = 3 // how many requests the player can make each day
const MOST_TARGETS = 5
const THINKING = 5 * MINUTE
/**
 * Must not fall below A_DAY, because the daily quota is counted from the records that are kept.
 */
const REQUESTS_KEPT = 20
/**
 * Requests 3, 6 and 9 are declined; 1, 2, 4 and 5 are accepted.
 */
const EVERY_NTH_DECLINED = 3

/**
 * The id must belong to something in the bag; the assertion hides an undefined result otherwise.
 */
const garment = ({ bag }: Resident, id: string) => bag.find((held) => held.id === id)!
const without = (keys: string[], id: string) => keys.filter((key) => key !== id)

const SHELVES: Record<DeclutterKind, Shelf> = {
  clothing: {
    // Bag entries without an id become an empty list and so drop out; they can't be chosen.
    held: ({ bag }) => bag.flatMap(({ id }) => id ?? []),
    nameOf: (me, id) => nameOf(garment(me, id).template_id),
    // The piece is looked up before it leaves the bag, since its attribute decides afterwards
    // whether a cotton is given back.
    drop({ world }, me, id) {
      const piece = garment(me, id)
      unstow(world, me, piece, 1, 'discarded')
      if (piece.attribute) add(world, me, 'tpl:misc.cotton', 1, 'received')
    },
  },
  recipe: {
    held: ({ dishes }) => dishes,
    nameOf: (_, id) => CREATIONS[id]!.name,
    // Gives back half of each ingredient, rounded down: a need of 5 returns 2, a need of 3 returns
    // 1. A need of 1 would return 0, so it is skipped.
    drop({ world }, me, id) {
      me.dishes = without(me.dishes, id)
      for (const [item, quantity] of CREATIONS[id]!.needs)
        if (quantity > 1) add(world, me, item, quantity >> 1, 'received')
    },
  },
  song: {
    held: ({ songs }) => songs,
    nameOf: (_, id) => SONGS[id]!.title,
    // `void` discards the value of the assignment, so that the arrow function returns nothing, as
    // Shelf declares.
    drop: (_, me, id) => void (me.songs = without(me.songs, id)),
  },
  drink: {
    // Just the resident's own drinks are on this shelf. It is the one kind with a refund, half of
    // MIXER_COST for each drink, so two drinks bring back one full cost.
    held: ({ drinks }) => drinks.own,
    nameOf: (_, id) => DRINKS[id]!.name,
    drop: (_, { drinks }, id) => void (drinks.own = without(drinks.own, id)),
    refund: MIXER_COST / 2,
  },
}

const ANSWERS = {
  accepted: say('{name} takes a last look, and lets go: {things}.', '{name}最后看了一眼，放手了：{things}。'),
  declined: say('{name} thinks it over, and keeps it all: {things}.', '{name}想了又想，还是都留下了：{things}。'),
  nothing_left: say('{name} goes looking. It is all gone already.', '{name}找了一圈，东西早就不在了。'),
}

/**
 * Days are compared by createdAt, which is real time, and not by `at`, which is game time. Two
 * requests made today leave one.
 */
export const declutterQuota = ({ declutters }: Resident): DeclutterQuota => ({
  requests_left_today:
    A_DAY -
    declutters.filter(({ createdAt }) => dayOfInteractions(Date.parse(createdAt)) === dayOfInteractions()).length,
  max_targets: MOST_TARGETS,
})

/**
 * Records the request and returns its id; nothing is removed until answerDeclutter runs. The
 * checks come before the first change, so a refused request leaves no record and uses up none of
 * the quota.
 */
export function askToDeclutter(stage: Stage, me: Resident, kind: DeclutterKind, targets: string[]): string {
  const { world } = stage
  if (!targets.length || targets.length > MOST_TARGETS) refuseField('target_ids')
  // One missing thing is enough to refuse the whole request.
  if (!targets.every((id) => SHELVES[kind].held(me).includes(id)))
    refuse(400, 'Some of these are not theirs any more.', '其中有些已经不是角色的东西了。')
  // answerDeclutter looks at the last request alone, so a second open request would leave the
  // first without an answer for good.
  if (me.declutters.some(({ answer }) => !answer))
    refuse(409, 'Your last request is still waiting for an answer.', '上一个请求还在等答复。')
  if (declutterQuota(me).requests_left_today <= 0)
    refuse(429, 'No requests are left for today.', '今天的整理请求已经用完了。')
  // The number continues from the last record and not from the length of the list, which stops
  // growing at REQUESTS_KEPT. The 25th request therefore gets 25, and the rhythm of accepting and
  // declining goes on undisturbed.
  const request: Declutter = {
    id: newId(world, 'declutter'),
    number: (me.declutters.at(-1)?.number ?? 0) + 1,
    kind,
    targets,
    at: world.time,
    createdAt: new Date().toISOString(),
    answer: null,
  }
  me.declutters = [...me.declutters, request].slice(-REQUESTS_KEPT)
  tellCore(stage, me)
  return request.id
}

/** Answers the player's request when it is due, but not while the resident is asleep. */
export function answerDeclutter(stage: Stage, me: Resident) {
  const { world } = stage
  const request = me.declutters.at(-1)
  // Returning here leaves the answer null, so a later call tries again. A request that falls due
  // during sleep is answered by the first call after waking.
  if (!request || request.answer || world.time < request.at + THINKING || me.vitals.strain === 'sleep') return
  const shelf = SHELVES[request.kind]
  // Things may have gone since the player asked, so the targets are checked against the shelf
  // again.
  const there = request.targets.filter((id) => shelf.held(me).includes(id))
  const names = there.map((id) => shelf.nameOf(me, id))
  const things = say(names.map(({ en }) => en).join(', '), names.map(({ zh }) => zh).join('、'))
  // The remainder is 0 for every third number, which means declined. If nothing is left, that
  // outcome replaces the decision, but the request still counts in the numbering.
  const decision = request.number % EVERY_NTH_DECLINED ? 'accepted' : 'declined'
  const outcome = there.length ? decision : 'nothing_left'
  // Stays empty unless the resident accepts, so the loop, the refund and the memory below need no
  // check of the outcome.
  const removed = outcome === 'accepted' ? there : []
  const cash_refund = removed.length * (shelf.refund ?? 0)

  for (const id of removed) shelf.drop(stage, me, id)
  // Counts targets that were already gone, whatever the decision. With five targets and three
  // still there, it is 2; if the resident then declines, removed_count is 0 and the three kept
  // things appear in neither count.
  const skipped_count = request.targets.length - there.length
  request.answer = { outcome, removed_count: removed.length, skipped_count, cash_refund }
  // The card has to exist before the refund is paid, because the payment carries the card's id.
  const card = tellOfIt(stage, me, fill(ANSWERS[outcome], { name: callName(me.name, world.locale), things }))
  if (cash_refund) earn(stage, me, cash_refund, { kind: 'declutter_refund', party: 'city_events', card })
  if (removed.length) {
    remember(stage, me, {
      group: 'player',
      text: fill(say('Cleared out, as you asked: {things}', '照你说的清掉了{things}'), { things }),
    })
  }
  tellCore(stage, me)
}

/**
 * Opens a card for the event, writes one line into it, and returns the card's id so that the
 * refund can point to it.
 */
function tellOfIt(stage: Stage, me: Resident, content: Pair): string {
  const title = say('A clear-out', '断舍离')
  const card = openCard(stage, me, { aggregate: newId(stage.world, 'event'), title, initiator: me })
  write(stage, me, card, {
    phaseId: newId(stage.world, 'phase'),
    phase: { kind: 'event', name: title },
    items: [{ record_type: 'event_output', content }],
  })
  return card.card_id
}
