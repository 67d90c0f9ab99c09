/** What a resident knows of its own life, as the words of its answers. What it has not got is missing. */
import { clock, DAY, dayOf, HOUR } from '../life/game-time'
import { intention, personaOf } from '../life/hours'
import { addressOf, placeName } from '../life/places'
import { pastimeOf } from '../life/visible'
import type { Moment, Resident, World } from '../memory'
import {
  APPETITES,
  AT_REST,
  BED,
  FEELINGS,
  FROM_HOME,
  ORIGIN_WORDS,
  SHIFT_WORDS,
  SMALL_WORDS,
  TIDINESS,
} from '../texts/own-life'
import { DIMENSIONS } from '../texts/personality'
import { isPastime, pastimes } from '../texts/personas'
import { WEATHER_WORDS } from '../texts/replies'
import { callName, fill, inMoney, say, type Locale, type Pair } from '../words'
import { contactsOf, penFriendOf } from './circles'
import { moodLevel } from './core'
import { PESTS_BELOW } from './housing'
import { hasBegun, isOnShift, jobTitle } from './jobs'
import { meetingOf } from './meetings'
import { onDay } from './money'

/**
 * Reaching 70 counts as tidy, while the two limits below are exclusive: a satiety of exactly 40 is
 * not hungry.
 */
const TIDY = 70 // percent
const HUNGRY = 40
const TIRED = 30

/**
 * Gathers a candidate for every word, then drops those that came out undefined or empty, so the
 * helpers below return undefined for whatever does not apply. `asked` decides which neighbour is
 * meant and which event of a day is told.
 */
export function ownLife(world: World, me: Resident, asked = ''): Record<string, Pair | string> {
  const { locale, time } = world
  const contacts = contactsOf(world, me).map(({ other }) => other)
  // The assertions hold because `contactsOf` walks the keys of `me.friends`, so each contact has a
  // count there.
  const [closest] = contacts.toSorted((a, b) => me.friends[b.id]! - me.friends[a.id]!)
  // The pen friend may be undefined; that does no harm, as the list is only searched for actual
  // residents.
  const known = [...contacts, penFriendOf(world, me)]
  const named = Object.values(world.residents).filter(
    (other) => other !== me && isNamed(asked, callName(other.name, locale)),
  )
  const friend = named.find((other) => known.includes(other))
  const stranger = named.find((other) => !known.includes(other))
  // When only a stranger is named, nobody is meant: otherwise `met` would tell of a meeting with
  // the closest friend in answer to a question about someone else. The word `friend` still falls
  // back to the closest.
  const meant = friend ?? (stranger ? undefined : closest)
  // After 20:15 the evening is now, so `tonight` never looks back at an hour that has passed.
  const evening = Math.max(time, startOf(time) + clock('20:15'))
  const words = {
    me: callName(me.name, locale),
    cat: me.details.cats?.[0]?.name,
    friend: nameIn(locale, friend ?? closest),
    stranger: nameIn(locale, stranger),
    met: meant && meetingOf(world, me, meant),
    origin: ORIGIN_WORDS[String(me.tags.background)],
    hobby: DIMENSIONS.hobbies!.options[[me.tags.hobbies].flat()[0] ?? '']?.label,
    ...workOf(me, time),
    money: inMoney(me.money),
    debt: debtOf(me),
    dish: lastChosen(me, 'dish'),
    appetite: me.vitals.satiety < HUNGRY ? APPETITES.hungry : APPETITES.full,
    book: lastChosen(me, 'book'),
    home: me.household.homeless ? undefined : addressOf(me.home),
    tidiness: tidinessOf(me),
    doing: doingOf(me),
    where: whereIs(me, me.place),
    weather: WEATHER_WORDS[world.weather],
    next: me.plan && isPastime(me.plan.pastime) ? fill(pastimes[me.plan.pastime].title, me.plan.words) : undefined,
    tonight: planFor(world, me, evening),
    tomorrow: planFor(world, me, startOf(time) + DAY + clock('10:00')),
    best: bestOf(me, dayOf(time)),
    today: highlightOf(me, dayOf(time), asked),
    yesterday: highlightOf(me, dayOf(time) - 1, asked),
    feeling: FEELINGS[feelingOf(me)],
    news: personaOf(me).news[Math.max(0, me.news - 1)]![0],
  }
  // An amount of money is a pair of texts, not a number, so an empty purse is still told; only
  // missing words go.
  return Object.fromEntries(Object.entries(words).flatMap(([key, word]) => (word ? [[key, word]] : [])))
}

const startOf = (time: number) => Math.floor(time / DAY) * DAY
const nameIn = (locale: Locale, other?: Resident) => other && callName(other.name, locale)

/** Chinese is written without spaces; elsewhere "Bo" must not be found in "book". */
export const isNamed = (text: string, name: string): boolean =>
  /\p{Script=Han}/u.test(name)
    ? text.includes(name)
    : text
        .toLowerCase()
        .split(/[^\p{L}\p{N}-]+/u)
        .includes(name.toLowerCase())

/** Within a sentence. */
function nameWithin(place: string): Pair {
  // Only a leading article is lowered, so the rest of a place's name keeps its capitals.
  const { en, zh } = placeName(place)
  return say(en.replace(/^The /, 'the '), zh)
}

function whereIs({ home }: Resident, place: string): Pair {
  const { en, zh } = nameWithin(place)
  return place === home ? say('at home', '家里') : say(`at ${en}`, zh)
}

function doingOf(me: Resident): Pair {
  const { walk, home } = me
  if (walk) {
    const { en, zh } = nameWithin(walk.to)
    return walk.to === home ? say('on the way home', '在回家的路上') : say(`on the way to ${en}`, `在去${zh}的路上`)
  }
  const now = pastimeOf(me)?.now
  // Chinese marks an ongoing action with 正在; a phrase that already starts with 正 must not get it
  // twice.
  return now ? say(now.en, now.zh.startsWith('正') ? now.zh : `正在${now.zh}`) : AT_REST
}

/**
 * Without a job the result is empty, and its three keys are missing from the answer altogether.
 */
function workOf(me: Resident, time: number) {
  const { job, vitals } = me
  if (!job) return {}
  // Asks about the hour at which today's shift starts, not about now, so the answer is the same
  // all day.
  const isWorkday = isOnShift(job, startOf(time) + job.from * HOUR)
  // A night shift from 22 to 6 ends at a smaller hour than it starts. At 15:00 the first test
  // fails, as 15 is not below 6, and the second one still counts the shift as ahead. A shift from
  // 9 to 17 is no longer ahead at 18:00.
  const isAhead = isWorkday && (time % DAY < job.to * HOUR || job.to < job.from)
  // The order matters: being at work wins over hours already worked, and those win over a shift
  // that the clock would still call ahead.
  const today = vitals.atWork ? 'now' : job.hoursToday > 0 ? 'done' : isAhead ? 'ahead' : 'free'
  // Before the job has begun, nothing about today's shift applies.
  const shift = hasBegun(job, time) ? today : 'new'
  const title = jobTitle(job.posting)
  return {
    job: say(title.en.toLowerCase(), title.zh),
    workplace: job.place === me.home ? FROM_HOME : whereIs(me, job.place),
    shift: fill(SHIFT_WORDS[shift], { from: `${job.from}:00`, to: `${job.to}:00` }),
  }
}

/**
 * Adds the general debt, what remains of each loan, and the personal debts in which this resident
 * is the debtor; what others owe it is left out. With a debt of 100, a loan of 50.25 and 20 owed
 * to a neighbour, the total is 170. A sum that rounds to 0 counts as no debt.
 */
function debtOf({ id, finance }: Resident): Pair | undefined {
  const owed = finance.personal_debts.filter(({ debtor_id }) => debtor_id === id)
  const sum = finance.loans.reduce((all, { remaining }) => all + remaining, finance.debt)
  const total = Math.round(owed.reduce((all, { amount }) => all + amount, sum))
  return total ? inMoney(total) : undefined
}

/** The dish of its latest meal, or the book it had in hand last. */
function lastChosen({ doing, plan, turns }: Resident, word: 'dish' | 'book'): Pair | undefined {
  // What it is busy with now comes first; a plain string is passed over, since the answer needs
  // both languages.
  const inHand = doing?.words[word]
  if (inHand && typeof inHand !== 'string') return inHand
  // Of the pastimes that offer such a word and were done before, the one with the highest `did`
  // value is taken, leaving out the one it plans next.
  const [last] = Object.keys(pastimes)
    .filter(isPastime)
    .filter((name) => pastimes[name].words?.[word] && turns[`did ${name}`] && name !== plan?.pastime)
    .toSorted((a, b) => turns[`did ${b}`]! - turns[`did ${a}`]!)
  const choices = last && pastimes[last].words?.[word]
  // The counter is one ahead of the choice last made, and wraps round: with 3 choices, a count of
  // 4 gives index 3 % 3 = 0, the first again.
  return choices && choices[(turns[`${word} ${last}`]! - 1) % choices.length]
}

function tidinessOf({ household: { cleanliness } }: Resident): Pair {
  return cleanliness >= TIDY ? TIDINESS.tidy : cleanliness >= PESTS_BELOW ? TIDINESS.lived : TIDINESS.wild
}

/**
 * The title is filled with no words, because this is a forecast and no dish or book has been
 * chosen for it. Undefined if nothing tempts it at that hour.
 */
function planFor(world: World, me: Resident, time: number): Pair | undefined {
  const name = intention(world, me, time)
  return name && (name === 'sleep' ? BED : fill(pastimes[name].title, {}))
}

/** "fish" and "fishing" are alike; in Chinese, each character counts. */
const stems = (text: string): string[] =>
  text
    .toLowerCase()
    .replace(SMALL_WORDS, ' ')
    .match(/\b[a-z]{4}|\p{Script=Han}/gu) ?? []

/** What it is asked about, then what matters, then the everyday; not its words with its player, who was there. */
function highlightOf({ moments, story }: Resident, day: number, asked: string): Pair | undefined {
  // "Fishing" becomes "fish", while a Latin word of fewer than four letters gives no stem. An
  // empty question therefore seeks nothing, and no event is preferred.
  const sought = stems(asked)
  const isSought = ({ en, zh }: Pair) => stems(en + zh).some((stem) => sought.includes(stem))
  // Cards that it merely observed are not its own life, and a title in a single language cannot be
  // used.
  const events = onDay(Object.values(story.cards), day).flatMap(({ title, viewer_role }) =>
    viewer_role === 'observer' || typeof title === 'string' ? [] : title,
  )
  // Story events are told only if they match the question. Otherwise the day's last moment outside
  // the routine is told, and a routine one only when there is nothing else.
  const own = onDay(moments, day).filter(({ group }) => group !== 'player' && group !== 'mood')
  return events.findLast(isSought) ?? (own.findLast(({ group }) => group !== 'routine') ?? own.at(-1))?.text
}

/**
 * Groups that are not listed here, such as `mood` and `player`, are never told as the best of a
 * day.
 */
const BEST_FIRST: Moment['group'][] = ['achievement', 'relationship', 'skill', 'work', 'housing', 'routine']

function bestOf({ moments }: Resident, day: number): Pair | undefined {
  const today = onDay(moments, day)
  // Within a group the first moment found wins, and a group without any is skipped.
  return BEST_FIRST.flatMap((group) => today.find((moment) => moment.group === group) ?? [])[0]?.text
}

/**
 * The first match wins: a resident who is both ill and hungry feels ill, and mood counts only when
 * the body has no complaint.
 */
function feelingOf({ vitals: { ailing, satiety, stamina, mood } }: Resident): keyof typeof FEELINGS {
  if (ailing) return 'ill'
  if (satiety < HUNGRY) return 'hungry'
  if (stamina < TIRED) return 'tired'
  return moodLevel(mood)
}
