/** Finds out what a resident lately did, heard, ate or was given, so that it can answer the player's questions. */
import { nameOf } from '../../catalogue/things/items'
import { clock, DAY, dayOf, HOUR } from '../../ground/game-time'
import { callName, fill, inMoney, listOf, say, type Pair } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { linesOf, onDay } from '../../state/money/ledger-lines'
import { saidByPlayer } from '../../state/player/said-by-player'
import { SUBJECTS, WHEN } from '../../texts/answers/about-the-past'
import { COMPANY_KEPT } from '../../texts/pastimes/company'
import { ERRANDS } from '../../texts/pastimes/errands'
import { OUTINGS } from '../../texts/pastimes/outings'
import { isPastime, pastimes, type PastimeName } from '../../texts/people/personas'

/** When the resident last chose this pastime. The resident may still be on its way there. */
export const lastTime = ({ marks }: Resident, pastime: PastimeName): number => marks[`did ${pastime}`] ?? -Infinity

const isAt = ({ doing, plan }: Resident, name: PastimeName) => doing?.pastime === name || plan?.pastime === name

const midnightBefore = (time: number) => Math.floor(time / DAY) * DAY

function whenOf({ time }: World, then: number): Pair {
  const [hour, today] = [then % DAY, midnightBefore(time)]
  if (then < today - DAY) return WHEN.before
  if (then < today) return WHEN.yesterday
  if (time - then < HOUR) return WHEN.now
  return hour < clock('12:00') ? WHEN.morning : hour < clock('18:00') ? WHEN.afternoon : WHEN.evening
}

const PAST = /\b(did|was|were|how did|went)\b|了|过/i

/** What a resident remembers of a pastime, or why there is nothing to tell yet. */
export type Recollection =
  { is: 'done'; when: Pair; told: Pair[] } | { is: 'going on' } | { is: 'ahead' } | { is: 'not yet' }

/** Returns what the resident remembers of the pastime in the question, or undefined if the question mentions none. */
export function recall(world: World, me: Resident, question: string): Recollection | undefined {
  const subject = SUBJECTS.find(({ about }) => about.test(question))
  if (!subject) return undefined
  const byTime = subject.of.toSorted((a, b) => lastTime(me, b) - lastTime(me, a))
  const latest = (PAST.test(question) && byTime.find((name) => !isAt(me, name) && lastTime(me, name) > 0)) || byTime[0]
  if (!latest || lastTime(me, latest) === -Infinity) return { is: 'not yet' }
  if (!isAt(me, latest)) return { is: 'done', when: whenOf(world, lastTime(me, latest)), told: subject.told }
  return { is: me.doing ? 'going on' : 'ahead' }
}

const PARTS: [RegExp, from: string, to: string][] = [
  [/\bmorning\b|上午|早上/i, '04:00', '12:00'],
  [/\bafternoon\b|下午/i, '12:00', '18:00'],
  [/\b(evening|tonight)\b|晚上/i, '18:00', '24:00'],
]
const YESTERDAY = /\b(yesterday|last night)\b|昨[天晚]/i
const MOST_DEEDS = 3

/** The latest outings in the time that a question names (a day, an evening …), or else everyday pastimes. */
export function deedsOf(world: World, me: Resident, asked: string): Pair | undefined {
  const [, from = '00:00', to = '24:00'] = PARTS.find(([about]) => about.test(asked)) ?? []
  const day = midnightBefore(world.time) - (YESTERDAY.test(asked) ? DAY : 0)
  const isThen = (time: number) => time >= day + clock(from) && time < day + clock(to)
  const done = Object.keys(pastimes)
    .filter(isPastime)
    .filter((name) => !isAt(me, name) && isThen(lastTime(me, name)))
    .toSorted((a, b) => lastTime(me, a) - lastTime(me, b))
  const out = done.filter((name) => [OUTINGS, ERRANDS, COMPANY_KEPT].some((table) => name in table))
  const titles = (out.length ? out : done).slice(-MOST_DEEDS).map((name) => fill(pastimes[name].title, {}))
  const inside = ({ en }: Pair) => en.charAt(0).toLowerCase() + en.slice(1)
  return titles.length ? say(titles.map(inside).join(', then '), titles.map(({ zh }) => zh).join('，然后')) : undefined
}

const speechOf = ({ story }: Resident, day?: number) =>
  (day === undefined ? story.entries : onDay(story.entries, day))
    .flatMap((entry) => (entry.kind === 'event' && entry.phase?.items) || [])
    .filter(({ speaker_id }) => speaker_id)

/** Returns what `other` last said to the resident, or else the last message that `other` wrote. */
export const wordsOf = ({ locale }: World, me: Resident, other: Resident): string | undefined =>
  speechOf(me).findLast(({ speaker_id }) => speaker_id === other.id)?.speech_content ??
  me.texts.findLast(({ from, content }) => from === other.id && content.en)?.content[locale]

export const lastToTalk = ({ residents }: World, me: Resident): Resident | undefined =>
  speechOf(me)
    .flatMap(({ speaker_id }) => (speaker_id !== me.id && residents[speaker_id!]) || [])
    .at(-1)

const TODAY = /\btoday\b|今天/i

/** Matches questions like "Who is with you?" and "Is Hana with you?" */
export const TOGETHER = /(\bis|'s)\b.*\bwith (you|u)\b|\b(are|r) (you|u) with\b|^(?!.*昨).*在一起/i

/** Up to three acquaintances: those in the same place if the player asks who is there, else those it has talked to. */
export function peopleMet({ residents, locale, time }: World, me: Resident, asked: string): Pair | undefined {
  const day = YESTERDAY.test(asked) ? dayOf(time) - 1 : TODAY.test(asked) ? dayOf(time) : undefined
  const ids = TOGETHER.test(asked)
    ? Object.keys(residents).filter((id) => residents[id]!.place === me.place)
    : speechOf(me, day).map(({ speaker_id }) => speaker_id!)
  const others = [...new Set(ids)].flatMap((id) => (me.friends[id] && residents[id]) || []).slice(-MOST_DEEDS)
  const names = others.map(({ name }) => callName(name, locale)).map((name) => say(name, name))
  return names.length ? listOf(names) : undefined
}

const NO_CATCH = say('Nothing but a good view', '什么也没钓到，风景倒是很好')

export function catchOf(me: Resident): Pair {
  const lines = me.story.entries
    .filter(({ at }) => at >= lastTime(me, 'fish'))
    .flatMap((entry) =>
      entry.kind === 'event' && entry.phase?.activity_type === 'FishingCastActivity' ? entry.phase.items : [],
    )
  const caught = lines.flatMap(({ content }) => {
    if (!content || typeof content === 'string') return []
    const [en, zh] = [content.en, content.zh].map((text) => /\*\*(.+?)\*\*/.exec(text)?.[1])
    return en && zh ? say(en.toLowerCase(), zh) : []
  })
  const isAgain = (index: number) => caught.slice(0, index).some(({ en }) => en === caught[index]!.en)
  const counted = caught.map(({ en, zh }, index) =>
    isAgain(index) ? say(`another ${en}`, `又是${zh}`) : say(`one ${en}`, zh),
  )
  return counted.length ? listOf(counted) : NO_CATCH
}

/** The delivered meals that the resident has eaten. `at` is when it ate them. */
const mealsBrought = ({ orders }: Resident) =>
  orders.food.flatMap(({ at, eatenAt = at, delivered, waits, item, paidBy }) =>
    delivered && !waits ? { at: eatenAt, what: nameOf(item), paidBy } : [],
  )

const TO_EAT = /\b(treat|eat|food|meal)\b|吃|喝/i
const MONEY = /\b(my money|money i)\b|钱/i

/** The latest gift from the player. Prefers food, money, or yesterday's gifts, if the question mentions them. */
export function giftOf(world: World, me: Resident, asked: string) {
  const treats = mealsBrought(me).flatMap(({ at, what, paidBy }) => (paidBy === 'player' ? { at, gift: what } : []))
  const parcels = me.thread.flatMap(({ at, gift }) => (gift ? { at, gift: nameOf(gift.item_template_id) } : []))
  const sums = linesOf(world, me).flatMap(({ at, kind, amount }) =>
    kind === 'player_gift' ? { at, gift: inMoney(amount) } : [],
  )
  const meant = (TO_EAT.test(asked) && treats) || (MONEY.test(asked) && sums) || []
  const gifts = meant.length ? meant : [...treats, ...parcels, ...sums]
  const byTime = gifts.toSorted((a, b) => a.at - b.at)
  const last = (YESTERDAY.test(asked) && onDay(byTime, dayOf(world.time) - 1).at(-1)) || byTime.at(-1)
  if (!last) return {}
  const [{ en, zh }, when] = [last.gift, whenOf(world, last.at)]
  return { gift: say(en.toLowerCase(), zh), given: say(when.en.toLowerCase(), when.zh) }
}

/** Questions about the player: "What is my dog called?", 我的狗叫什么？ Each pattern captures the subject. */
const ABOUT_THEM = [
  // "What did I tell you?" The captured subject is empty, so that any sentence of the player fits.
  /(?:\bi (?:tell|told|say|said|write|wrote)\b|我(?:跟你|对你)?(?:说|讲|写)[过了]什么)()/i,
  /\b(my (?!day|gift|present|parcel|money|message|text|note|letter)\p{L}+)/iu,
  /\bdo (i (?!do\b|know\b)\p{L}+)/iu,
  /(我(?!们)[^\p{P}]{1,8}?)(?:什么|谁|哪|几|多少)/u,
]
const OF_THE_RESIDENT = /\b(are|have|did|can|will) (you|u)\b/i // "Are you my friend?"
const MY_NAME = /\b([Mm]y name|[Ii]'m called|[Cc]all me \p{Lu})|我叫(?![了你他她它])|我的名字/u

const A_QUESTION = /[?？]|什么|谁$|^\W*(what|who|where|how|do|did|can|tell|say|guess)/i

/** The player's latest sentence that answers a question about the player, like "My dog is called Pepper." */
export function toldBy(me: Resident, question: string): string | undefined {
  const [subject] = ABOUT_THEM.flatMap((about) => about.exec(question)?.[1] ?? [])
  if (subject === undefined || OF_THE_RESIDENT.test(question)) return undefined
  const isIt = (text: string) =>
    MY_NAME.test(subject) ? MY_NAME.test(text) : text.toLowerCase().includes(subject.toLowerCase())
  return saidByPlayer(me).findLast((sentence) => isIt(sentence) && !A_QUESTION.test(sentence))
}

const SWEETS = say('ice cream', '冰淇淋')
const TABLE = say('half a table of dumplings', '半桌饺子')

/** The dish that the resident ate last. The resident may still be eating it. */
export function lastMeal(me: Resident): Pair | undefined {
  const meals = Object.keys(pastimes)
    .filter(isPastime)
    .filter((name) => pastimes[name].type === 'EatFoodActivity' && me.plan?.pastime !== name)
    .map((name) => ({
      at: lastTime(me, name),
      what: lastChoice(me, name, 'dish') ?? (name === 'iceCream' ? SWEETS : TABLE),
    }))
  const last = [...meals, ...mealsBrought(me)].filter(({ at }) => at > 0).toSorted((a, b) => b.at - a.at)[0]?.what
  return last && say(last.en.toLowerCase(), last.zh)
}

export function lastChoice({ turns }: Resident, name: PastimeName, word: 'dish' | 'book'): Pair | undefined {
  const choices = pastimes[name].words?.[word]
  return choices && choices[(turns[`${word} ${name}`]! - 1) % choices.length]
}
