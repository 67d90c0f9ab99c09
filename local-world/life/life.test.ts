// @vitest-environment node
import { beforeAll, expect, test, vi } from 'vitest'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { activityBadgeFor } from '@/game/core/playback/activity-badges'
import { deriveFeed } from '@/game/core/story/feed'
import { findTransitionRouteTo } from '@/game/scene/map/transition-routes'
import type { World } from '../memory'
import { LOCALS, NEWCOMER, pastimes } from '../texts/personas'
import { TALKS } from '../texts/talks'
import { startDays, type Days } from './days'
import { livedInWorld, moveIn } from './founding'
import { clock, DAY, gameTime, secondOf } from './game-time'
import { mapOf, sceneOf, topology, way } from './places'
import type { Change, Stage } from './stage'
import { cardsOf, tellEntry } from './story'
import { publicStatus } from './visible'

vi.mock('@/app/labels/display-gaps')

let world: World
let days: Days
const changes: Change[] = []

beforeAll(() => {
  world = livedInWorld('w', 'Testburg', 'en')
  const stage: Stage = { world, tell: (change) => changes.push(change) }
  days = startDays(stage, (error) => {
    throw error
  })
  const look = LOCALS.mei!.look
  moveIn(stage, days, { name: 'Sam Fox', gender: 'female', appearance: look, owner: 1, tags: {} })
  days.until(9 * DAY)
})

test('nine days of every life are a story that the feed can tell', () => {
  for (const { story, name } of Object.values(world.residents)) {
    const cards = new Map(cardsOf(story, story.entries).map((card) => [card.card_id, card]))
    const { stream } = deriveFeed((id) => cards.get(id)!, story.entries.map(tellEntry))
    expect(stream.items.length, name).toBeGreaterThan(15)
    const running = stream.items.filter((item) => item.kind === 'event' && item.open)
    expect(running, `${name} does one thing at a time`).toEqual([])
  }
})

test('no day is told like the one before', () => {
  const told = Object.values(world.residents).map(({ story }) => {
    const texts = (day: number) =>
      story.entries.flatMap((entry) =>
        entry.kind === 'event' && entry.decision && Math.floor(entry.at / DAY) === day ? entry.decision.reason : [],
      )
    const [yesterday, today] = [texts(7), texts(8)]
    return today.filter((text) => yesterday.includes(text)).length / today.length
  })
  expect(Math.max(...told)).toBeLessThan(0.3)
})

test('everything that is said is whole, in both languages', () => {
  const texts = JSON.stringify([world.residents, changes])
  expect(texts).not.toMatch(/\{\w+\}|undefined|NaN/)
  expect(JSON.stringify([pastimes, TALKS, LOCALS, NEWCOMER])).not.toMatch(/"(en|zh)":""/)
})

test('the client knows what every pastime looks like', () => {
  const me = Object.values(world.residents)[0]!
  for (const pastime of Object.keys(pastimes)) {
    const doing = { id: 'a', card: 'c', phase: 'p', since: 0, until: 9, pausedUntil: null, company: null, words: {} }
    const status = publicStatus(world, { ...me, doing: { ...doing, pastime } })
    activityBadgeFor(status)
  }
  expect(reportDisplayGap).not.toHaveBeenCalled()
})

test.each([
  ['next door', 'place:residential.mini_market', 'place:residential.street', ['place:residential.street']],
  [
    'across the street',
    'place:residential.garden',
    'place:residential.mini_market',
    ['place:residential.street', 'place:residential.mini_market'],
  ],
  [
    'across the city',
    'place:residential.garden',
    'place:commercial.ice_cream_shop',
    ['place:residential.street', null, 'place:commercial.street', 'place:commercial.ice_cream_shop'],
  ],
])('the way %s', (_, from, to, steps) => expect(way(from, to)).toEqual(steps))

test('every door on every way is one that the client knows', () => {
  const places = Object.values(topology(world)).filter(({ scene, place_type }) => scene && place_type !== 'bedroom')
  const doors = places.flatMap(({ id: from }) =>
    places.flatMap(({ id: to }) => {
      const stops = [from, ...way(from, to)].map((place) => [
        place ? sceneOf(place) : 'world_map',
        place ? mapOf(world, place) : 'world_map',
      ])
      return stops.slice(1).map((next, index) => [...stops[index]!, ...next] as [string, string, string, string])
    }),
  )
  const missing = doors.filter(
    ([scene, map, next, nextMap]) =>
      scene !== 'world_map' && !findTransitionRouteTo(scene, next, nextMap, map) && scene !== next,
  )
  expect([...new Set(missing.map((door) => door.join(' ')))]).toEqual([])
})

test('the calendar reads and writes the same times', () => {
  const monday = gameTime(7 * DAY + clock('09:05'))
  expect(monday).toMatchObject({ day_number: 8, modern_time: '09:05', day_of_week: 0, is_weekend: false })
  expect(secondOf(monday.current_datetime)).toBe(7 * DAY + clock('09:05'))
})
