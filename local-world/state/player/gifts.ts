/*
 * Brings a player's gifts to the resident. Money goes into the purse at once, while things wait in
 * `me.parcels` for one game minute and are listed as pending until then. When a parcel is due, it
 * moves to the bag and leaves a message, a notice and a memory. Both ways end in a thank-you
 * message, unless the resident is asleep. Nothing here sets a timer, so handOverParcels must be
 * called again as game time passes.
 */
import type { PlayerConversation } from '@/app/api/player'
import { nameOf } from '../../catalogue/things/items'
import { MINUTE } from '../../ground/game-time'
import { nextFor, type Stage } from '../../ground/stage'
import { fill, say, withNote, type Pair } from '../../ground/words'
import type { Resident } from '../../memory'
import type { Parcel } from '../account/records'
import { tally } from '../console/census'
import { newNumberIn } from '../money/ledger'
import { earn } from '../money/purse'
import { tellPhone } from '../shown/tell'
import { remember, write } from '../story/story'
import { give } from '../things/bag'
import { post } from './messages'

const ON_THE_WAY = MINUTE

/**
 * The money lines have no {thing} to fill in, which is why `thank` can be called without one.
 */
const THANKS = {
  money: [
    say(
      'It came through. I will try to spend it on something you would approve of.',
      '钱到了。我尽量花在你会点头的地方。',
    ),
    say('You did not have to. I am glad you did.', '其实不用的。不过我很高兴。'),
    say('Thank you! The purse feels braver already.', '谢谢！钱包一下子有底气了。'),
  ],
  thing: [
    say('{thing}! How did you know?', '{thing}！你怎么知道的？'),
    say('Found it in my bag. Thank you for thinking of me.', '在包里找到了。谢谢你惦记我。'),
  ],
  treat: [
    say('{thing}! You spoil me.', '{thing}！你真惯着我。'),
    say('I was just thinking of {thing}. Were you listening?', '我刚才正想着{thing}呢，你偷听了？'),
    say('{thing}! Everything tastes better when it is from you.', '你请的{thing}，就是比较香。'),
  ],
}

export function thank(stage: Stage, me: Resident, kind: keyof typeof THANKS, thing: Pair | string = '') {
  // A function, so that nextFor runs only if a message is really posted. A sleeping resident sends
  // no thanks, and none are kept for later.
  const words = () => fill(nextFor(me, `thanks ${kind}`, THANKS[kind]), { thing })[stage.world.locale]
  if (me.vitals.strain !== 'sleep') post(stage, me, words(), false)
  // Runs during sleep too, since the gift itself may have added a message that the phone has to
  // show.
  tellPhone(stage, me)
}

export function receiveTransfer(stage: Stage, me: Resident, amount: number, note: string) {
  const notice = withNote(say('The player has sent some money.', '玩家转来了一笔钱。'), note)
  earn(stage, me, amount, { kind: 'player_gift', party: 'player', notice })
  thank(stage, me, 'money')
}

/**
 * The caller supplies what is in the parcel; the number and both times are set here. The returned
 * id is the action_id under which the gift is listed as pending.
 */
export function sendParcel({ world }: Stage, me: Resident, gift: Pick<Parcel, 'item' | 'quantity' | 'note'>): number {
  const id = newNumberIn(world)
  me.parcels.push({ ...gift, id, at: world.time, createdAt: new Date().toISOString() })
  return id
}

export const pendingGiftsOf = ({ parcels }: Resident): PlayerConversation['pending_gifts'] =>
  parcels.map(({ id, createdAt, item, quantity }) => ({
    action_id: id,
    created_at: createdAt,
    item_template_id: item,
    quantity,
  }))

export function handOverParcels(stage: Stage, me: Resident) {
  // Parcels are added at the end and all wait equally long, so if the first is not due, the later
  // ones are not either. Each is taken off the list before it is unpacked, so it can't be handed
  // over twice.
  while (me.parcels[0] && me.parcels[0].at + ON_THE_WAY <= stage.world.time) unpack(stage, me, me.parcels.shift()!)
}

function unpack(stage: Stage, me: Resident, { item, quantity, note }: Parcel) {
  give(stage, me, item, quantity, 'received')
  tally(stage.world, 'gifts')
  tally(stage.world, 'gift_items', quantity)
  // `post` returns the very object that it put in the thread, so assigning to it changes the
  // stored message. It is marked as read at once, and `gift` lets the chat show what came with the
  // note.
  Object.assign(post(stage, me, note, true), { read: true, gift: { item_template_id: item, quantity } })
  const words = { thing: nameOf(item), n: String(quantity) }
  const told = fill(say('A gift from the player: {thing} ×{n}.', '玩家送来的礼物：{thing} ×{n}。'), words)
  const notice = { category: 'delivery', title: say('A parcel', '一个包裹'), content: withNote(told, note) }
  write(stage, me, null, { notice: { record_type: 'system_notice', ...notice } })
  const text = fill(say('A gift from you: {thing} ×{n}', '你送来的礼物：{thing} ×{n}'), words)
  remember(stage, me, { group: 'player', text })
  // Comes last so that the thanks follow the gift in the thread, and because `thank` is what tells
  // the phone about both messages.
  thank(stage, me, 'thing', nameOf(item))
}
