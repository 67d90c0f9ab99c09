/*
 * Checks that newcomers lead different lives, keep their concert evenings and meet others in
 * fitting words. Each test builds its own world, so nothing carries over between them.
 * `watchNewcomer` supplies the first newcomer with a stage and the running days, and `moveIn` adds
 * others on that same stage. The tests then let time pass or call a single step directly, and read
 * the result from the residents' own state.
 */
import { expect, test } from 'vitest'
import { DAY, HOUR, MINUTE, secondOf } from '../../ground/game-time'
import type { Resident } from '../../memory'
import { receiveText } from '../../state/phone/texts'
import { nextShow } from '../../state/phone/singer'
import { FIRST_REASONS } from '../../texts/people/talks'
import { intention } from '../day/choice'
import { stretchOf } from '../day/hours'
import { newWorld } from '../new-city'
import { watchNewcomer } from '../testing/watch'
import { talk } from '../together/talk'
import { moveIn } from './moving-in'

/**
 * Titles that are plain strings are dropped; of the others only the English half is compared.
 */
const titlesOf = ({ story }: Resident) =>
  Object.values(story.cards).flatMap(({ title }) => (typeof title === 'string' ? [] : title.en))

test('newcomers with the same traits get different shops, songs, outings and concert evenings', () => {
  const world = newWorld('w', 'Testburg', 'en', 4 * DAY + 10 * HOUR) // a Friday
  const { stage, days, me } = watchNewcomer(world, undefined, { hobbies: ['music'] })
  // Copying `me` hands over the same name, looks and tags. `moveIn` picks only the fields it
  // needs, so the copies still get ids, homes and belongings of their own.
  const others = [2, 3, 4].map((owner) => moveIn(stage, days, { ...me, owner }))
  days.until(world.time + 10 * HOUR)
  const all = [me, ...others]
  const shows = all.map((one) => secondOf(nextShow(world, one, 'en').starts_at))
  // Lists are joined into strings, because a Set compares arrays by identity and would count equal
  // ones as different.
  const lives: Record<string, unknown[]> = {
    shops: all.map(({ shops }) => shops[0]?.kind),
    songs: all.map(({ songs }) => songs.join()),
    shows,
    outings: all.map((one) => titlesOf(one).slice(4, 12).join()),
  }
  // Four newcomers must give four different values, so a single pair with the same shop or evening
  // fails the test.
  for (const [what, ones] of Object.entries(lives)) expect(new Set(ones).size, what).toBe(all.length)
  expect(me.shops[0]?.kind).toBe('restaurant')
  // They arrive at 10:00 on the day that ends at 5 * DAY, so no show may fall on that day.
  expect(Math.min(...shows), 'the first evening goes by in looking round').toBeGreaterThan(5 * DAY)
  for (const [index, one] of all.entries())
    expect(stretchOf(one, shows[index]! + 10 * MINUTE).pastimes, 'it comes to its own show').toEqual(['sing'])
})

test('a booked singer goes on stage even if another newcomer has just arrived', () => {
  const world = newWorld('w', 'Testburg', 'en', 3 * DAY)
  const { stage, days, me } = watchNewcomer(world)
  // Noted before the second newcomer moves in, so the test notices if that arrival upsets the
  // singer's evening.
  const evening = secondOf(nextShow(world, me, 'en').starts_at)
  days.until(evening - HOUR)
  moveIn(stage, days, { ...me, name: 'Ann Lee', owner: 2 })
  expect(intention(world, me, evening + 10 * MINUTE)).toBe('sing')
})

test.each([
  ['the first meeting with a stranger is told as getting to know each other', false],
  ['the first meeting with somebody who has sent a text is told as meeting in person at last', true],
])('%s', (_, hasWritten) => {
  const world = newWorld('w', 'Testburg', 'en', 3 * DAY)
  const { stage, days, me } = watchNewcomer(world)
  const other = moveIn(stage, days, { ...me, name: 'Ann Lee', owner: null })
  if (hasWritten) receiveText(world, me, other.id, { en: 'Hello!', zh: '你好！' })
  // One step of the conversation is enough: the reason and the highlight are already there after
  // it.
  talk(stage, other, me).next()
  const reasons = other.story.entries.flatMap((entry) => (entry.kind === 'event' && entry.decision?.reason) || [])
  // The reason must come from FIRST_REASONS only if no text was sent before the meeting.
  expect(FIRST_REASONS.some(({ en }) => en === reasons.at(-1))).toBe(!hasWritten)
  expect(me.highlights.at(-1)?.text.en).toBe(hasWritten ? 'In person at last: Ann Lee' : 'Got to know Ann Lee')
})
