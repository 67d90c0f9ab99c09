import { nextFor } from '../../ground/stage'
import { fill, say, type Locale, type Pair } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { ABOUT_PLAYER, ASKING, OWN_LIFE } from '../../texts/answers/about-its-life'
import { AT_IT, BOUND_FOR_IT, FROM_YOU, NOT_YET } from '../../texts/answers/about-the-past'
import { SMALL_TALK } from '../../texts/answers/small-talk'
import { ASKED_FOR_ADVICE, REMARKS } from '../../texts/answers/to-remarks'
import { OF_FEW_WORDS, PLAIN, VOICES } from '../../texts/answers/voices'
import { isNamed, ownLife } from './about-its-life'
import { recall, toldBy, type Recollection } from './about-the-past'

const MOST_ANSWERS = 3 // in one message
const SENTENCE = /[^?？!！.。\n]+[?？!！.。]*/g

type Facts = Record<string, Pair | string>

/**
 * The answer to one sentence of the player. The resident replies with up to three answers of weight 2 or 3. If there
 * are none, it replies only with the best answer.
 */
interface Answer {
  about: string
  weight: 0 | 1 | 2 | 3
  words(): Pair // called only for answers that are sent, because each call moves on to the next text
}

/** Matches questions like "Have you won anything?", but not those about the player, like "Why did I lose my job?" */
const ASKS_BACK = /^(?!.*(\bi\b|\bmy\b|我)).*([?？]|吗|谁|什么|没有?$)|^(did|have|are|were|do) (you|u)\b/i

/** Answers sentence by sentence, from the resident's life and story. If these hold no answer, gives a general reply. */
export function replyTo(world: World, me: Resident, messages: { content: string }[]): string {
  const { locale } = world
  const text = messages.map(({ content }) => content.replaceAll('’', "'")).join('\n') // phones type ’ instead of '
  const facts = ownLife(world, me, text)
  const found = (text.match(SENTENCE) ?? ['']).map((sentence) => answerTo(world, me, sentence.trim(), facts))
  const best = found.reduce((one, other) => (other.weight > one.weight ? other : one))
  const said = best.weight < 2 ? [best] : found.filter(({ weight }) => weight >= 2)
  const answers = said.filter(({ about }, index) => said.findIndex((other) => other.about === about) === index)
  const answer = answers
    .slice(0, MOST_ANSWERS)
    .map(({ words }) => fill(words(), facts)[locale])
    .join(locale === 'zh' ? '' : ' ')
  return best.weight === 2 && !(best.about in SMALL_TALK) ? withManners(me, answer, facts, locale) : answer
}

function answerTo(world: World, me: Resident, sentence: string, facts: Facts): Answer {
  const remark = REMARKS.find(({ about }) => about.test(sentence)) ?? REMARKS.at(-1)!
  const reply: Answer = {
    about: `replies ${REMARKS.indexOf(remark)}`,
    weight: remark.grave ? 3 : remark === REMARKS.at(-1) ? 0 : 1,
    words: () => nextFor(me, `replies ${REMARKS.indexOf(remark)}`, tellable(remark.replies, facts)),
  }
  if ((remark.grave && !ASKS_BACK.test(sentence)) || !ASKING.test(sentence)) return reply
  const told = toldBy(me, sentence)
  if (told) return { about: 'told', weight: 2, words: () => fill(choose(me, 'told', FROM_YOU), { told }) }
  const topic = topicOf(sentence, facts)
  if (topic && !OWN_LIFE[topic]!.vague) return { about: topic, weight: 2, words: () => answerOn(me, topic, facts) }
  if (ABOUT_PLAYER.test(sentence))
    return { about: 'advice', weight: 2, words: () => nextFor(me, 'advice', ASKED_FOR_ADVICE) }
  const memory = recall(world, me, sentence)
  if (memory) return { about: sentence, weight: 2, words: () => tell(me, memory, sentence, facts) }
  if (topic) return { about: topic, weight: 2, words: () => answerOn(me, topic, facts) }
  return remark.asked ? reply : { about: 'no idea', weight: 1, words: () => nextFor(me, 'no idea', voiceOf(me).noIdea) }
}

const voiceOf = ({ tags }: Resident) => VOICES[String(tags.voice)] ?? VOICES[PLAIN]!

function topicOf(sentence: string, facts: Facts): string | undefined {
  return Object.keys(OWN_LIFE).find((topic) => {
    const { about, names } = OWN_LIFE[topic]!
    const name = names && facts[names]
    return about.test(sentence) || (typeof name === 'string' && isNamed(sentence, name))
  })
}

const tellable = (replies: Pair[], facts: Facts) =>
  replies.filter(({ en }) => [...en.matchAll(/\{(\w+)\}/g)].every(([, word = '']) => word in facts))

/** Picks the line whose turn it is. A resident of few words always gets the first line, usually the shortest. */
const choose = (me: Resident, list: string, lines: Pair[]): Pair =>
  me.tags.voice === OF_FEW_WORDS ? lines[0]! : nextFor(me, list, lines)

function answerOn(me: Resident, topic: string, facts: Facts): Pair {
  const { replies, otherwise } = OWN_LIFE[topic]!
  const known = tellable(replies, facts)
  return known.length ? choose(me, `asked ${topic}`, known) : (otherwise ?? replies[0]!)
}

const ASKED_WHEN =
  /^(did|have|has|when|were)\b(?!.*\b(like|enjoy|fun|well|good)\b)|\bwhen did\b|了(吗|没|么)|过(吗|没|么)|没有?[？?]?$|什么时候/i

function tell(me: Resident, memory: Recollection, asked: string, facts: Facts): Pair {
  if (memory.is === 'not yet') return choose(me, 'not yet', NOT_YET)
  if (memory.is === 'ahead') return BOUND_FOR_IT
  if (memory.is === 'going on') return choose(me, 'at it', AT_IT)
  const { when, told } = memory
  const line = choose(me, `told ${told[0]!.en}`, tellable(told, facts))
  return ASKED_WHEN.test(asked)
    ? say(`${when.en}. ${fill(line, facts).en}`, `${when.zh}。${fill(line, facts).zh}`)
    : line
}

const FIT_LENGTH = { en: [24, 90], zh: [10, 36] } as const
const NOW_AND_THEN = [false, true, false, false]

function withManners(me: Resident, answer: string, facts: Facts, locale: Locale): string {
  const manners = tellable(voiceOf(me).manners, { ...facts, answer })
  const [least, most] = FIT_LENGTH[locale]
  const isFit = manners.length && answer.length >= least && answer.length <= most
  if (!isFit || !nextFor(me, 'manners due', NOW_AND_THEN)) return answer
  return fill(nextFor(me, 'manners', manners), { ...facts, answer })[locale]
}
