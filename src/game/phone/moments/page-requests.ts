/** Sends the requests for each kind of Moments page, and returns the changed parts of the page's content. */
import {
  getMoment,
  getMomentComments,
  getMomentLikes,
  getMomentsActivity,
  getMomentsHead,
  getMomentsProfile,
  listMoments,
  type MomentActivity,
  type MomentComment,
  type MomentPerson,
  type MomentPost,
  type MomentsChannel,
  type MomentsProfile,
} from '@/app/api/moments'
import type { MomentsTarget } from '@/game/navigation/pages-and-tabs'

/**
 * For a `check`, a feed only asks whether there are new posts, and a profile updates only the person's details. Other
 * pages load the same as for a `refresh`.
 */
export type LoadKind = 'first' | 'more' | 'refresh' | 'check'

export interface MomentsContent {
  posts: readonly MomentPost[] // all loaded posts of a feed or profile; on the page of a single post, only that post
  comments: readonly MomentComment[]
  people: readonly MomentPerson[]
  activities: readonly MomentActivity[]
  profile: MomentsProfile | null
  next: number | null // the cursor for loading more of the list; null at its end
  latest: number // the id of the newest post when the list was last loaded from its top
  serverLatest: number // the id of the newest post that the backend has reported
}

export const NO_CONTENT: MomentsContent = {
  posts: [],
  comments: [],
  people: [],
  activities: [],
  profile: null,
  next: null,
  latest: 0,
  serverLatest: 0,
}

interface Asked {
  roleId: string
  target: MomentsTarget | null // null for a channel's feed
  channel: MomentsChannel
  kind: LoadKind
}

/** Returns a key for an activity. A like's id may not be unique, so the key also contains who liked which post. */
export const activityKey = ({ kind, id, post_id, author }: MomentActivity): string =>
  `${kind}:${id}:${post_id}:${author.role_id}`

/** Whether a post's id isn't a number. A link with the id "activity" would otherwise load the list of activities. */
const isNoPost = ({ kind, id }: MomentsTarget) => ['post', 'photo', 'likes'].includes(kind) && !/^\d+$/.test(id)

export async function fetchContent(
  held: MomentsContent,
  { roleId, target, channel, kind }: Asked,
): Promise<Partial<MomentsContent>> {
  const more = kind === 'more'
  const cursor = more ? held.next : null

  function joined<Item>(before: readonly Item[], page: Item[], keyOf: (item: Item) => unknown): Item[] {
    if (!more) return page
    const known = new Set(before.map(keyOf))
    return [...before, ...page.filter((item) => !known.has(keyOf(item)))]
  }

  async function fetchPosts(author_id?: string): Promise<Partial<MomentsContent>> {
    const { posts, next_before, latest_id } = await listMoments(roleId, { channel, author_id, before: cursor })
    const heads = { serverLatest: latest_id, latest: more ? held.latest : latest_id }
    return { posts: joined(held.posts, posts, ({ id }) => id), next: next_before, ...heads }
  }

  if (!target)
    return kind === 'check' ? { serverLatest: (await getMomentsHead(roleId, channel)).latest_id } : fetchPosts()

  if (isNoPost(target)) return {}
  switch (target.kind) {
    case 'profile': {
      const [list, profile] = await Promise.all([
        kind === 'check' ? {} : fetchPosts(target.id),
        more ? held.profile : getMomentsProfile(roleId, target.id),
      ])
      return { ...list, profile }
    }
    case 'photo':
      return { posts: [await getMoment(roleId, target.id)] }
    case 'post': {
      const [posts, { comments, next_after }] = await Promise.all([
        more ? held.posts : getMoment(roleId, target.id).then((post) => [post]),
        getMomentComments(roleId, target.id, cursor ?? Math.max(0, (target.commentId ?? 0) - 1)),
      ])
      return { posts, comments: joined(held.comments, comments, ({ id }) => id), next: next_after }
    }
    case 'likes': {
      const { people, next_before } = await getMomentLikes(roleId, target.id, cursor)
      return { people: joined(held.people, people, ({ role_id }) => role_id), next: next_before }
    }
    case 'activity': {
      const { activities, next_before } = await getMomentsActivity(roleId, cursor)
      return { activities: joined(held.activities, activities, activityKey), next: next_before }
    }
  }
}
