import { expect, test } from 'vitest'
import { openScriptedWorld } from '@/game/core/testing/scripted-world'
import { show } from '@/game/core/testing/show'
import { at } from '@/game/core/testing/story-fixtures'
import { createStoryWriter, happening } from '../testing/story-writer'
import LoadEarlier from './LoadEarlier.vue'

test('"Earlier days" skips days without entries and loads the next one that has some', async () => {
  const story = createStoryWriter()
  for (const day of [1, 4]) story.event(`tea ${day}`, 'Tea', at(600, day)).phase(happening, { content: 'At last.' })
  const { game, enter, cursor } = await openScriptedWorld({
    '/game/logs/recent': ({ from_game_time: from = '', before_game_time: before = '' }) => ({
      realtime_epoch: cursor().epoch,
      feed_head_record_entry_id: 2,
      oldest_available_game_time: at(600, 1).current_datetime,
      card_upserts: story.cards,
      entries: story.entries.filter(({ game_time: { current_datetime: time } }) => time >= from && time < before),
      has_more: false,
    }),
  })
  await enter({ clock: { game_time: at(600, 12), paused: false } })
  const { press } = await show(LoadEarlier)
  await press('Earlier days')
  expect(game.feedStream.items.map((item) => item.game_time.day_number)).toEqual([4])
})
