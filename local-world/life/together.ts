/** What two residents do together, as the story of either tells it. Without a neighbour, a regular stands in. */
import type { CombatAction, CombatResultDetail, CombatSide } from '@/game/core/story/details'
import type { FeedRecord } from '@/game/core/story/log-records'
import { give } from '../books/bag'
import { tallyMeeting } from '../books/census'
import { newId, openCard, writePhase } from '../books/story'
import { nameOf } from '../catalogue/items'
import { between, pick, roll } from '../ground/chance'
import { next, type Stage } from '../ground/stage'
import { callName, fill, say, type Pair } from '../ground/words'
import type { KeptCard, Resident, World } from '../memory'
import { EXCUSES } from '../texts/news'
import { AFTERMATH, MOVES, VERDICT } from '../texts/receipts'
import type { Said } from './signs'

/**
 * Writes the scenes that two people share into the story of one resident: chats, presents,
 * invitations, meals and sparring. Small builders such as speech, told and answer turn words into
 * feed records, and the write functions put them as one phase on a card. Most of these get their
 * card from the caller, but writeGift opens its own. Since the other side needs only an id and a
 * name, it can be somebody who is not a resident. A fight is worked out in full by fight before
 * writeFight records it.
 */
export type Somebody = Pick<Resident, 'id' | 'name'>

/**
 * The text is already in one language, unlike the pairs that told takes.
 */
export interface Line {
  speaker: Somebody
  text: string
}

const speech = ({ speaker, text }: Line): FeedRecord => ({
  record_type: 'shared_ctx_result',
  kind: 'speech',
  speaker_id: speaker.id,
  speaker_name: speaker.name,
  speech_content: text,
  content: text,
})

const told = (content: Pair): FeedRecord => ({ record_type: 'shared_ctx_result', content })

const answer = ({ id, name }: Somebody, status: 'accepted' | 'declined'): FeedRecord => ({
  record_type: 'shared_ctx_result',
  kind: 'participant_response',
  role_id: id,
  role_name: name,
  status,
  content: name,
})

/**
 * The const assertion keeps kind as a literal type, which a plain string would lose.
 */
const shared = (context_type: string, name: Pair) => ({ kind: 'shared_context' as const, context_type, name })

/** They take turns; `first` begins. */
export function inTurns({ locale }: World, first: Resident, second: Resident, lines: Pair[]): Said[] {
  // The names are fixed for the whole talk: {me} means the first speaker even in lines that the
  // second one says.
  const names = { me: callName(first.name, locale), you: callName(second.name, locale) }
  return lines.map((line, index) => ({ speaker: index % 2 ? second : first, text: fill(line, names)[locale] }))
}

export const chatTitle = ({ locale }: World, other: Somebody) =>
  fill(say('A chat with {you}', '和{you}聊天'), { you: callName(other.name, locale) })

export const writeChat = (stage: Stage, me: Resident, card: KeptCard, other: Somebody, said: Line[]) =>
  writePhase(stage, me, card, shared('conversation', chatTitle(stage.world, other)), said.map(speech))

/** On a card of its own, which the giver began. */
export function writeGift(stage: Stage, me: Resident, giver: Somebody, item: string): KeptCard {
  const { world } = stage
  const words = { who: callName(giver.name, world.locale), name: callName(me.name, world.locale), item: nameOf(item) }
  const title = fill(say('A present from {who}', '{who}送的礼物'), words)
  const card = openCard(stage, me, { aggregate: newId(world, 'gift'), title, initiator: giver })
  // The present is handed over as well as told, so writing this entry again gives the item again.
  give(stage, me, item, 1, 'received')
  tallyMeeting(world, 'give', giver.id, me.id)
  writePhase(stage, me, card, shared('give', say('A present', '礼物')), [
    told(fill(say('{who} holds out a box with too much ribbon.', '{who}递过来一个盒子，丝带缠得有点多。'), words)),
    told(fill(say('{name} receives: **{item}**.', '{name}收到了**{item}**。'), words)),
  ])
  return card
}

/** Two are asked, and one of them never can. */
export function writeInvitation(stage: Stage, me: Resident, card: KeptCard, asking: Pair, guest?: Somebody) {
  const { world } = stage
  // Leaves out the resident, the guest who accepts, and anybody who has a player, so no player's
  // resident is made to refuse.
  const others = Object.values(world.residents).filter(
    ({ id, owner }) => id !== me.id && id !== guest?.id && owner === null,
  )
  // With nobody left to ask, both the refusal and its excuse are dropped from the entry.
  const excused = others.length ? next(me, 'excused', others) : null
  writePhase(stage, me, card, shared('invite_out', say('Who is coming?', '谁来？')), [
    told(fill(asking, { name: callName(me.name, world.locale) })),
    ...(guest ? [answer(guest, 'accepted')] : []),
    ...(excused
      ? [
          answer(excused, 'declined'),
          told(fill(next(me, 'excuses', EXCUSES), { who: callName(excused.name, world.locale) })),
        ]
      : []),
  ])
}

export function writeFeast(stage: Stage, me: Resident, card: KeptCard, guests: Somebody[], said: Line[]) {
  const served = told(say('The bowls arrive, and then the bowls for the bowls.', '菜上来了，盘子摞着盘子。'))
  // The resident counts as present too, so an empty list of guests still gives a table for one.
  const present = [me, ...guests].map((who) => answer(who, 'accepted'))
  writePhase(stage, me, card, shared('feast', say('At table', '开饭')), [...present, served, ...said.map(speech)])
}

const HP = 40

/** `me` is the first side. */
export function fight(world: World, me: Resident, other: Somebody): CombatResultDetail {
  const hp = { first: HP, second: HP }
  const actions: CombatAction[] = []
  // Even turns belong to the first side. The test after each blow ends the fight as soon as one
  // side is at 0, so both can never fall together.
  for (let turn = 0; hp.first > 0 && hp.second > 0; turn++) {
    const [actor_side, target_side]: [CombatSide, CombatSide] = turn % 2 ? ['second', 'first'] : ['first', 'second']
    // One roll settles the kind of blow: below 0.2 it misses, above 0.85 it counts double, and
    // otherwise it is plain.
    const luck = roll(world)
    // Rounded after doubling, so 9.6 becomes 10 as a plain blow and 19 as a double one. The cap
    // keeps health from going below 0: with 5 left, a blow of 10 does 5.
    const damage = Math.min(hp[target_side], luck < 0.2 ? 0 : Math.round(between(world, 7, 12) * (luck > 0.85 ? 2 : 1)))
    const target_hp_after = (hp[target_side] -= damage)
    // The end is tested first, so a double blow that finishes the fight is called decisive and not
    // critical.
    const outcome = !target_hp_after ? 'decisive' : !damage ? 'miss' : luck > 0.85 ? 'critical' : 'hit'
    actions.push({
      action_index: turn + 1,
      actor_side,
      target_side,
      skill_name: pick(world, MOVES),
      damage,
      target_hp_after,
      outcome,
    })
  }
  // Exactly one side has health left here, so the first of the two names is the winner's.
  const [winner, loser] = (hp.first > 0 ? [me, other] : [other, me]).map(({ name }) => callName(name, world.locale))
  const names = { winner: winner!, loser: loser! }
  const fighter = (side: CombatSide, { id, name }: Somebody, against: CombatSide) => ({
    side,
    name,
    role_id: id,
    hp_remaining: hp[side],
    max_hp: HP,
    damage_dealt: HP - hp[against],
  })
  return {
    kind: 'combat_result',
    context: 'friendly_spar',
    summary: fill(VERDICT, names),
    action_count: actions.length,
    winner_side: hp.first > 0 ? 'first' : 'second',
    actors: [fighter('first', me, 'second'), fighter('second', other, 'first')],
    actions,
    aftermath: AFTERMATH.map((line) => fill(line, names)),
  }
}

/**
 * Takes a finished result and rolls nothing, so the summary and the list of blows come from the
 * same fight.
 */
export const writeFight = (
  stage: Stage,
  me: Resident,
  card: KeptCard,
  other: Somebody,
  result_detail: CombatResultDetail,
) =>
  writePhase(stage, me, card, shared('sparring', say('Gloves on', '戴上拳套')), [
    answer(other, 'accepted'),
    { record_type: 'shared_ctx_result', content: result_detail.summary, result_detail },
  ])
