/** The messages app of a resident's phone. A player who reads them marks nothing as read: only the resident does. */
import { timingSafeEqual } from 'node:crypto'
import { gameTime } from '../../ground/game-time'
import { refuse } from '../../ground/refusal'
import type { Fields } from '../../ground/request-fields'
import { digest } from '../../ground/secrets'
import { contactList } from '../../state/phone/contacts'
import { groupMessages, SCOPES } from '../../state/phone/group-chats'
import { viewOf } from '../../state/phone/photos'
import { mediaOf, signatureOf } from '../../state/phone/picture-address'
import { threadsOf, unreadIn, writerName } from '../../state/phone/threads'
import type { Call, Operations } from '../operation'
import { versioned } from '../versioned'

/**
 * A request may ask for up to 100 messages, but gets no more than this. So clients must go by
 * `has_more`, not by the number of messages they receive.
 */
const MOST_A_PAGE = 20
/** A thread's id is this prefix and the other resident's id. So a client can't use a thread's id as a resident's. */
const THREAD = 'thread_'

const timeOf = (second: number) => gameTime(second).current_datetime

/**
 * Pages backwards through messages that must be sorted from old to new: the page is cut from the
 * end and keeps that order. Its first message is the oldest, so its id is the cursor for the next
 * page. Of messages 1 to 45 with a limit of 50, the pages are 26 to 45, 6 to 25 and 1 to 5.
 */
function pageOf<Message extends { message_id: number }>(all: Message[], query: Fields) {
  // Only an absent parameter means no bound. One that is given must be a whole number from 1.
  const before = query.textOr('before_message_id', null) === null ? Infinity : query.whole('before_message_id', 1)
  const earlier = all.filter(({ message_id }) => message_id < before)
  const page = earlier.slice(-Math.min(query.whole('limit', 1, 100), MOST_A_PAGE))
  const has_more = page.length < earlier.length
  return { messages: page, has_more, next_before_message_id: has_more ? page[0]!.message_id : null }
}

export const messages: Operations = {
  'GET /game/phone/sms/threads': ({ query, watched }) => {
    const { world, resident: me } = watched(query.text('role_id'))
    const threads = [...threadsOf(me)].map(([peer, texts]) => {
      // The last text is the latest, and a thread must have at least one. `threadsOf` groups texts
      // by the other resident, so a peer without texts has no thread.
      const { id, from, content, at, picture } = texts.at(-1)!
      const media_type = picture ? (picture.postcard ? 'postcard' : 'photo') : null
      return {
        thread_id: `${THREAD}${peer}`,
        peer_name: writerName(world, peer),
        peer_gender: world.residents[peer]?.gender ?? 'male',
        peer_appearance: world.residents[peer]?.appearance ?? null,
        unread_count: unreadIn(texts, me),
        preview: { message_id: id, from_me: from === me.id, media_type, content, sent_at: timeOf(at) },
      }
    })
    return { threads } // unsorted on purpose: the client must sort them
  },

  'GET /game/phone/sms/thread': ({ backend, query, watched }) => {
    const { world, resident: me } = watched(query.text('role_id'))
    const texts =
      threadsOf(me).get(query.text('thread_id').replace(THREAD, '')) ??
      refuse(404, 'There is no such thread.', '没有这个会话。')
    // The texts are wrapped only to give them the `message_id` that `pageOf` needs. Names and
    // media are added after the cut, just for the messages of this page.
    const page = pageOf(
      texts.map((text) => ({ message_id: text.id, text })),
      query,
    )
    const told = page.messages.map(({ text: { id, from, to, content, at, readAt, picture } }) => ({
      message_id: id,
      from_role_id: from,
      from_name: writerName(world, from),
      to_role_id: to,
      to_name: writerName(world, to),
      content,
      read_at: readAt === null ? null : timeOf(readAt),
      sent_at: timeOf(at),
      media: mediaOf(backend.memory, world, id, picture),
    }))
    // `messages` must come after the spread, to replace the wrapped texts with the finished ones.
    return { ...page, messages: told }
  },

  'GET /game/phone/group/messages': ({ query, watched }) => {
    const { world, resident } = watched(query.text('role_id'))
    const all = groupMessages(world, resident, query.oneOf('scope', SCOPES))
    // The membership is checked before `pageOf` runs, so an outsider gets the 404 even if the
    // paging parameters are wrong too.
    return pageOf(all ?? refuse(404, 'This resident is not in that group.', '这个角色不在这个群里。'), query)
  },

  'GET /game/phone/contacts': ({ query, watched }) => {
    const { world, resident } = watched(query.text('role_id'))
    return versioned(query, { contacts: contactList(world, resident) })
  },
}

/**
 * Takes a plain `Call`, so there is no account to check. The signature in the address decides
 * alone.
 */
export const openMessageMedia: Operations<Call> = {
  'GET /game/phone-media/{id}/asset': ({ backend, path: { id = '' }, query }) => {
    const place = query.text('place')
    // The signature is computed from the id and the place, so one made for a picture doesn't fit
    // another id or place.
    const [given, right] = [query.text('signature'), signatureOf(backend.memory, id, place)]
    // `timingSafeEqual` throws if the lengths differ, and a client can send a signature of any
    // length. Digests have equal lengths.
    const isSigned = timingSafeEqual(Buffer.from(digest(given)), Buffer.from(digest(right)))
    return isSigned ? viewOf(place, Number(id)) : refuse(404, 'This picture is not there.', '没有这张图片。')
  },
}
