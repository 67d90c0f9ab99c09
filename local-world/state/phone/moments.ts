/** The posts of a world as they stand now. Whoever has left the city has taken their words along. */
import type { MomentActivity, MomentComment, MomentPerson, MomentPost } from '@/app/api/moments'
import { placeName } from '../../catalogue/places/city-plan'
import { gameTime, HOUR } from '../../ground/game-time'
import type { Resident, World } from '../../memory'
import type { Post, Reaction } from '../records'

const PREVIEWED = 2
const READ_AFTER = 2 * HOUR

interface Posted {
  author: Resident
  post: Post
}

/** Newest first. */
export const postsOf = ({ residents }: World): Posted[] =>
  Object.values(residents)
    .flatMap((author) => author.posts.map((post) => ({ author, post })))
    .toSorted((a, b) => b.post.id - a.post.id)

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

/** Likes and comments on its posts, and answers to its comments; newest first, which is the order of `rank`. */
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
