/** Writes the story entries for what residents do together: chats, presents, invitations and feasts. */
import type { FeedRecord } from '@/game/core/story/log-records'
import { nameOf } from '../../catalogue/things/items'
import { nextFor, type Stage } from '../../ground/stage'
import { callName, fill, say, type Pair } from '../../ground/words'
import type { KeptCard, Resident, World } from '../../memory'
import { tallyMeeting } from '../../state/console/census'
import { knows } from '../../state/people/friends'
import { newId, openCard, writePhase } from '../../state/story/story'
import { give } from '../../state/things/bag'
import { BIG_WEN } from '../../texts/people/regulars'
import { EXCUSES } from '../../texts/story/news'
import type { Said } from '../moving/bubbles'

export type Somebody = Pick<Resident, 'id' | 'name'>

export interface Line {
  speaker: Somebody
  text: string
}

export function aNeighbour(world: World, me: Resident): Somebody {
  const others = Object.values(world.residents).filter(
    (other) => other !== me && other.owner === null && other.id !== me.companion,
  )
  return others.length ? nextFor(me, 'neighbours', others) : { id: BIG_WEN.id, name: BIG_WEN.name[world.locale] }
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

export const answer = ({ id, name }: Somebody, status: 'accepted' | 'declined'): FeedRecord => ({
  record_type: 'shared_ctx_result',
  kind: 'participant_response',
  role_id: id,
  role_name: name,
  status,
  content: name,
})

export const shared = (context_type: string, name: Pair) => ({ kind: 'shared_context' as const, context_type, name })

export function inTurns({ locale }: World, first: Resident, second: Resident, lines: Pair[]): Said[] {
  const names = { me: callName(first.name, locale), you: callName(second.name, locale) }
  return lines.map((line, index) => ({ speaker: index % 2 ? second : first, text: fill(line, names)[locale] }))
}

export const chatTitle = ({ locale }: World, other: Somebody) =>
  fill(say('A chat with {you}', '和{you}聊天'), { you: callName(other.name, locale) })

export const writeChat = (stage: Stage, me: Resident, card: KeptCard, other: Somebody, said: Line[]) =>
  writePhase(stage, me, card, shared('conversation', chatTitle(stage.world, other)), said.map(speech))

/** Gives `me` the present, and adds a story card about it. */
export function writeGift(stage: Stage, me: Resident, giver: Somebody, item: string): KeptCard {
  const { world } = stage
  const words = { who: callName(giver.name, world.locale), name: callName(me.name, world.locale), item: nameOf(item) }
  const title = fill(say('A present from {who}', '{who}送的礼物'), words)
  const card = openCard(stage, me, { aggregate: newId(world, 'gift'), title, initiator: giver })
  give(stage, me, item, 1, 'received')
  tallyMeeting(world, 'give', giver.id, me.id)
  writePhase(stage, me, card, shared('give', say('A present', '礼物')), [
    told(fill(say('{who} holds out a box with too much ribbon.', '{who}递过来一个盒子，丝带缠得有点多。'), words)),
    told(fill(say('{name} receives: **{item}**.', '{name}收到了**{item}**。'), words)),
  ])
  return card
}

/** Tells of an invitation: the guest accepts, if there is one, and another neighbour declines. */
export function writeInvitation(stage: Stage, me: Resident, card: KeptCard, asking: Pair, guest?: Somebody) {
  const { world } = stage
  const others = Object.values(world.residents).filter(
    (other) => other.id !== guest?.id && other.owner === null && knows(world, me, other),
  )
  const excused = others.length ? nextFor(me, 'excused', others) : null
  writePhase(stage, me, card, shared('invite_out', say('Who is coming?', '谁来？')), [
    told(fill(asking, { name: callName(me.name, world.locale) })),
    ...(guest ? [answer(guest, 'accepted')] : []),
    ...(excused
      ? [
          answer(excused, 'declined'),
          told(fill(nextFor(me, 'excuses', EXCUSES), { who: callName(excused.name, world.locale) })),
        ]
      : []),
  ])
}

export function writeFeast(stage: Stage, me: Resident, card: KeptCard, guests: Somebody[], said: Line[]) {
  const served = told(say('The bowls arrive, and then the bowls for the bowls.', '菜上来了，盘子摞着盘子。'))
  const present = [me, ...guests].map((who) => answer(who, 'accepted'))
  writePhase(stage, me, card, shared('feast', say('At table', '开饭')), [...present, served, ...said.map(speech)])
}
