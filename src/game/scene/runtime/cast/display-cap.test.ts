import { expect, test } from 'vitest'
import { createDisplayCap } from './display-cap'

const capOf = (limit: number) =>
  createDisplayCap({ limit, getCurrentRoleId: () => 'viewer', getPriorityRoleIds: () => ['away', 'friend'] })

test('a selection goes by viewer, pinned, priority, admitted before, on the scene, and the rest', () => {
  const ranked = ['viewer', 'pinned', 'friend', 'admitted', 'standing', 'new']
  for (let limit = 1; limit <= ranked.length; limit++) {
    const cap = capOf(limit)
    cap.admit('park', 'admitted')
    cap.pin('park', 'pinned')
    expect([...cap.select('park', [...ranked].reverse(), ['standing'])]).toEqual(ranked.slice(0, limit))
    expect(ranked.filter(cap.isCapped)).toEqual(ranked.slice(limit))
  }
})

test('a full scene admits only those the player cares about, and another scene starts afresh', () => {
  const cap = capOf(1)
  const admitted = ['first', 'second', 'friend', 'viewer', 'first'].map((id) => cap.admit('park', id))
  expect([admitted, cap.isCapped('second')]).toEqual([[true, false, true, true, true], true])
  cap.select('park', ['viewer', 'friend'], [])
  expect([cap.isCapped('friend'), cap.admit('park', 'friend'), cap.isCapped('friend')]).toEqual([true, true, false])
  cap.admit('bar', 'third')
  expect([cap.isCapped('second'), cap.admit('bar', 'first')]).toEqual([false, false])
})
