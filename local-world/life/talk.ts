/** Residents who sit in the same place sooner or later say something. */
import type { Beat, GroupStep } from '@/game/core/playback/records'
import type { FeedRecord } from '@/game/core/story/log-records'
import type { Resident, World } from '../memory'
import { NEW_FACES, PAUSES } from '../texts/around'
import { FIRST_REASONS, REASONS, TALKS, type Talk } from '../texts/talks'
import { callName, fill, say, type Pair } from '../words'
import { pick, roll } from './chance'
import { DAY, HOUR, MINUTE } from './game-time'
import { personaOf } from './hours'
import { tellCore } from './purse'
import { here, next, PACE, type Life, type Stage } from './stage'
import { newId, openCard, remember, write } from './story'
import { pastimeOf, tellStatus, visualState } from './visible'

/**
 * Lets two residents in the same scene strike up a talk, plays it and records it for both. Control
 * runs from company, which decides whether and with whom, to talk, which has chooseTalk find the
 * words, pauses both, sends the playback, yields for its length and then writes cards and
 * friendship. Timing and counts share the turns record of each resident, where one key may hold a
 * game time, another a day number or a tally. The exported pause and tellPhase need no talk and
 * work on the pastime in doing.
 */
const isOpen = (me: Resident) => {
  const pastime = pastimeOf(me)
  return Boolean(pastime && !pastime.quiet && me.doing?.pausedUntil === null && !me.leaving)
}

/** Somebody to talk to, if the moment is right. */
export function company(world: World, me: Resident): Resident | null {
  if (!isOpen(me) || isQuiet(world, me)) return null
  // The -DAY fallback puts a missing last talk a day before time zero, so somebody never talked to
  // passes the 2.5 hour test even when the world has just begun. Reading my side is enough,
  // because talk stamps both.
  const others = Object.values(world.residents).filter(
    (other) =>
      other !== me &&
      other.scene === me.scene &&
      isOpen(other) &&
      !isQuiet(world, other) &&
      world.time - (me.turns[lastTalk(other)] ?? -DAY) > 2.5 * HOUR,
  )
  // The roll is drawn afresh on each call, so how often people talk also depends on how often the
  // caller asks.
  const chance = me.home === me.place ? 0.08 : 0.16
  return others.length && roll(world) < chance ? next(me, 'company', others) : null
}

const isQuiet = ({ time }: World, { turns }: Resident) => time < (turns[QUIET] ?? 0)
const QUIET = 'quiet until'
const lastTalk = (other: Resident) => `talked ${other.id}`

function chooseTalk(world: World, me: Resident, other: Resident): Talk {
  const met = me.friends[other.id] ?? 0
  const hour = (world.time % DAY) / HOUR
  const eat = [me, other].every((who) => pastimeOf(who)?.body === 'eat')
  // News goes only to somebody met before, while some is left, and once per game day at most.
  // me.news is the index of the next untold piece.
  const hasNews = met > 0 && me.news < personaOf(me).news.length && me.turns[NEWS_DAY] !== Math.floor(world.time / DAY)
  const tellsNews = hasNews && roll(world) < 0.6
  // A condition that a talk leaves out is no obstacle, except strangers and news, which have to
  // match exactly. Hours are half open: [18, 22] takes 21.9 but not 22, and a range across
  // midnight such as [22, 2] would match nothing.
  const fits = ({ hours, weather, at, strangers, friends, eating, news }: Talk) =>
    Boolean(strangers) === (met === 0) &&
    (!hours || (hour >= hours[0] && hour < hours[1])) &&
    (!weather || weather === world.weather) &&
    (!at || at === me.place) &&
    (!friends || met > 3) &&
    (!eating || eat) &&
    Boolean(news) === tellsNews
  const fitting = TALKS.filter(fits)
  // A talk that one of the two has heard once scores 1 and loses to a talk new to both. TALKS
  // needs an entry for every situation, since with nothing fitting the minimum is Infinity and
  // pick gets an empty list.
  const fewest = Math.min(...fitting.map((talk) => heard(me, talk) + heard(other, talk)))
  const chosen = pick(
    world,
    fitting.filter((talk) => heard(me, talk) + heard(other, talk) === fewest),
  )
  for (const who of [me, other]) who.turns[talkId(chosen)] = heard(who, chosen) + 1
  return chosen
}

const NEWS_DAY = 'news day'
/**
 * The key is the position in TALKS, so inserting a talk in the middle would hand the counts
 * already kept to other talks.
 */
const talkId = (talk: Talk) => `talk ${TALKS.indexOf(talk)}`
const heard = ({ turns }: Resident, talk: Talk) => turns[talkId(talk)] ?? 0

/**
 * A single Han character switches the whole text to the slower rate. 40 Latin letters take 1400 +
 * 2400 = 3800 ms; the cap of 5500 is reached at 69 letters or 25 Han characters.
 */
const readingMs = (text: string) => Math.min(1400 + text.length * (/\p{Script=Han}/u.test(text) ? 170 : 60), 5500)

/** `me` begins; both go on with what they did when it is over. */
export function* talk(stage: Stage, me: Resident, other: Resident): Life {
  const { world, tell } = stage
  const { locale } = world
  const chosen = chooseTalk(world, me, other)
  // Has to be read before befriend raises the count at the end, because the pause texts and the
  // reasons both depend on it.
  const isFirst = !me.friends[other.id]
  const names = { me: callName(me.name, locale), you: callName(other.name, locale) }
  const lines = wordsOf(world, me, chosen).map((line) => fill(line, names)[locale])
  const speakers = lines.map((_, index) => (index % 2 ? other : me))
  const steps: GroupStep[] = lines.map((text, index) => {
    const speaker = speakers[index]!
    const beat: Beat = {
      scene: me.scene,
      duration_ms: readingMs(text),
      dialogue: { speaker_id: speaker.id, text, tone: 'speech', audience: { kind: 'place', place_id: me.place } },
    }
    return { tracks: { [speaker.id]: beat } }
  })
  // The sum starts at 1 to leave a second of air: two lines of 3.8 s give 8.6 s.
  const seconds = lines.reduce((sum, text) => sum + readingMs(text) / 1000, 1)
  const both = [me, other]
  // Runs once in each direction, so that each resident is paused with the other as company and
  // gets a text with the names the right way round.
  for (const [who, whom] of [both, both.toReversed()] as [Resident, Resident][]) {
    const words = { name: callName(who.name, locale), you: callName(whom.name, locale) }
    pause(
      stage,
      who,
      seconds * PACE,
      whom,
      fill(isFirst ? next(who, 'new faces', NEW_FACES) : next(who, 'pauses', PAUSES), words),
    )
    who.turns[lastTalk(whom)] = world.time
    who.turns[QUIET] = world.time + 25 * MINUTE
  }
  // Sent after the pauses, so that visualState is asked about residents whose doing is already
  // paused.
  tell(
    {
      kind: 'visual',
      payload: {
        playback: { kind: 'group', participants: both.map(({ id }) => id), steps },
        end_states: Object.fromEntries(both.map((who) => [who.id, visualState(who)])),
      },
    },
    here(me),
  )
  // Cards and friendship are written only when the generator is resumed; until then the talk shows
  // just in the playback, the pauses and the turns.
  yield seconds * PACE

  const reasons = isFirst ? FIRST_REASONS : REASONS
  const reason = fill(next(me, isFirst ? 'first reasons' : 'talk reasons', reasons), names)[locale]
  const items = lines.map((text, index): FeedRecord => {
    const { id, name } = speakers[index]!
    return {
      record_type: 'shared_ctx_result',
      kind: 'speech',
      speaker_id: id,
      speaker_name: name,
      speech_content: text,
      content: text,
    }
  })
  const aggregate = newId(world, 'talk')
  // Each resident gets a card of its own, and the common aggregate ties the two together. Only the
  // one who began has a decision to explain.
  for (const [who, whom] of [both, both.toReversed()] as [Resident, Resident][]) {
    const title = fill(say('A chat with {you}', '和{you}聊天'), { you: callName(whom.name, locale) })
    const card = openCard(stage, who, { aggregate, title, initiator: me })
    if (who === me) write(stage, who, card, { decision: { reason, mood: say('talkative', '想聊天')[locale] } })
    write(stage, who, card, {
      phase: { kind: 'shared_context', context_type: 'conversation', name: title },
      phaseId: newId(world, 'phase'),
      items,
    })
    befriend(stage, who, whom)
  }
}

function wordsOf(world: World, me: Resident, { lines, news }: Talk): Pair[] {
  if (!news) return lines
  // The index is valid because chooseTalk picks a talk with news only while me.news is below the
  // length of the list. Choosing therefore has to come before this function moves the index on.
  const [told, answer] = personaOf(me).news[me.news]!
  me.news += 1
  me.turns[NEWS_DAY] = Math.floor(world.time / DAY)
  return lines.map((line) => (line.en === '{news}' ? told : line.en === '{answer}' ? answer : line))
}

function befriend(stage: Stage, me: Resident, other: Resident) {
  // Exact comparisons make each moment happen once. chooseTalk allows talks for friends from a
  // count of 4, so the fifth talk can already be one, and the moment of friendship follows it.
  const talks = (me.friends[other.id] = (me.friends[other.id] ?? 0) + 1)
  if (talks === 1) {
    moment(say('Got to know {you}', '认识了{you}'))
    tellCore(stage, me)
  }
  if (talks === 5) moment(say('{you} is a friend by now', '和{you}成了朋友'))
  function moment(text: Pair) {
    remember(stage, me, { group: 'relationship', text: fill(text, { you: other.name }) })
  }
}

/** Something comes between; the pastime waits. */
export function pause(stage: Stage, me: Resident, seconds: number, company: Resident | null, why: Pair) {
  const { doing } = me
  if (!doing) return
  doing.pausedUntil = stage.world.time + seconds + 2 // what came between is told first
  // Only a pastime with a set length is prolonged: with a pause of 60, until moves from 1000 to
  // 1060. Others keep their end.
  if (pastimeOf(me)?.minutes) doing.until += seconds
  doing.company = company?.id ?? null
  tellPhase(stage, me, 'pause', why)
  tellStatus(stage, me)
}

export function tellPhase(
  stage: Stage,
  me: Resident,
  lifecycle: NonNullable<FeedRecord['lifecycle']>,
  content: Pair,
  more: Partial<FeedRecord> = {},
) {
  const { doing } = me
  const pastime = pastimeOf(me)
  // Without a pastime or its card there is nothing to attach the entry to, and the call does
  // nothing.
  const card = doing && me.story.cards[doing.card]
  if (!doing || !pastime || !card) return
  write(stage, me, card, {
    phaseId: doing.phase,
    phase: {
      kind: 'activity',
      name: pastime.title,
      activity_type: pastime.type,
      activity_id: doing.id,
      is_viewer_activity: true,
    },
    items: [{ record_type: 'activity_lifecycle', lifecycle, content, ...more }],
  })
}
