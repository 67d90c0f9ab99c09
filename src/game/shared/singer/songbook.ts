/** The viewed role as a singer: its profile, the lists of songs, people and events, and the lyrics of a song. */
import { computed, shallowRef, watch, type Ref } from 'vue'
import {
  getMusicHistory,
  getSingerApp,
  getSong,
  listMusicPeople,
  listSongs,
  type MusicHistoryEntry,
  type MusicPerson,
  type SingerAppPayload,
  type SingerSong,
  type SongDetail,
} from '@/app/api/music'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { createCursorList } from '@/game/core/stores/cursor-list'
import { useGameStore } from '@/game/core/stores/game-store'
import { createLoaderMap } from '@/game/core/stores/loaders-on-demand'
import { localizeOnce } from '@/game/core/world/texts-in-two-languages'
import { useOneOpen } from '@/ui-kit/components/one-open'
import { latestAcceptedRequest } from '../declutter/declutter-selection'
import { useRepeatedLoad } from '../messages/repeated-load'

export type Songbook = ReturnType<typeof useSongbook>

/**
 * Loads the profile at once; lyrics and history wait until they are opened. The role's id is read
 * anew for every request, never stored.
 */
export function useSongbook() {
  const game = useGameStore()
  const roleId = () => game.currentRoleId ?? ''

  // The profile's answer contains the first pages of three lists, so these lists wait for it.
  let asked: Promise<SingerAppPayload>
  // Keeps the promise of the latest profile request, so that one answer serves the profile and the
  // first pages of songs, fans and following. If the request fails, all four fail.
  const fetchProfile = () => (asked = getSingerApp(roleId()).then(({ payload }) => payload))
  const firstPages = () => asked

  const profile = createAsyncResource<SingerAppPayload | null>(null)
  const songs = songList(roleId, firstPages)
  const fans = peopleList('fans', roleId, firstPages)
  const following = peopleList('following', roleId, firstPages)
  const history = historyList(roleId)
  const historyOpen = shallowRef(false)

  const details = createLoaderMap((_songId: string) => createAsyncResource<SongDetail | null>(null))
  const openSong = useOneOpen()

  async function loadProfile(): Promise<void> {
    if (!roleId()) return
    // The profile has to start before the lists, because their first page reads the promise it
    // leaves in `asked`. Only the profile is awaited; the lists settle on their own.
    const landed = profile.load(fetchProfile)
    for (const list of [songs, fans, following]) void list.load()
    await landed
  }

  function loadSong(songId: string): void {
    const detail = details.get(songId)
    // Does nothing while the lyrics are there or on their way. After a failure neither holds, so
    // calling it again is the retry.
    if (!detail.loaded.value && !detail.pending.value) void detail.load(() => getSong(roleId(), songId))
  }

  function forgetSongs(): void {
    details.reset()
    openSong.close()
  }

  void loadProfile()

  // The ids joined into one string, such as "a,b", so that two loads compare by content and not by
  // array identity. It is undefined until a profile has arrived.
  const firstSongs = () => profile.data.value?.songs.map(({ song_id }) => song_id).join()
  // A list longer than the profile's part of it must contain further pages: 50 songs against a
  // first page of 20, for example.
  const isLonger = ({ items }: { items: Readonly<Ref<readonly unknown[]>> }, first: unknown[] = []) =>
    items.value.length > first.length
  /** Whether the player has loaded further pages, which another load of the profile would drop. */
  function hasReadOn(): boolean {
    const first = profile.data.value
    return isLonger(songs, first?.songs) || isLonger(fans, first?.fans) || isLonger(following, first?.following)
  }
  let songsBefore: string | undefined
  // The server may go on listing a discarded song for a while, so the load repeats until the first
  // page differs from `songsBefore`. It also ends on an error, or once the player has read
  // further, as another load would throw those pages away.
  const reloadAfterDeclutter = useRepeatedLoad(
    loadProfile,
    () => Boolean(profile.error.value) || firstSongs() !== songsBefore || hasReadOn(),
  )
  watch(
    () => latestAcceptedRequest(game.role?.player_declutter, ['song']),
    (request) => {
      // The watcher doesn't run at setup, so a discard accepted before this point causes no extra
      // load.
      if (request === undefined) return
      // Has to be noted before the reload starts, or the new list would be compared with itself.
      songsBefore = firstSongs()
      // Lyrics already loaded may belong to the discarded song, so all are dropped and the open
      // song is closed.
      forgetSongs()
      void reloadAfterDeclutter()
    },
  )

  return {
    profile: computed(() => profile.data.value && localizeOnce(profile.data.value)),
    profileError: profile.error,
    loadProfile,
    songs,
    fans,
    following,

    history,
    historyOpen,
    // The history is asked for when it is first opened; closing and opening it again keeps what is
    // there.
    showHistory(open: boolean): void {
      historyOpen.value = open
      if (open && !history.loaded.value && !history.loading.value) void history.load()
    },

    details,
    loadSong,
    isSongOpen: openSong.isOpen,
    showSong(songId: string, open: boolean): void {
      openSong.setOpen(songId, open)
      if (open) loadSong(songId)
    },
  }
}

type FirstPages = () => Promise<SingerAppPayload>

const songList = (roleId: () => string, firstPages: FirstPages) =>
  createCursorList<SingerSong, string>({
    keyOf: (song) => song.song_id,
    async fetchPage(before) {
      // No cursor means the first page, which comes out of the profile's answer without a request
      // of its own. An empty cursor from the server becomes null, which ends the list.
      if (before === null) {
        const { songs, next_song_cursor } = await firstPages()
        return { items: songs, next: next_song_cursor || null }
      }
      const page = await listSongs(roleId(), before)
      return { items: page.songs, next: page.next_cursor || null }
    },
  })

const peopleList = (kind: 'fans' | 'following', roleId: () => string, firstPages: FirstPages) =>
  createCursorList<MusicPerson, string>({
    keyOf: (person) => person.role_id,
    async fetchPage(after) {
      if (after === null) {
        const { [kind]: items, [`${kind}_count` as const]: count } = await firstPages()
        // The profile gives a total but no cursor for people, so the last person's id serves as
        // one. With 30 fans and 20 in the answer, the next page starts after the 20th.
        return { items, next: count > items.length ? (items.at(-1)?.role_id ?? null) : null }
      }
      const page = await listMusicPeople(roleId(), kind === 'following', after)
      return { items: page.people, next: page.next_cursor || null }
    },
  })

/**
 * The profile has no part of the history, so here even the first page is a request, with null as
 * its cursor.
 */
const historyList = (roleId: () => string) =>
  createCursorList<MusicHistoryEntry, string>({
    keyOf: (entry) => entry.event_id,
    async fetchPage(before) {
      const page = await getMusicHistory(roleId(), before)
      return { items: page.entries, next: page.next_cursor || null }
    },
  })

export const songbookErrorText = (failure: unknown): string =>
  actionErrorText(failure, translate('phone.singer.loading'))
