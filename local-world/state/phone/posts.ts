/** What residents post. The neighbours' answers are settled with the post, and each shows when its time has come. */
import { numberOf } from '../../ground/chance'
import { DAY, HOUR, MINUTE } from '../../ground/game-time'
import type { Resident, World } from '../../memory'
import type { PastimeName } from '../../texts/people/personas'
import { POSTS, type PostText } from '../../texts/phone/posts'
import { newNumberIn } from '../money/ledger'
import type { Reaction } from '../records'
import { hasView } from './photos'

const POSTS_KEPT = 5
const REST = 5 * HOUR // between two posts of one resident
const FRESH_AGAIN = 2 * DAY // when the city may hear the same words again

/** `pause` lies between one reaction and the next. */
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
