/*
 * Exercises the singer app's paged lists, lyrics and history against scripted replies. The profile
 * brings the first entries of songs, fans and followed singers, and separate requests fetch the
 * rest. An accepted request to clear out songs, sent as a role update, makes the app load the
 * profile again, so several tests use it to see what survives a reload. Paths without a scripted
 * reply fail, which the tests use for their error cases.
 */
import { expect, test } from 'vitest'
import { refusal, wait } from '@/game/core/testing/scripted-world'
import { openPhone, slowly, versioned } from '../../testing/open-phone'

const [PROFILE, SONGS, PEOPLE, HISTORY] = [
  '/game/phone/singer',
  '/game/music/songs',
  '/game/music/people',
  '/game/music/history',
]

const song = (song_id: string) => ({ song_id, title: { zh: song_id, en: `Song ${song_id}` }, rarity: 'common' })
const person = (role_id: string) => ({ role_id, name: role_id })
/**
 * Three fans with two listed, and a song cursor, mean that more can be loaded. The one followed
 * singer is already listed, so that list has no button for more.
 */
const profile = (changes: object = {}) =>
  versioned({
    skill: 'Skilled singer',
    active: true,
    fans_count: 3,
    following_count: 1,
    fans: [person('Ada'), person('Bo')],
    following: [person('Bo')],
    songs: [song('a'), song('b')],
    next_song_cursor: 'b',
    setlist: [song('a')],
    setlist_limit: 6,
    concerts: [],
    pending_agreements: [],
    ...changes,
  })

const answer = { kind: 'song', outcome: 'accepted', removed_count: 1, skipped_count: 0, cash_refund: 0 }
/**
 * The request_id is what tells one accepted request from another.
 */
const accepted = (request_id: string) => ({ player_declutter: { pending: null, recent: [{ ...answer, request_id }] } })

async function openSinger() {
  const opened = await openPhone('singer', {
    role: { gameplay_footprints: { singer: 1 } },
    answers: { [PROFILE]: profile() },
  })
  return { ...opened, songs: () => opened.textsOf('.heading .name') }
}

test('the buttons for more songs, fans and history load the next entries, also after a failed request', async () => {
  const { phone, answers, askedFor, songs, textsOf, press } = await openSinger()
  for (const words of ['More songs', 'More fans', 'Browse history']) await press(words)
  expect(textsOf('[role=alert]')).toHaveLength(3)
  expect(phone.text()).not.toMatch(/No history yet|More followed singers/)

  // Song b is in the profile already and comes again here, yet it must be listed once.
  answers[SONGS] = () => ({ songs: [song('b'), song('c')], next_cursor: null })
  answers[PEOPLE] = () => ({ people: [person('Cy')], next_cursor: null })
  // The entry is named after the cursor it was asked for, so "new" and then "old" prove that the
  // second page used the returned cursor.
  answers[HISTORY] = ({ before = 'new' }) => ({ entries: [{ event_id: before, title: before }], next_cursor: 'old' })
  for (const words of ['Retry', 'More fans', 'Browse history', 'Browse history', 'Earlier entries']) await press(words)
  expect(songs()).toEqual(['Song a', 'Song b', 'Song c'])
  expect(askedFor(PEOPLE).at(-1)).toMatchObject({ following: 'false', after: 'Bo' })
  expect(textsOf('.history li')).toEqual(['new', 'old'])
  expect(phone.text()).not.toMatch(/More songs|More fans/)
  expect(textsOf('[role=alert]')).toEqual([])
})

test('"More followed singers" continues after the last followed singer, not after the last fan', async () => {
  const { answers, askedFor, tellRole, press } = await openSinger()
  // The last fan is Bo and the last followed singer Cy, so the two cursors cannot be confused. A
  // count of 2 with one listed brings up the button.
  answers[PROFILE] = profile({ following: [person('Cy')], following_count: 2 })
  await tellRole(accepted('r1'))
  await press('More followed singers')
  expect(askedFor(PEOPLE)).toMatchObject([{ following: 'true', after: 'Cy' }])
})

test('lyrics are cached until the resident accepts a request to clear out songs', async () => {
  const { answers, askedFor, textsOf, tellRole, press } = await openSinger()
  await press('Song a')
  answers[`${SONGS}/a`] = () => ({ lyrics: '<b>La</b>', materials: [] })
  // Retry makes the second request. The next two presses close and reopen the song, and the count
  // of 2 shows that the lyrics came from the cache. Their tags must appear as plain text.
  for (const words of ['Retry', 'Song a', 'Song a']) await press(words)
  expect([textsOf('.lyrics'), askedFor(`${SONGS}/a`).length]).toEqual([['<b>La</b>'], 2])

  // Accepting closes the song and drops its lyrics, so opening it again costs a third request.
  await tellRole(accepted('r1'))
  expect(textsOf('.lyrics')).toEqual([])
  await press('Song a')
  expect(askedFor(`${SONGS}/a`)).toHaveLength(3)
})

test('reloading the singer profile discards a running "More songs" request and blocks new ones', async () => {
  const { phone, answers, askedFor, songs, textsOf, tellRole, press } = await openSinger()
  // The song request is still running when the profile reload starts, and both finish within the
  // later wait.
  answers[SONGS] = slowly(() => ({ songs: [song('late')], next_cursor: null }))
  await press('More songs')
  answers[PROFILE] = slowly(refusal(400, 'No songbook'))
  await tellRole(accepted('r1'))
  // Clicked while the profile is loading. The counts below stay at one song request and no people
  // request, so these clicks were ignored.
  for (const button of phone.findAll('.px-load-more')) await button.trigger('click')
  await wait(1000)
  expect([askedFor(SONGS).length, askedFor(PEOPLE).length]).toEqual([1, 0])
  // The late song belongs to the earlier profile and must not be added, even though the reload
  // itself failed.
  expect([songs(), textsOf('[role=alert]')]).toEqual([['Song a', 'Song b'], ['No songbook']])

  answers[PROFILE] = profile({ songs: [song('b')] })
  await press('Retry')
  // Paging works again after a successful reload, which shows that the block is lifted and the
  // same reply is now accepted.
  await press('More songs')
  await wait(1000)
  expect(songs()).toEqual(['Song b', 'Song late'])
})
