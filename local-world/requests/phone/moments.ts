/*
 * Answers the moments app: feeds, activity, profiles, and the comments, likes and photo of a post.
 * Each operation gets the reader's world through `watched`, so a post or person is looked up only
 * there. Lists are filtered by the client's cursor first and then cut by `page`, which also gives
 * the next cursor.
 */
import type { MomentsHead, MomentsProfile } from '@/app/api/moments'
import type { Citizen } from '../../backend'
import { refuse } from '../../ground/refusal'
import type { Fields } from '../../ground/request-fields'
import { activityOf, commentsOn, personOf, postsFor, postsOf, shownPost, sofar } from '../../state/phone/moments'
import { viewOf } from '../../state/phone/photos'
import { SIGNATURES } from '../../texts/phone/posts'
import type { Operations, SignedCall } from '../operation'

const PAGE = 10

/**
 * The cursor is that of the last item shown, and the next request leaves it out by comparing
 * strictly. Exactly ten items give null, so there is no empty last page.
 */
function page<Item>(items: Item[], cursorOf: (item: Item) => number) {
  return { items: items.slice(0, PAGE), next: items.length > PAGE ? cursorOf(items[PAGE - 1]!) : null }
}

const channelOf = ({ world, resident }: Citizen, query: Fields) =>
  postsFor(world, resident, query.oneOf('channel', ['friends', 'city', 'mine']))

/**
 * Looks through the posts of the whole world, whatever channel they are in. Returns the world next
 * to the post's own fields, so callers can take what they need.
 */
function postIn({ query, path, watched }: SignedCall) {
  const { world } = watched(query.text('role_id'))
  const posted = postsOf(world).find(({ post }) => String(post.id) === path.post_id)
  return { world, ...(posted ?? refuse(404, 'This post is gone.', '这条动态已经不在了。')) }
}

export const moments: Operations = {
  'GET /game/moments': ({ query, watched }) => {
    const reader = watched(query.text('role_id'))
    const [by, before] = [query.textOr('author_id', null), query.wholeOr('before', Infinity)]
    // `latest_id` is taken from this list, before the cursor applies. So it names the newest post
    // even when an older page is read, and the newest of one author if `author_id` is given.
    const all = channelOf(reader, query).filter(({ author }) => by === null || author.id === by)
    const { items, next } = page(
      all.filter(({ post }) => post.id < before),
      ({ post }) => post.id,
    )
    const posts = items.map((posted) => shownPost(reader.world, posted))
    return { posts, next_before: next, latest_id: all[0]?.post.id ?? 0 }
  },

  'GET /game/moments/head': ({ query, watched }): MomentsHead => ({
    latest_id: channelOf(watched(query.text('role_id')), query)[0]?.post.id ?? 0,
  }),

  'GET /game/moments/activity': ({ query, watched }) => {
    const { world, resident } = watched(query.text('role_id'))
    const before = query.wholeOr('before', Infinity)
    // Activities are paged by `rank`, which isn't part of the answer except as the cursor.
    const { items, next } = page(
      activityOf(world, resident).filter(({ rank }) => rank < before),
      ({ rank }) => rank,
    )
    return { activities: items.map(({ activity }) => activity), next_before: next }
  },

  'GET /game/moments/profiles/{role_id}': ({ query, path, watched }): MomentsProfile => {
    const { world, resident } = watched(query.text('role_id'))
    const person =
      Object.values(world.residents).find(({ id }) => id === path.role_id) ??
      refuse(404, 'Nobody of this name lives here.', '这里没有这个人。')
    // Not every persona has a signature in the world's language, and then it is null.
    const signature = SIGNATURES[person.persona]?.[world.locale] ?? null
    // Both come from the same world's residents, so comparing the objects is enough.
    return { person: personOf(person), signature, is_self: person === resident }
  },

  'GET /game/moments/{post_id}': (call) => {
    const { world, ...posted } = postIn(call)
    return shownPost(world, posted)
  },

  'GET /game/moments/{post_id}/comments': (call) => {
    const { world, post } = postIn(call)
    const after = call.query.wholeOr('after', 0)
    // Comments run from old to new, unlike the other lists, so the cursor is a lower bound and
    // starts at 0.
    const { items, next } = page(
      commentsOn(world, post).filter(({ id }) => id > after),
      ({ id }) => id,
    )
    return { comments: items, next_after: next }
  },

  'GET /game/moments/{post_id}/likes': (call) => {
    const { world, post } = postIn(call)
    const before = call.query.wholeOr('before', Infinity)
    const likes = sofar(world, post.likes).filter(({ id }) => id < before)
    // Likes are stored from old to new and shown the other way round. Of likes 1 to 12, the first
    // page has 12 to 3, and `before=3` then gives 2 and 1.
    const { items, next } = page(likes.toReversed(), ({ id }) => id)
    return { people: items.map(({ by }) => personOf(world.residents[by]!)), next_before: next }
  },

  'GET /game/moments/{post_id}/photo': (call) => {
    const { post } = postIn(call)
    return post.photo ? viewOf(post.place, post.id) : refuse(404, 'This post has no photo.', '这条动态没有照片。')
  },
}
