/** Text messages between a player's resident and its neighbours, who write at fixed times. */
import { placeName } from '../../catalogue/places/city-plan'
import { COURTYARD, PARK } from '../../catalogue/places/places'
import { DAY, HOUR, MINUTE } from '../../ground/game-time'
import { nextFor, type Stage } from '../../ground/stage'
import { callName, fill, say } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { CLOSE_FRIENDS } from '../../texts/people/talks'
import { EXCHANGES, WELCOME } from '../../texts/phone/neighbours-texts'
import { isOutOfReach } from '../body/troubles'
import { newNumberIn } from '../money/ledger'
import { CLOSE_AFTER, countTalks, localsOf, penFriendOf } from '../people/friends'
import { tellCore, tellPhone } from '../shown/tell'
import { remember, write } from '../story/story'
import { isRoundDue } from './group-chats'
import { readTexts, receiveText, sendText } from './texts'

const WRITING_HOURS = [9.5, 13.5, 18.5]
const READ_AFTER = 45 * MINUTE
const THINKING_IT_OVER = 20 * HOUR

export function welcomeByText(world: World, me: Resident, greeter: Resident, other: Resident) {
  const postcard = { ...WELCOME.postcard, label: placeName(COURTYARD) }
  receiveText(world, me, greeter.id, say('', ''), { place: COURTYARD, postcard })
  sendText(world, me, greeter.id, WELCOME.thanks)
  receiveText(world, me, other.id, WELCOME.photo, { place: PARK })
  readTexts(world, me)
  const from_role_name = penFriendOf(world, me)!.name
  const request = { request_id: newNumberIn(world), from_role_name, target_bond_type: 'close_friend' }
  me.details.pending_relationship_requests = [request]
}

/** Updates the text messages of a player's resident. Called every half hour of game time. */
export function chatter(stage: Stage, me: Resident, now: number) {
  const isSilent = me.owner === null || me.vitals.strain === 'sleep' || isOutOfReach(me)
  const changes = isSilent ? [] : [readAndAnswer, hearFromFriend, answerRequest]
  const changed = changes.filter((change) => change(stage, me, now))
  if (changed.length || isRoundDue(now)) tellPhone(stage, me)
}

function readAndAnswer({ world }: Stage, me: Resident, now: number): boolean {
  const due = me.texts.filter(({ to, readAt, at }) => to === me.id && readAt === null && at + READ_AFTER <= now)
  for (const text of due) {
    text.readAt = now
    const answer = EXCHANGES.find(([asked]) => asked.en === text.content.en)?.[1]
    if (answer) sendText(world, me, text.from, answer)
  }
  return due.length > 0
}

function hearFromFriend({ world }: Stage, me: Resident, now: number): boolean {
  if (!WRITING_HOURS.includes((now % DAY) / HOUR)) return false
  const isWithIt = ({ id, scene }: Resident) => id === me.companion || scene === me.scene
  const known = localsOf(world).filter(
    (other) => !isWithIt(other) && (other.id in me.friends || me.texts.some(({ from }) => from === other.id)),
  )
  if (known.length) receiveText(world, me, nextFor(me, 'writers', known).id, nextFor(me, 'exchanges', EXCHANGES)[0])
  return known.length > 0
}

function answerRequest(stage: Stage, me: Resident, now: number): boolean {
  const [request] = me.details.pending_relationship_requests ?? []
  if (!request || now < me.arrivedAt + THINKING_IT_OVER) return false
  const friend = localsOf(stage.world).find(({ name }) => name === request.from_role_name)
  if (friend && !me.friends[friend.id]) return false // answers only after the two have met
  me.details.pending_relationship_requests = []
  if (friend) {
    friend.friends[me.id] = countTalks(stage.world, me, friend, Math.max(CLOSE_AFTER, me.friends[friend.id] ?? 0))
    receiveText(stage.world, me, friend.id, WELCOME.befriended)
    const { locale } = stage.world
    const words = { name: callName(me.name, locale), friend: callName(friend.name, locale) }
    write(stage, me, null, { notice: { record_type: 'event_output', content: fill(WELCOME.saidYes, words) } })
    remember(stage, me, { group: 'relationship', text: fill(CLOSE_FRIENDS, { you: friend.name }) })
    tellCore(stage, friend)
  }
  tellCore(stage, me)
  return true
}
