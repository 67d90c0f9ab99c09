import { expect, test } from 'vitest'
import { enterScriptedWorld } from '@/game/core/testing/scripted-world'
import { show } from '@/game/core/testing/show'
import { at } from '@/game/core/testing/story-fixtures'
import { createStoryWriter, happening, says, shared, type StoryWriter } from '../testing/story-writer'
import NowPanel from './NowPanel.vue'

const home = (story: StoryWriter, minute = 600) => story.event('home', 'Walking home', at(minute))
const walking = {
  kind: 'activity',
  name: '',
  activity_type: 'MoveActivity',
  activity_id: 'home',
  is_viewer_activity: true,
} as const
const weather = { title: 'Weather', content: 'A **clear** night.' }

test.each<[string, (story: StoryWriter) => unknown, closed: string, open: string]>([
  [
    'a paused activity',
    (story) => home(story).act('MoveActivity', 'start', 'Sets off.').act('MoveActivity', 'pause', 'Ties a *shoe*.'),
    'Walking home (paused)10:00▸Ties a shoe.',
    'PausedTies a shoe.',
  ],
  [
    'an activity that runs past midnight, with the last spoken line',
    (story) =>
      home(story, 1400)
        .act('MoveActivity', 'start', 'Sets off.')
        .later(at(60, 2))
        .phase(shared('conversation', ''), { ...says('bo', 'Bo', 'So **late**?'), content: 'Bo asks.' }),
    'Walking home23:20 → Day 2 01:00▸So late?',
    'BoSo late?',
  ],
  [
    'the latest line of an event that the activity led to',
    (story) => {
      const leads = { lifecycle: 'start', content: 'Sets off.', triggered_by_aggregate_id: 'talk' } as const
      home(story).phase(walking, leads)
      story.event('talk', 'A talk', at(610)).phase(happening, { content: 'They laugh.' })
    },
    'Walking home10:00 → 10:10▸They laugh.',
    'They laugh.',
  ],
  [
    'the latest of two notices if the activity has no text besides its title',
    (story) => {
      home(story).act('MoveActivity', 'start', 'Walking home')
      story.standalone(at(610), { content: 'The rent has gone out.' })
      story.standalone(at(620), weather)
    },
    'Walking home10:00▸Weather: A clear night.2',
    '210:10The rent has gone out.10:20Weather: A clear night.',
  ],
  [
    'a notice without repeating the title that its text begins with',
    (story) => story.standalone(at(600), { ...weather, content: 'Weather: rain.' }),
    'Idle▸Weather: rain.1',
    '110:00Weather: rain.',
  ],
])('the panel for the current activity shows %s', async (_, write, closed, open) => {
  const { tell } = await enterScriptedWorld()
  const story = createStoryWriter()
  write(story)
  const range = { after_record_entry_id: 0, through_record_entry_id: story.entries.length }
  await tell('log_delta', { role_id: 'mei', ...range, card_upserts: story.cards, entries: story.entries })
  const { view } = await show(NowPanel)
  expect(view.get('.strip').text()).toBe(closed)
  await view.get('.strip').trigger('click')
  expect(view.get('.now-body').text()).toContain(open)
})
