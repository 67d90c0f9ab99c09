import '@/app/testing/all-texts'
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { h } from 'vue'
import { enterScriptedWorld, wait } from '@/game/core/testing/scripted-world'
import ScreenShell from '@/ui-kit/layout/ScreenShell.vue'
import SingerContents from './SingerContents.vue'

test('the songs alone come with their notes, and while they are being picked a press only picks', async () => {
  const songs = [{ song_id: 'a', title: 'Kettle', rarity: 'common' }]
  const { askedFor } = await enterScriptedWorld({
    '/game/phone/singer': () => ({ payload: { skill: 'Skilled', songs, setlist: [], fans: [], following: [] } }),
    '/game/music/songs/a': () => ({ lyrics: 'La', materials: [{ stage: 'hook', text: 'Who could want more' }] }),
    '/game/player/declutter-quota': () => ({ requests_left_today: 1, max_targets: 5 }),
  })
  const page = mount(() =>
    h(ScreenShell, { screenId: 'assets.songs-detail' }, () => h(SingerContents, { songsOnly: true })),
  )
  async function press(words: string): Promise<void> {
    await wait()
    await page
      .findAll('button')
      .find((button) => button.text().includes(words))
      ?.trigger('click')
    await wait()
  }

  for (const words of ['Declutter', 'Kettle']) await press(words)
  expect(page.get('[aria-pressed=true]').text()).toContain('Kettle')
  expect(askedFor('/game/music/songs/a')).toEqual([])

  for (const words of ['Cancel', 'Kettle', 'Writing notes']) await press(words)
  expect(page.text()).toContain('HookWho could want more')
  expect(page.text()).not.toContain('Skilled')
  page.unmount()
  await wait(3000) // for so long Vue's first application waits for the developers' tools
})
