/** What a resident answers to what its player writes or says. */
import type { Resident, World } from '../memory'
import { isNamed, ownLife } from '../readings/own-life'
import { ASKING, MANNERS, OF_FEW_WORDS, OWN_LIFE } from '../texts/own-life'
import { TOPICS } from '../texts/replies'
import { fill, type Pair } from '../words'
import { next } from './stage'

const MOST_ANSWERS = 3 // in one message
/**
 * Keeps the closing marks with their sentence, so that `ASKING` can see them: 'Hi. Got a cat?'
 * gives 'Hi.' and ' Got a cat?'.
 */
const SENTENCE = /[^?？!！.。\n]+[?？!！.。]*/g

/** What it is asked about its life it answers, question by question; to anything else it says something. */
export function replyTo(world: World, me: Resident, messages: { content: string }[]): string {
  const { locale } = world
  const text = messages.map(({ content }) => content).join('\n')
  const facts = ownLife(world, me, text)
  // Being a set, it answers two questions on one topic once, in the order in which topics first
  // came up.
  const asked = new Set(text.match(SENTENCE)?.flatMap((sentence) => topicOf(sentence, facts) ?? []))
  if (!asked.size) {
    // The first topic that fits wins, and the last in the list serves when none does.
    const topic = TOPICS.find(({ about }) => about.test(text)) ?? TOPICS.at(-1)!
    return fill(next(me, `replies ${TOPICS.indexOf(topic)}`, tellable(topic.replies, facts)), facts)[locale]
  }
  const answers = [...asked].slice(0, MOST_ANSWERS).map((topic) => fill(answerOn(me, topic, facts), facts)[locale])
  const answer = answers.join(locale === 'zh' ? '' : ' ')
  // The manner is wrapped around the joined answers, so it shows once in a reply and not once for
  // each question.
  const manners = MANNERS[String(me.tags.voice)]
  return manners ? fill(next(me, 'manners', manners), { ...facts, answer })[locale] : answer
}

type Facts = Record<string, Pair | string>

function topicOf(sentence: string, facts: Facts): string | undefined {
  const text = sentence.trim()
  if (!ASKING.test(text)) return undefined
  // When a sentence fits several topics, the order of keys in `OWN_LIFE` decides.
  return Object.keys(OWN_LIFE).find((topic) => {
    const { about, names } = OWN_LIFE[topic]!
    const name = names && facts[names]
    return about.test(text) || (typeof name === 'string' && isNamed(text, name))
  })
}

/**
 * Drops lines with a brace that no fact can fill. Only the English text is checked, so the Chinese
 * one must not use other braces.
 */
const tellable = (replies: Pair[], facts: Facts) =>
  replies.filter(({ en }) => [...en.matchAll(/\{(\w+)\}/g)].every(([, word = '']) => word in facts))

function answerOn(me: Resident, topic: string, facts: Facts): Pair {
  const { replies, otherwise } = OWN_LIFE[topic]!
  const known = tellable(replies, facts)
  if (!known.length) return otherwise ?? replies[0]!
  // A voice of few words gets the first tellable line each time, so the order of `replies`
  // matters.
  return me.tags.voice === OF_FEW_WORDS ? known[0]! : next(me, `asked ${topic}`, known)
}
