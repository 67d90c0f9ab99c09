/**
 * What residents post, with their neighbours' likes and comments. When a resident leaves the city, its posts, comments
 * and likes are no longer shown.
 */
import type { MomentActivity, MomentComment, MomentPerson, MomentPost } from '@/app/api/moments'
import { placeName } from '../../catalogue/places/city-plan'
import { numberOf } from '../../ground/chance'
import { DAY, gameTime, HOUR, MINUTE } from '../../ground/game-time'
import type { Resident, World } from '../../memory'
import type { PastimeName } from '../../texts/people/personas'
import { POSTS, type PostText } from '../../texts/phone/posts'
import { newNumberIn } from '../money/ledger'
import type { Post, Reaction } from '../records'
import { hasView } from './photos'

const PREVIEWED = 2
const READ_AFTER = 2 * HOUR

interface Posted {
  author: Resident
  post: Post
}

export const postsOf = ({ residents }: World): Posted[] =>
  Object.values(residents)
    .flatMap((author) => author.posts.map((post) => ({ author, post })))
    .toSorted((a, b) => b.post.id - a.post.id)

/** The posts in one channel. Friends are the resident's contacts, and all who have liked its posts. */
export function postsFor(world: World, me: Resident, channel: 'friends' | 'city' | 'mine'): Posted[] {
  const fans = me.posts.flatMap(({ likes }) => sofar(world, likes).map(({ by }) => by))
  const friends = channel === 'friends' ? [...Object.keys(me.friends), ...fans] : []
  return postsOf(world).filter(({ author }) => channel === 'city' || author === me || friends.includes(author.id))
}

export const personOf = ({ id, name, gender, appearance }: Resident): MomentPerson => ({
  role_id: id,
  name,
  gender,
  appearance,
})

export const sofar = <Kind extends Reaction>({ time, residents }: World, reactions: Kind[]): Kind[] =>
  reactions.filter(({ at, by }) => at <= time && by in residents)

export function commentsOn(world: World, post: Post): MomentComment[] {
  return sofar(world, post.comments).map(({ id, at, by, to = '', content }) => {
    const answered = world.residents[to]
    return {
      id,
      author: personOf(world.residents[by]!),
      reply_to: answered ? { role_id: answered.id, name: answered.name } : null,
      content: content[world.locale],
      created_at: gameTime(at).current_datetime,
    }
  })
}

export function shownPost(world: World, { author, post }: Posted): MomentPost {
  const comments = commentsOn(world, post)
  return {
    id: post.id,
    author: personOf(author),
    content: post.content[world.locale],
    created_at: gameTime(post.at).current_datetime,
    photo: post.photo ? { place_name: placeName(post.place)[world.locale] } : null,
    like_count: sofar(world, post.likes).length,
    comment_count: comments.length,
    comments: comments.slice(0, PREVIEWED),
  }
}

/** Likes and comments on the resident's posts, and replies to its comments. Newest first, sorted by `rank`. */
export function activityOf(world: World, me: Resident): { rank: number; activity: MomentActivity }[] {
  const received = postsOf(world).flatMap(({ author, post }) => {
    const likes = author === me ? sofar(world, post.likes) : []
    const comments = sofar(world, post.comments).filter(({ by, to }) => by !== me.id && (author === me || to === me.id))
    const entry = ({ id, at, by }: Reaction, kind: MomentActivity['kind'], content: string) => ({
      rank: at * 1000 + (id % 1000),
      activity: {
        id,
        kind,
        author: personOf(world.residents[by]!),
        content,
        post_id: post.id,
        post_content: post.content[world.locale],
        created_at: gameTime(at).current_datetime,
        role_has_read: world.time - at > READ_AFTER,
      },
    })
    return [
      ...likes.map((like) => entry(like, 'like', '')),
      ...comments.map((comment) => entry(comment, 'comment', comment.content[world.locale])),
    ]
  })
  return received.toSorted((a, b) => b.rank - a.rank)
}

const POSTS_KEPT = 5
const REST = 5 * HOUR // between two posts of a resident without a player; all others may post every hour
const FRESH_AGAIN = 2 * DAY // after this time, the same text can be posted again

/**
 * Posts a text, and already creates the likes and comments that it will get later. Their times are `pause` game seconds
 * apart. Each like or comment stays hidden until its time has come.
 */
export function publish(world: World, me: Resident, { says, photo, comments }: Omit<PostText, 'after'>, pause: number) {
  const [id, now] = [newNumberIn(world), Math.floor(world.time)]
  const readers = Object.values(world.residents)
    .filter((other) => other !== me && (other.owner === null || other.id in me.friends))
    .toSorted((a, b) => numberOf(`${id} ${a.id}`) - numberOf(`${id} ${b.id}`))
  const react = (by: Resident, step: number): Reaction => ({
    id: newNumberIn(world),
    at: now + step * pause,
    by: by.id,
  })

  const likes = readers.slice(0, comments.length + 1 + (numberOf(`${id}`) % 5)).map(react)
  const below = comments.slice(0, readers.length).flatMap(([content, answer], turn) => {
    const reader = readers[turn]!
    const comment = { ...react(reader, turn * 2), content }
    return answer ? [comment, { ...react(me, turn * 2 + 1), content: answer, to: reader.id }] : comment
  })
  // An older post with the same text is deleted, so that nobody reads it twice.
  for (const other of Object.values(world.residents))
    other.posts = other.posts.filter(({ content }) => content.en !== says.en)
  const post = { id, at: now, place: me.place, content: says, photo: Boolean(photo) && hasView(me.place) }
  me.posts = [...me.posts, { ...post, likes, comments: below }].slice(-POSTS_KEPT)
}

export function postAbout(world: World, me: Resident, pastime: PastimeName) {
  if (world.time - (me.posts.at(-1)?.at ?? -REST) < (me.owner === null ? REST : HOUR)) return
  const lately = Object.values(world.residents).flatMap(({ posts }) =>
    posts.flatMap(({ at, content }) => (world.time - at < FRESH_AGAIN ? content.en : [])),
  )
  const text = POSTS.find(({ after, says }) => after.includes(pastime) && !lately.includes(says.en))
  if (text) publish(world, me, text, 11 * MINUTE)
}
