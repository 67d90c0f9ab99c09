import { expect, test } from 'vitest'
import { openScriptedWorld, refusal } from '@/game/core/testing/scripted-world'
import { show } from '@/game/core/testing/show'
import { at } from '@/game/core/testing/story-fixtures'
import { createStoryWriter, happening } from '../testing/story-writer'
import FeedState from './FeedState.vue'

const RECENT = '/game/logs/recent'

test('a story that cannot be loaded is no empty one, and can be asked for again', async () => {
  const { answers, enter } = await openScriptedWorld({ [RECENT]: refusal(400, 'The archive is shut') })
  await enter()
  const { text, press } = await show(FeedState, { hasDays: false })
  expect(text()).toContain('The archive is shut')
  answers[RECENT] = refusal(400, 'Still shut')
  await press('Retry')
  expect(text()).toContain('Still shut')
})

test('one press leads past quiet days to the next that has something to tell', async () => {
  const story = createStoryWriter()
  for (const day of [1, 4]) story.event(`tea ${day}`, 'Tea', at(600, day)).phase(happening, { content: 'At last.' })
  const { game, enter, cursor } = await openScriptedWorld({
    [RECENT]: ({ from_game_time: from = '', before_game_time: before = '' }) => ({
      realtime_epoch: cursor().epoch,
      feed_head_record_entry_id: 2,
      oldest_available_game_time: at(600, 1).current_datetime,
      card_upserts: story.cards,
      entries: story.entries.filter(({ game_time: { current_datetime: time } }) => time >= from && time < before),
      has_more: false,
    }),
  })
  await enter({ clock: { game_time: at(600, 12), paused: false } })
  const { press } = await show(FeedState, { hasDays: false })
  await press('Earlier days')
  expect(game.feedStream.items.map((item) => item.game_time.day_number)).toEqual([4])
})
