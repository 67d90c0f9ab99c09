/*
 * Answers the requests of the singer app and of the music lists behind it. The app's own request
 * returns the first few fans, followed people and songs together with the totals; the other
 * requests continue those lists, show one song, or page through the history. The lists are built
 * anew from the state for each request and then cut by `pageOf`, so a cursor is the key of a row
 * and not a position.
 */
import type { SingerAppPayload } from '@/app/api/music'
import { ProficiencyLevel } from '@/app/labels/data/residents'
import { levelOf } from '../../catalogue/skills-and-effects'
import { refuse } from '../../ground/refusal'
import { refuseField, type Fields } from '../../ground/request-fields'
import { fill, labelOf, say } from '../../ground/words'
import {
  fansOf,
  followedBy,
  isOnSetlist,
  musicHistory,
  nextShow,
  SETLIST_LIMIT,
  songDetail,
  songsOf,
} from '../../state/phone/singer'
import type { Operations } from '../operation'

/**
 * Also the length of the lists in the singer app, whose last row serves as the cursor for the next
 * page.
 */
const PAGE = 5

/**
 * Returns the next page of `rows`. `cursor` is the name of a query parameter. The value of this parameter is the key of
 * the last row that the client already has.
 */
function pageOf<Row>(rows: Row[], keyOf: (row: Row) => string, query: Fields, cursor: string) {
  const last = query.textOr(cursor, null)
  // `findIndex` gives -1 for an unknown key, and adding 1 makes that 0, which leads to the
  // refusal. A row found at index 4 gives 5, the row after it.
  const from = last === null ? 0 : rows.findIndex((row) => keyOf(row) === last) + 1 || refuseField(cursor)
  const page = rows.slice(from, from + PAGE)
  // With 12 rows, a page from 5 ends at index 9, and 10 < 12 makes that row's key the cursor. The
  // page from 10 gets null. While rows remain the page is full, so its last row exists.
  return { page, next_cursor: from + PAGE < rows.length ? keyOf(page.at(-1)!) : null }
}

export const music: Operations = {
  'GET /game/phone/singer': ({ account: { locale }, query, watched }): { payload: SingerAppPayload } => {
    const { world, resident: me } = watched(query.text('role_id'))
    // The full lists are needed for the totals, even though only the first rows are sent.
    const [songs, fans, following] = [songsOf(me, locale), fansOf(world, me), followedBy(world, me)]
    // Filtered from all songs, not just from the first page. Without a setlist there is no concert
    // either.
    const setlist = songs.filter(isOnSetlist)
    // A resident that has no singing skill counts as 0.
    const level = labelOf(ProficiencyLevel[levelOf(me.skills.singing ?? 0)])
    return {
      payload: {
        skill: fill(say('{level} singer', '{level}歌手'), { level })[locale],
        active: songs.length > 0,
        fans_count: fans.length,
        following_count: following.length,
        fans: fans.slice(0, PAGE),
        following: following.slice(0, PAGE),
        songs: songs.slice(0, PAGE),
        next_song_cursor: songs.length > PAGE ? songs[PAGE - 1]!.song_id : null,
        setlist,
        setlist_limit: SETLIST_LIMIT,
        concerts: setlist.length ? [nextShow(world, me, locale)] : [],
        pending_agreements: [],
      },
    }
  },

  'GET /game/music/songs': ({ account, query, watched }) => {
    const { resident } = watched(query.text('role_id'))
    const { page, next_cursor } = pageOf(songsOf(resident, account.locale), (song) => song.song_id, query, 'before')
    return { songs: page, next_cursor }
  },

  'GET /game/music/songs/{song_id}': ({ account, path, query, watched }) => {
    const { resident } = watched(query.text('role_id'))
    // Searches the resident's own songs, so a song that it doesn't have is refused like one that
    // doesn't exist.
    const song = resident.songs.find((id) => id === path.song_id)
    return songDetail(song ?? refuse(404, 'There is no such song.', '没有这首歌。'), account.locale)
  },

  'GET /game/music/people': ({ query, watched }) => {
    const { world, resident } = watched(query.text('role_id'))
    // Both functions take the same arguments and return people with a `role_id`, so one paging
    // call serves either list.
    const listOf = query.oneOf('following', ['true', 'false']) === 'true' ? followedBy : fansOf
    const { page, next_cursor } = pageOf(listOf(world, resident), (person) => person.role_id, query, 'after')
    return { people: page, next_cursor }
  },

  'GET /game/music/history': ({ account, query, watched }) => {
    const { world, resident } = watched(query.text('role_id'))
    const history = musicHistory(world, resident, account.locale)
    const { page, next_cursor } = pageOf(history, (entry) => entry.event_id, query, 'before')
    return { entries: page, next_cursor }
  },
}
