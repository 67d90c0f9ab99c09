/** What a resident knows of its own life, to fill in the {words in braces} of its answers. */
import { AUNTS_SHOPS } from '../../catalogue/belongings'
import { SHOPS } from '../../catalogue/businesses/shops'
import { addressOf, placeName } from '../../catalogue/places/city-plan'
import { itemOf } from '../../catalogue/things/items'
import { SONGS } from '../../catalogue/things/songs'
import { postingOf } from '../../catalogue/work/jobs'
import { clock, DAY, dayOf, gameTime, HOUR } from '../../ground/game-time'
import { callName, fill, inMoney, say, type Locale, type Pair } from '../../ground/words'
import type { Highlight, Resident, World } from '../../memory'
import { moodLevel } from '../../state/body/body-state'
import { PESTS_BELOW, RENT } from '../../state/home/housing'
import { linesOf, onDay, sumOf } from '../../state/money/ledger-lines'
import { shopParty } from '../../state/money/payment-labels'
import { acquaintancesOf, contactsOf, penFriendOf } from '../../state/people/friends'
import { showTime } from '../../state/phone/singer'
import { shopDay } from '../../state/shops/shop-books'
import { pastimeOf } from '../../state/shown/visible'
import { jobTitle } from '../../state/work/jobs'
import { hasBegun, isOnShift } from '../../state/work/shifts'
import {
  APPETITES,
  AT_REST,
  BED,
  FEELINGS,
  FROM_HOME,
  LOOK_ROUND,
  ORIGIN_WORDS,
  SHIFT_WORDS,
  TIDINESS,
} from '../../texts/answers/about-its-life'
import { WEATHER_WORDS } from '../../texts/answers/to-remarks'
import { JOURNEYS, USUAL_JOURNEY } from '../../texts/newcomers/arrival'
import { DIMENSIONS } from '../../texts/people/personality'
import { isPastime, pastimes, personaOf } from '../../texts/people/personas'
import { intention } from '../day/choice'
import {
  catchOf,
  deedsOf,
  giftOf,
  lastChoice,
  lastMeal,
  lastTime,
  lastToTalk,
  peopleMet,
  TOGETHER,
  wordsOf,
} from './about-the-past'
import { meetingOf } from './how-they-met'

const TIDY = 70 // a home counts as tidy if it is at least this clean, in percent
const HUNGRY = 40
const TIRED = 30
const READING = ['read', 'library'] as const

export function ownLife(world: World, me: Resident, asked = ''): Record<string, Pair | string> {
  const { locale, time } = world
  const contacts = contactsOf(world, me).map(({ other }) => other)
  const [closest] = contacts.toSorted((a, b) => me.friends[b.id]! - me.friends[a.id]!)
  const known = [...acquaintancesOf(world, me).map(({ other }) => other), penFriendOf(world, me)]
  const named = Object.values(world.residents).filter(
    (other) => other !== me && isNamed(asked, callName(other.name, locale)),
  )
  const friend = named.find((other) => known.includes(other))
  const stranger = named.find((other) => !known.includes(other))
  const meant = friend ?? (stranger ? undefined : closest)
  const talker = friend ?? lastToTalk(world, me) ?? closest
  const evening = Math.max(time, startOf(time) + clock('20:15'))
  const words = {
    me: callName(me.name, locale),
    cat: me.details.cats?.[0]?.name,
    friend: nameIn(locale, friend ?? closest),
    stranger: nameIn(locale, stranger),
    nearby: stranger?.place === me.place ? nameIn(locale, stranger) : undefined,
    met: meant && meetingOf(world, me, meant),
    origin: ORIGIN_WORDS[String(me.tags.background)],
    hobby: hobbyOf(me),
    ...workOf(me, time),
    money: inMoney(me.money),
    debt: debtOf(me),
    dish: lastMeal(me),
    appetite: me.vitals.satiety < HUNGRY ? APPETITES.hungry : APPETITES.full,
    book: bookOf(me),
    home: me.household.homeless ? undefined : addressOf(me.home),
    tidiness: tidinessOf(me),
    doing: doingOf(me),
    where: whereIs(me, me.place),
    weather: WEATHER_WORDS[world.weather],
    next: nextOf(me),
    rent: inMoney(RENT),
    tonight: planFor(world, me, evening),
    tomorrow: planFor(world, me, startOf(time) + DAY + clock('10:00')),
    best: bestOf(me, dayOf(time)),
    today: highlightOf(me, dayOf(time)),
    yesterday: highlightOf(me, dayOf(time) - 1),
    deeds: deedsOf(world, me, asked),
    ...(friend && (ASKED_AFTER.test(asked) || TOGETHER.test(asked)) && whereabouts(me, friend, locale)),
    ...giftOf(world, me, asked),
    people: peopleMet(world, me, asked),
    said: meant && wordsOf(world, me, meant),
    sayer: talker && nameIn(locale, talker),
    heard: talker && wordsOf(world, me, talker),
    catch: catchOf(me),
    show: showTime(world, me),
    journey: (JOURNEYS[String(me.tags.background)] ?? JOURNEYS[USUAL_JOURNEY]!).answer,
    song: SONGS[me.songs[me.songs.length - 1] ?? '']?.title,
    spent: spentToday(world, me),
    prize: prizeOf(world, me),
    cards: cardsOf(me),
    ...shopOf(world, me),
    clock: gameTime(time).modern_time,
    feeling: FEELINGS[feelingOf(me)],
    news: personaOf(me).news[Math.max(0, me.news - 1)]![0],
  }
  return Object.fromEntries(Object.entries(words).flatMap(([key, word]) => (word ? [[key, word]] : [])))
}

function hobbyOf({ tags }: Resident): Pair | undefined {
  const label = DIMENSIONS.hobbies!.options[[tags.hobbies].flat()[0] ?? '']?.label
  return label && say(label.en.toLowerCase(), label.zh)
}

const nextOf = ({ plan, tour }: Resident): Pair | undefined =>
  plan && isPastime(plan.pastime)
    ? fill(pastimes[plan.pastime].title, plan.words)
    : tour === undefined
      ? undefined
      : LOOK_ROUND

/** If the friend is in another place, the resident can only guess what it is doing. */
const whereabouts = (me: Resident, friend: Resident, locale: Locale) =>
  friend.place === me.place
    ? { beside: nameIn(locale, friend) }
    : { seen: nameIn(locale, friend), theirs: doingOf(friend) }

const ASKED_AFTER = /\b(doing|where|up to|busy|home)\b|干嘛|在哪|在做|在干|忙/i

const ON_A_TICKET = say('Won {sum} on a scratch card', '刮刮乐中了{sum}')

function prizeOf(world: World, me: Resident): Pair | undefined {
  const contest = me.highlights.findLast(({ text }) => text.en.startsWith('Won '))
  const ticket = linesOf(world, me).findLast(({ kind }) => kind === 'scratch_prize')
  if (!ticket || (contest && contest.at > ticket.at)) return contest?.text
  return fill(ON_A_TICKET, { sum: inMoney(ticket.amount) })
}

const cardsOf = ({ bag }: Resident) =>
  String(
    bag.reduce((sum, { template_id, quantity = 1 }) => sum + (itemOf(template_id).type === 'card' ? quantity : 0), 0),
  )

/** `takings` is the profit on the latest day that is in the shop's books. */
function shopOf(world: World, me: Resident) {
  const [shop] = me.shops
  const profit = shop && shopDay(world, me, shop, shop.bookedDay)?.profit
  const works = AUNTS_SHOPS.find(({ kind }) => kind === shop?.kind)?.works
  return shop && { hand: SHOPS[shop.kind].staff[0], works, takings: profit && profit > 0 ? inMoney(profit) : undefined }
}

function spentToday(world: World, me: Resident): Pair | undefined {
  const lines = onDay(linesOf(world, me), dayOf(world.time)).filter(
    ({ amount, party }) => amount < 0 && !party.startsWith(shopParty('')),
  )
  const sum = -sumOf(lines)
  return sum ? inMoney(sum) : undefined
}

const startOf = (time: number) => Math.floor(time / DAY) * DAY
const nameIn = (locale: Locale, other?: Resident) => other && callName(other.name, locale)

/** Whether a text contains a name: as a whole word, except in Chinese, which has no spaces. */
export const isNamed = (text: string, name: string): boolean =>
  /\p{Script=Han}/u.test(name)
    ? text.includes(name)
    : text
        .toLowerCase()
        .split(/[^\p{L}\p{N}-]+/u)
        .includes(name.toLowerCase())

/** The name of a place as written within a sentence. */
function nameWithin(place: string): Pair {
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
  return now ? say(now.en, now.zh.startsWith('正') ? now.zh : `正在${now.zh}`) : AT_REST
}

function workOf(me: Resident, time: number) {
  const { job, vitals } = me
  if (!job) return {}
  const isWorkday = isOnShift(job, startOf(time) + job.from * HOUR)
  const isAhead = isWorkday && (time % DAY < job.to * HOUR || job.to < job.from)
  const today = vitals.atWork ? 'now' : job.hoursToday > 0 ? 'done' : isAhead ? 'ahead' : 'free'
  const shift = hasBegun(job, time) ? today : 'new'
  const title = jobTitle(job.posting)
  const lastPay = job.settlements.findLast(({ income }) => income > 0)
  const { hourly, ownPace } = postingOf(job.posting)
  return {
    wage: ownPace ? undefined : inMoney(hourly),
    earned: lastPay && inMoney(lastPay.income),
    job: say(title.en.toLowerCase(), title.zh),
    workplace: job.place === me.home ? FROM_HOME : whereIs(me, job.place),
    shift: fill(SHIFT_WORDS[shift], { from: `${job.from}:00`, to: `${job.to}:00` }),
  }
}

function debtOf({ id, finance }: Resident): Pair | undefined {
  const owed = finance.personal_debts.filter(({ debtor_id }) => debtor_id === id)
  const sum = finance.loans.reduce((all, { remaining }) => all + remaining, finance.debt)
  const total = Math.round(owed.reduce((all, { amount }) => all + amount, sum))
  return total ? inMoney(total) : undefined
}

function bookOf(me: Resident): Pair | undefined {
  const inHand = me.doing?.words.book
  if (inHand && typeof inHand !== 'string') return inHand
  const [last] = READING.filter((name) => me.turns[`book ${name}`]).toSorted(
    (a, b) => lastTime(me, b) - lastTime(me, a),
  )
  return last && lastChoice(me, last, 'book')
}

function tidinessOf({ household: { cleanliness } }: Resident): Pair {
  return cleanliness >= TIDY ? TIDINESS.tidy : cleanliness >= PESTS_BELOW ? TIDINESS.lived : TIDINESS.wild
}

function planFor(world: World, me: Resident, time: number): Pair | undefined {
  const name = intention(world, me, time)
  return name && (name === 'sleep' ? BED : fill(pastimes[name].title, {}))
}

function highlightOf({ highlights }: Resident, day: number): Pair | undefined {
  const own = onDay(highlights, day).filter(({ group }) => group !== 'player' && group !== 'mood')
  return (own.findLast(({ group }) => group !== 'routine') ?? own.at(-1))?.text
}

const BEST_FIRST: Highlight['group'][] = ['achievement', 'relationship', 'skill', 'work', 'housing', 'routine']

function bestOf({ highlights }: Resident, day: number): Pair | undefined {
  const today = onDay(highlights, day)
  return BEST_FIRST.flatMap((group) => today.find((highlight) => highlight.group === group) ?? [])[0]?.text
}

function feelingOf({ vitals: { ailing, satiety, stamina, mood } }: Resident): keyof typeof FEELINGS {
  if (ailing) return 'ill'
  if (satiety < HUNGRY) return 'hungry'
  if (stamina < TIRED) return 'tired'
  return moodLevel(mood)
}
