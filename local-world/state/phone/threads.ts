/** A resident's text messages in threads. The thread with its player has the same messages as the player's chat. */
import { nameOf } from '../../catalogue/things/items'
import { fill, say, type Pair } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { BIG_WEN } from '../../texts/people/regulars'
import type { Text } from '../records'

export const PLAYER = 'player'

type ThreadText = Omit<Text, 'content'> & { content: Pair | string }

const playerThread = (me: Resident): ThreadText[] =>
  me.thread.map(({ id, at, fromPlayer, content, read, picture, gift }) => ({
    id,
    at,
    from: fromPlayer ? PLAYER : me.id,
    to: fromPlayer ? me.id : PLAYER,
    content:
      gift && !content ? fill(say('A gift: {item}', '礼物：{item}'), { item: nameOf(gift.item_template_id) }) : content,
    readAt: read ? at : null,
    picture,
  }))

export function threadsOf(me: Resident): Map<string, ThreadText[]> {
  const threads = new Map<string, ThreadText[]>()
  for (const text of [...playerThread(me), ...me.texts]) {
    const peer = text.from === me.id ? text.to : text.from
    if (!threads.get(peer)?.push(text)) threads.set(peer, [text])
  }
  return threads
}

export const unreadIn = (texts: ThreadText[], me: Resident): number =>
  texts.filter(({ to, readAt }) => to === me.id && readAt === null).length

export function writerName({ residents }: World, id: string): Pair | string {
  if (id === PLAYER) return say('You', '你')
  return residents[id]?.name ?? (id === BIG_WEN.id ? BIG_WEN.name : say('A former neighbour', '搬走的邻居'))
}
