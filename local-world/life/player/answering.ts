/** Answers the player's messages. The resident pauses its pastime for this, or answers while it walks. */
import { between } from '../../ground/chance'
import { PACE } from '../../ground/game-time'
import type { Life, Stage } from '../../ground/stage'
import { callName, fill, say, type Pair } from '../../ground/words'
import type { Message, Resident } from '../../memory'
import { isOutOfReach } from '../../state/body/troubles'
import { unread } from '../../state/phone/phone'
import { post } from '../../state/player/messages'
import { tellPhone, tellStatus } from '../../state/shown/tell'
import { newId, openCard, remember, write } from '../../state/story/story'
import { pause } from '../day/pauses'
import { confide } from '../moving/bubbles'
import { usePhone } from '../moving/moves'
import { replyTo } from './answers'

export const toAnswer = (me: Resident): Message[] => (isOutOfReach(me) ? [] : unread(me))

const WRITING = { type: 'ActionDurationActivity', description: say('Writing a message', '回消息') }

const LOOPS = ['pool', 'jog', 'basketball', 'combat'] // taking out the phone would restart these animations
export const isLooping = ({ body }: Resident) => LOOPS.includes(body.action)

export function* answerPlayer(stage: Stage, me: Resident): Life {
  const { world } = stage
  const writing = between(world, 4, 8)
  pause(stage, me, (writing + 1) * PACE, WRITING, say('A message from the player.', '收到了玩家的消息。'))
  if (isLooping(me)) yield (writing + 1) * PACE
  else yield* usePhone(stage, me, writing - 0.3)
  answerUnread(stage, me)
  me.aside = null
  tellStatus(stage, me)
}

/** Reads and answers in one step, so that a restart in between can't lose an answer. */
export function answerUnread(stage: Stage, me: Resident) {
  const { world } = stage
  const messages = unread(me)
  for (const message of messages) message.read = true
  const answer = replyTo(world, me, messages)
  post(stage, me, answer, false)
  tellPhone(stage, me)
  confide(stage, me, 'sms', answer)
  writeDown(stage, me, messages, answer)
}

const ON_ITS_WAY = 2 * PACE

export function answerOnTheWay(stage: Stage, me: Resident) {
  const last = me.walk && toAnswer(me).at(-1)
  if (last && stage.world.time >= last.at + (last.urgent ? ON_ITS_WAY : 4 * ON_ITS_WAY)) answerUnread(stage, me)
}

function writeDown(stage: Stage, me: Resident, messages: Message[], answer: string) {
  const { world } = stage
  const name = callName(me.name, world.locale)
  const title = say('A message from the player', '玩家发来的消息')
  const card = openCard(stage, me, { aggregate: newId(world, 'letter'), title, initiator: me })
  write(stage, me, card, {
    phase: { kind: 'interaction', interaction_type: 'phone', name: title },
    phaseId: newId(world, 'phase'),
    items: [
      ...messages.map(({ content }) => line('read', say(`The player wrote: “${content}”`, `玩家写道：“${content}”`))),
      line('send', say(`${name} answers: “${answer}”`, `${name}回复：“${answer}”`)),
    ],
  })
  remember(stage, me, { group: 'mood', text: fill(say('{name} wrote back to you', '{name}给你回了消息'), { name }) })
}

const line = (action: string, content: Pair) => ({
  record_type: 'interaction_result',
  action_kind: action,
  content,
})
