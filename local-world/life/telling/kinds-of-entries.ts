/** Functions that write entries into a resident's story, one for each kind of entry. */
import { MINUTE } from '../../ground/game-time'
import { nextFor, type Stage } from '../../ground/stage'
import { callName, fill, say, type Pair } from '../../ground/words'
import type { KeptCard, Resident } from '../../memory'
import { newActivityIds, newId, openCard, write, writeActivity, type Activity } from '../../state/story/story'
import { PASSERS_BY } from '../../texts/people/regulars'
import { PASSING_WORDS, RAINED_OFF, SECOND_THOUGHTS } from '../../texts/story/news'
import { TABLE_TALKS, TEA_TALKS } from '../../texts/story/receipts'
import { activityOf } from '../day/pauses'
import { buyGroceries } from '../receipts/groceries'
import * as looks from '../receipts/hair-and-clothes'
import { makeDish, spoilDish, startCooking } from '../receipts/in-the-kitchen'
import * as onPhone from '../receipts/on-the-phone'
import type { RecordedAction } from '../receipts/recorded-action'
import {
  aNeighbour,
  chatTitle,
  writeChat,
  writeFeast,
  writeGift,
  writeInvitation,
  type Line,
  type Somebody,
} from '../together/shared-events'
import { fight, writeFight } from '../together/sparring'
import * as news from './news'

/**
 * Maps each kind of story entry to a function that writes it for a resident on demand. Small
 * factories build most of them: onItsCard opens a new card with a decision and hands it to an
 * action, withANeighbour adds a second person to that, and meanwhile attaches the entry to the
 * running activity or to a short rest made for it. ENTRY_WRITERS gathers the results together with
 * the writers from news, and its keys form the type EntryKind.
 */
const MOOD = say('curious', '好奇')

/**
 * The decision is written before the card is returned, so whatever the action adds comes after the
 * reason for it.
 */
function decided(stage: Stage, me: Resident, title: Pair): KeptCard {
  const { world } = stage
  const card = openCard(stage, me, { aggregate: newId(world, 'event'), title, initiator: me })
  const reason = say('I have a minute.', '正好有一会儿空。')[world.locale]
  write(stage, me, card, { decision: { reason, mood: MOOD[world.locale] } })
  return card
}

/**
 * Building the writer opens nothing; the card is made on each call, so the same kind can be
 * written many times.
 */
const onItsCard =
  (en: string, zh: string, action: RecordedAction): news.News =>
  (stage, me) =>
    action(stage, me, decided(stage, me, say(en, zh)))

/**
 * Starts a short rest in the story. Its card is dated a minute ago, because the client adds a notice only to an older
 * card.
 */
function breather(stage: Stage, me: Resident): Activity {
  const title = say('A breather', '歇口气')
  const card = openCard(stage, me, {
    aggregate: newId(stage.world, 'event'),
    title,
    initiator: me,
    at: stage.world.time - MINUTE,
  })
  // Only the start is written here. The caller has to end the rest, as meanwhile does with
  // complete and interrupt with an entry of that name.
  const activity = { ...newActivityIds(stage.world, card.card_id), title, type: 'RestActivity' }
  writeActivity(stage, me, activity, 'start', say('Nothing to do, and time for it.', '没事可做，正好有空。'))
  return activity
}

/** Adds an entry to the resident's activity, or to a short rest if no activity is under way. */
const meanwhile =
  (tell: (stage: Stage, me: Resident, activity: Activity) => void): news.News =>
  (stage, me) => {
    const { doing } = me
    // The card must be older than the current whole second: one dated 500 fails at time 500.7 and
    // passes at 501. With no doing the first test is already false, so the card is not looked up.
    const isUnderWay = doing?.pausedUntil === null && me.story.cards[doing.card]!.at < Math.floor(stage.world.time)
    const running = isUnderWay ? activityOf(me) : null
    const activity = running ?? breather(stage, me)
    tell(stage, me, activity)
    // Ends only the rest that was started here. An activity that was already running goes on after
    // the entry.
    if (!running) writeActivity(stage, me, activity, 'complete', say('On with the day.', '接着过日子。'))
  }

/**
 * The thought goes on the card of the activity that meanwhile supplies, while the notice is passed
 * without a card.
 */
const secondThought = meanwhile((stage, me, { card }) => {
  const { locale } = stage.world
  const [title, content, thought] = nextFor(me, 'second thoughts', SECOND_THOUGHTS)
  news.notice(stage, me, 'system', title, content)
  write(stage, me, me.story.cards[card]!, {
    decision: { reason: thought[locale], mood: say('pleased', '高兴')[locale] },
  })
})

const inTurnsWith = ({ world }: Stage, me: Resident, other: Somebody, lines: Pair[]): Line[] =>
  lines.map((line, index) => ({ speaker: index % 2 ? me : other, text: line[world.locale] }))

/**
 * The name is the first of PASSERS_BY whatever id is given, so a caller that passes its own id
 * still gets that name.
 */
export function passingWords(stage: Stage, me: Resident, id = 'npc_passer'): Line[] {
  const stranger = { id, name: PASSERS_BY[0]![stage.world.locale] }
  return inTurnsWith(stage, me, stranger, nextFor(me, 'passing words', PASSING_WORDS))
}

/** Writes how a stranger interrupts the activity. The entry about the pause links to the card with the talk. */
export const writePassingWord = (stage: Stage, me: Resident, said: Line[]) =>
  meanwhile((stage, me, activity) => {
    const { world } = stage
    // The stranger is taken from the first line, so said must not be empty and the stranger has to
    // be the one who begins.
    const stranger = said[0]!.speaker
    // Made before either entry, because the pause and the card must carry the same aggregate for
    // the link to work. The order of the writes tells the story: pause, talk, resume.
    const aggregate = newId(world, 'talk')
    writeActivity(stage, me, activity, 'pause', say('Somebody has stopped.', '有人停下了脚步。'), aggregate)
    const card = openCard(stage, me, { aggregate, title: chatTitle(world, stranger), initiator: stranger, named: true })
    writeChat(stage, me, card, stranger, said)
    writeActivity(stage, me, activity, 'resume', say('Where was I? Ah.', '刚才到哪儿了？哦。'))
  })(stage, me)

/**
 * The neighbour is picked at each call, not when the table is built, since that needs the world.
 */
const withANeighbour = (
  en: string,
  zh: string,
  tell: (stage: Stage, me: Resident, card: KeptCard, other: Somebody) => void,
) => onItsCard(en, zh, (stage, me, card) => tell(stage, me, card, aNeighbour(stage.world, me)))

/**
 * With satisfies, each entry is checked as a News while the exact keys survive; a plain annotation
 * as a Record would widen EntryKind to string.
 */
export const ENTRY_WRITERS = {
  groceries: onItsCard('Groceries', '买菜', buyGroceries),
  kitchen: onItsCard('Something warm', '做点热的', startCooking),
  dish: onItsCard('An experiment', '做个试验', makeDish),
  flop: onItsCard('Another experiment', '再做个试验', spoilDish),
  draw: onItsCard('Three cards', '三连抽', onPhone.draw),
  tickets: onItsCard('Two tickets', '两张刮刮乐', onPhone.tickets),
  guide: onItsCard('Looking something up', '查点东西', onPhone.guide),
  idlePhone: onItsCard('A look at the phone', '看一眼手机', onPhone.idlePhone),
  tailoring: onItsCard('Sewing', '做衣服', looks.tailoring),
  haircut: onItsCard('A haircut', '理发', looks.haircut),
  styling: onItsCard('A new look', '换个造型', looks.styling),

  // Not built with onItsCard, so no decision is written here: the resident is given something and
  // has not chosen it.
  gift: (stage, me) => void writeGift(stage, me, aNeighbour(stage.world, me), 'tpl:food.biscuits'),
  longTalk: withANeighbour('Over tea', '喝茶闲聊', (stage, me, card, other) =>
    writeChat(stage, me, card, other, inTurnsWith(stage, me, other, TEA_TALKS[0]!)),
  ),
  feast: withANeighbour('A table for friends', '请朋友下馆子', (stage, me, card, other) => {
    // The same neighbour is passed to both steps, so whoever accepts the invitation also sits at
    // the table. The invitation has to be written first.
    writeInvitation(stage, me, card, say('{name} asks round.', '{name}挨个问了问。'), other)
    writeFeast(stage, me, card, [other], inTurnsWith(stage, me, other, TABLE_TALKS[0]!))
  }),
  sparring: withANeighbour('A friendly round', '切磋一场', (stage, me, card, other) =>
    writeFight(stage, me, card, other, fight(stage.world, me, other)),
  ),

  secondThought,
  passingWord: (stage, me) => writePassingWord(stage, me, passingWords(stage, me)),
  // Takes a new rest even when an activity is under way, so the real pastime is not the one marked
  // as interrupted.
  interrupt(stage, me) {
    const line = fill(nextFor(me, 'rained off', RAINED_OFF), { name: callName(me.name, stage.world.locale) })
    writeActivity(stage, me, breather(stage, me), 'interrupt', line)
  },

  gossip: news.gossip,
  glimpse: news.glimpse,
  weather: news.weather,
  announcement: news.announcement,
  happening: news.happening,
  resolve: news.resolve,
  ledger: news.ledger,
  digest: news.digest,
  wageSettlement: news.wageSettlement,
  restaurantReport: news.restaurantReport,
  rentChange: news.rentChange,
} satisfies Record<string, news.News>

export type EntryKind = keyof typeof ENTRY_WRITERS
