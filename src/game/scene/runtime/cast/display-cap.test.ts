/*
 * Tests the display cap alone, with small limits and made-up ids. The first test checks the
 * ranking at every limit, the second how `admit` treats a full scene and what a new scene key
 * clears.
 */
import { expect, test } from 'vitest'
import { createDisplayCap } from './display-cap'

/**
 * `away` has priority but is never a candidate, so it must not use up a slot.
 */
const capOf = (limit: number) =>
  createDisplayCap({ limit, getCurrentRoleId: () => 'viewer', getPriorityRoleIds: () => ['away', 'friend'] })

test('the display cap prefers residents in this order: viewer, pinned, priority, admitted, present, others', () => {
  const ranked = ['viewer', 'pinned', 'friend', 'admitted', 'standing', 'new']
  for (let limit = 1; limit <= ranked.length; limit++) {
    const cap = capOf(limit)
    cap.admit('park', 'admitted')
    cap.pin('park', 'pinned')
    // Candidates go in backwards, so their own order can't produce the expected one. With a limit
    // of 3, `viewer`, `pinned` and `friend` remain.
    expect([...cap.select('park', [...ranked].reverse(), ['standing'])]).toEqual(ranked.slice(0, limit))
    expect(ranked.filter(cap.isCapped)).toEqual(ranked.slice(limit))
  }
})

test('a full scene still admits the viewer and priority roles; a scene change resets the display cap', () => {
  const cap = capOf(1)
  // `first` takes the only slot and `second` is refused. The two favourites get in regardless, and
  // `first` is still admitted when asked again.
  const admitted = ['first', 'second', 'friend', 'viewer', 'first'].map((id) => cap.admit('park', id))
  expect([admitted, cap.isCapped('second')]).toEqual([[true, false, true, true, true], true])
  cap.select('park', ['viewer', 'friend'], [])
  // Unlike `admit`, `select` holds favourites to the limit too, so `friend` is capped until it is
  // admitted again.
  expect([cap.isCapped('friend'), cap.admit('park', 'friend'), cap.isCapped('friend')]).toEqual([true, true, false])
  cap.admit('bar', 'third')
  expect([cap.isCapped('second'), cap.admit('bar', 'first')]).toEqual([false, false])
})
