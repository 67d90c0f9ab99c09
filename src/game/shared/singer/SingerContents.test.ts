/*
 * Mounts the singer's contents in a screen against scripted server answers and presses the words a
 * player would see. The tests cover what a click on a song does in and out of declutter mode, how
 * "Retry" recovers from a refusal, and how long the song list is reloaded after a discard. Answers
 * can be replaced in the middle of a test, which is how a server that recovers or catches up is
 * played.
 */
import { expect, test } from 'vitest'
import { h } from 'vue'
import { sampleSnapshot } from '@/game/core/testing/sample-snapshot'
import { enterScriptedWorld, refusal, wait } from '@/game/core/testing/scripted-world'
import { show } from '@/game/core/testing/show'
import ScreenShell from '@/ui-kit/layout/ScreenShell.vue'
import SingerContents from './SingerContents.vue'

test('the songs page shows writing notes; in declutter mode a click only selects the song', async () => {
  const songs = [{ song_id: 'a', title: 'Kettle', rarity: 'common' }]
  const { askedFor } = await enterScriptedWorld({
    '/game/phone/singer': () => ({ payload: { skill: 'Skilled', songs, setlist: [], fans: [], following: [] } }),
    '/game/music/songs/a': () => ({ lyrics: 'La', materials: [{ stage: 'hook', text: 'Who could want more' }] }),
    '/game/player/declutter-quota': () => ({ requests_left_today: 1, max_targets: 5 }),
  })
  const { view: page, press } = await show(() =>
    h(ScreenShell, { screenId: 'assets.songs-detail' }, () => h(SingerContents, { songsOnly: true })),
  )

  // In declutter mode this press selects the song, so no request for its lyrics may go out.
  for (const words of ['Declutter', 'Kettle']) await press(words)
  expect(page.get('[aria-pressed=true]').text()).toContain('Kettle')
  expect(askedFor('/game/music/songs/a')).toEqual([])

  // "Cancel" leaves declutter mode, and the same press on the song now opens it.
  for (const words of ['Cancel', 'Kettle', 'Writing notes']) await press(words)
  // The stage's label and the note stand in separate elements, so their texts join without a
  // space.
  expect(page.text()).toContain('HookWho could want more')
  // The skill is part of the same answer, but `songsOnly` leaves it out.
  expect(page.text()).not.toContain('Skilled')
})

test('pressing "Retry" loads song lyrics and the music history again after a failure', async () => {
  const songs = [{ song_id: 'a', title: 'Kettle', rarity: 'common' }]
  const { answers } = await enterScriptedWorld({
    '/game/phone/singer': () => ({ payload: { skill: 'Skilled', songs, setlist: [], fans: [], following: [] } }),
    '/game/music/songs/a': refusal(400),
    '/game/music/history': refusal(400),
  })
  const { view: page, press } = await show(() => h(ScreenShell, { screenId: 'phone.singer' }, () => h(SingerContents)))
  await press('Kettle')
  // Replaced only after the first request was refused, so the lyrics can come from nowhere but the
  // retry.
  answers['/game/music/songs/a'] = () => ({ lyrics: 'La la', materials: [] })
  await press('Retry')
  expect(page.text()).toContain('La la')

  await press('history')
  answers['/game/music/history'] = () => ({ entries: [{ event_id: 'e', title: 'First gig', description: '' }] })
  await press('Retry')
  expect(page.text()).toContain('First gig')
})

test('the song list is reloaded until a discarded song is gone from the response', async () => {
  const SINGER = '/game/phone/singer'
  // Builds an answer whose songs use their titles as ids.
  const singing = (...titles: string[]) => {
    const songs = titles.map((title) => ({ song_id: title, title, rarity: 'common' }))
    return () => ({ payload: { skill: 'Skilled', songs, setlist: [], fans: [], following: [] } })
  }
  const { answers, askedFor, tellState } = await enterScriptedWorld({ [SINGER]: singing('Kettle', 'Moth') })
  const { view: page } = await show(() => h(ScreenShell, { screenId: 'phone.singer' }, () => h(SingerContents)))
  const { core } = sampleSnapshot().viewer
  const given = { request_id: 'r1', kind: 'song', outcome: 'accepted', removed_count: 1, skipped_count: 0 } as const
  const player_declutter = { pending: null, recent: [{ ...given, cash_refund: 0 }] }
  // Reports the discard as accepted while the server still lists the song, so the first reload
  // can't remove it yet.
  await tellState({ part: 'role_core', operation: 'replace', key: 'mei', payload: { ...core, player_declutter } })
  expect(page.text()).toContain('Kettle')

  answers[SINGER] = singing('Moth')
  await wait(10_000)
  expect(page.text()).not.toContain('Kettle')
  // The three requests are the first load, the reload that still got the old list, and the one
  // that found the song gone. A fourth would mean that the reloading doesn't stop.
  expect(askedFor(SINGER)).toHaveLength(3)
})
