import type { GroupStep } from '@/game/core/playback/beats'
import { pick, roll } from '../../ground/chance'
import { DAY, HOUR, MINUTE, PACE } from '../../ground/game-time'
import { nextFor, type Life, type Stage } from '../../ground/stage'
import { distance } from '../../ground/stances'
import { callName, fill, say, type Pair } from '../../ground/words'
import type { Highlight, Resident, World } from '../../memory'
import { tallyMeeting } from '../../state/console/census'
import { CLOSE_AFTER, countTalks, FRIENDS_AFTER, knows } from '../../state/people/friends'
import { tellCore } from '../../state/shown/tell'
import { pastimeOf } from '../../state/shown/visible'
import { newId, openCard, remember, write } from '../../state/story/story'
import { personaOf } from '../../texts/people/personas'
import { CLOSE_FRIENDS, FIRST_REASONS, REASONS, TALKS, type Talk } from '../../texts/people/talks'
import { NEW_FACES, PAUSES } from '../../texts/story/around'
import { pause } from '../day/pauses'
import { actTogether } from '../moving/beats'
import { readingMs, type Said } from '../moving/bubbles'
import { isInBedroom, pointAt } from '../moving/spots'
import { chatTitle, inTurns, writeChat, type Somebody } from './shared-events'

const isOpen = (me: Resident) => {
  const pastime = pastimeOf(me)
  return Boolean(
    pastime &&
    !pastime.quiet &&
    me.doing?.pausedUntil === null &&
    !me.doing.script &&
    me.doing.onTour === undefined &&
    !me.host &&
    !me.leaving,
  )
}

const EARSHOT = 320 // px

function isWithinEarshot(world: World, me: Resident, other: Resident): boolean {
  const [mine, theirs] = [pointAt(world, me), pointAt(world, other)]
  return !mine || !theirs || (distance(mine, theirs) < EARSHOT && !isInBedroom(mine) && !isInBedroom(theirs))
}

/** Now and then returns somebody nearby who has time to talk, otherwise null. */
export function somebodyToTalkTo(world: World, me: Resident): Resident | null {
  if (!isOpen(me) || isQuiet(world, me)) return null
  const others = Object.values(world.residents).filter(
    (other) =>
      other !== me &&
      other.scene === me.scene &&
      isOpen(other) &&
      !isQuiet(world, other) &&
      world.time - (me.marks[lastTalk(other)] ?? -DAY) > 2.5 * HOUR &&
      isWithinEarshot(world, me, other),
  )
  const chance = me.home === me.place ? 0.08 : 0.16
  return others.length && roll(world) < chance ? nextFor(me, 'company', others) : null
}

const isQuiet = ({ time }: World, { marks }: Resident) => time < (marks[QUIET] ?? 0)
const QUIET = 'quiet until'
const lastTalk = (other: Resident) => `talked ${other.id}`

function chooseTalk(world: World, me: Resident, other: Resident, areStrangers: boolean): Talk {
  const met = me.friends[other.id] ?? 0
  const hour = (world.time % DAY) / HOUR
  const eat = [me, other].every((who) => pastimeOf(who)?.body === 'eat')
  const hasNews = met > 0 && me.news < personaOf(me).news.length && me.marks[NEWS_DAY] !== Math.floor(world.time / DAY)
  const tellsNews = hasNews && roll(world) < 0.6
  const fits = ({ hours, weather, at, strangers, friends, eating, news }: Talk) =>
    Boolean(strangers) === areStrangers &&
    (!hours || (hour >= hours[0] && hour < hours[1])) &&
    (!weather || weather === world.weather) &&
    (!at || at === me.place) &&
    (!friends || met > 3) &&
    (!eating || eat) &&
    Boolean(news) === tellsNews
  const fitting = TALKS.filter(fits)
  const fewest = Math.min(...fitting.map((talk) => heard(me, talk) + heard(other, talk)))
  const chosen = pick(
    world,
    fitting.filter((talk) => heard(me, talk) + heard(other, talk) === fewest),
  )
  for (const who of [me, other]) who.turns[talkId(chosen)] = heard(who, chosen) + 1
  return chosen
}

const NEWS_DAY = 'news day'
const talkId = (talk: Talk) => `talk ${TALKS.indexOf(talk)}`
const heard = ({ turns }: Resident, talk: Talk) => turns[talkId(talk)] ?? 0

export function* talk(stage: Stage, me: Resident, other: Resident): Life {
  const { world } = stage
  const { locale } = world
  const names = { me: callName(me.name, locale), you: callName(other.name, locale) }
  const areStrangers = !knows(world, me, other) && !knows(world, other, me)
  const said = inTurns(world, me, other, wordsOf(world, me, chooseTalk(world, me, other, areStrangers)))
  const seconds = said.reduce((sum, { text }) => sum + readingMs(text) / 1000, 1) * PACE
  const event = { aggregate: newId(world, 'talk'), initiator: me }
  const cardFor = (who: Resident, partner: Resident) =>
    openCard(stage, who, { ...event, title: chatTitle(world, partner) })

  const greeting = areStrangers ? NEW_FACES : PAUSES
  turnTo(stage, me, other, seconds, greeting)
  turnTo(stage, other, me, seconds, greeting)
  const card = cardFor(me, other)
  const why = areStrangers ? nextFor(me, 'first reasons', FIRST_REASONS) : nextFor(me, 'talk reasons', REASONS)
  write(stage, me, card, { decision: { reason: fill(why, names)[locale], mood: say('talkative', '想聊天')[locale] } })
  speak(stage, [me, other], said)
  // Written all at once: otherwise a restart during the talk would leave half of it in the stories.
  writeChat(stage, me, card, other, said)
  writeChat(stage, other, cardFor(other, me), me, said)
  tallyMeeting(world, 'conversation', me.id, other.id)
  befriend(stage, me, other)
  befriend(stage, other, me)
  yield seconds
}

function turnTo(stage: Stage, me: Resident, other: Resident, seconds: number, lines: Pair[]) {
  const { locale, time } = stage.world
  const names = { name: callName(me.name, locale), you: callName(other.name, locale) }
  const why = nextFor(me, lines === PAUSES ? 'pauses' : 'new faces', lines)
  const description = fill(say('Talking with {you}', '和{you}聊天'), { you: other.name })
  pause(stage, me, seconds, { type: 'SpeakActivity', description }, fill(why, names))
  me.marks[lastTalk(other)] = time
  me.marks[QUIET] = time + 25 * MINUTE
}

/** Shows a talk in the scene. The steps set no `body`, so that seated residents stay seated. */
function speak(stage: Stage, both: [Resident, Resident], said: Said[]) {
  const steps = said.map(({ speaker: { id, scene, place }, text }): GroupStep => {
    const dialogue = { speaker_id: id, text, tone: 'speech', audience: { kind: 'place', place_id: place } } as const
    return { tracks: { [id]: { scene, duration_ms: readingMs(text), dialogue } } }
  })
  actTogether(stage, both, steps)
}

function wordsOf(world: World, me: Resident, { lines, news }: Talk): Pair[] {
  if (!news) return lines
  const [told, answer] = personaOf(me).news[me.news]!
  me.news += 1
  me.marks[NEWS_DAY] = Math.floor(world.time / DAY)
  return lines.map((line) => (line.en === '{news}' ? told : line.en === '{answer}' ? answer : line))
}

/** Makes two residents acquainted if they aren't. Ignores people who are only figures in the scene (`regulars.ts`). */
export function meet(stage: Stage, me: Resident, { id }: Somebody) {
  const other = stage.world.residents[id]
  if (!other || me.friends[id]) return
  befriend(stage, me, other)
  befriend(stage, other, me)
}

export function befriend(stage: Stage, me: Resident, other: Resident) {
  const first = knows(stage.world, me, other)
    ? say('In person at last: {you}', '终于见到了本人：{you}')
    : say('Got to know {you}', '认识了{you}')
  const talks = countTalks(stage.world, me, other, (me.friends[other.id] ?? 0) + 1)
  if (talks === 1) {
    addHighlight(first, 'meetings')
    tellCore(stage, me)
  }
  if (talks === FRIENDS_AFTER) addHighlight(say('{you} is a friend by now', '和{you}成了朋友'), 'friendships')
  if (talks === CLOSE_AFTER) addHighlight(CLOSE_FRIENDS)
  function addHighlight(text: Pair, series?: Highlight['series']) {
    remember(stage, me, { group: 'relationship', series, text: fill(text, { you: other.name }) })
  }
}
