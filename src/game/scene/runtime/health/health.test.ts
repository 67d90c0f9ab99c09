/*
 * Checks the health counters through what a player would read: the text rows, and the list of
 * roles that should be on stage but aren't. Time is faked, so log ages, the minute of a failure
 * and the five-second looks pass at once. The counters are module state shared by the tests, and
 * the first test expects them still at zero.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { countPacket, countPlaybackFailure, realtimeDebugCounters } from '@/game/core/stores/game/health-counters'
import { healthRows } from './health-rows'
import { watchForUnseenPeople } from './unseen-people'

beforeEach(() => void vi.useFakeTimers({ now: 1e12 }))

const rows = (logAge: number, oldestAgeMs = 0) =>
  healthRows(Date.now(), Date.now() - logAge, { pending: 2, oldestAgeMs }).map(
    ({ text, isBad }) => (isBad ? '! ' : '') + text,
  )

test('the health display flags a playback failure for a minute, and old logs only while packets arrive', () => {
  expect(rows(90_000)).toEqual(['流 0重连 0漏号 0重置', '演出失败 0', '包 0 · 日志 90s前', '积压 2段 · 最老 0s'])
  countPacket()
  countPlaybackFailure('no path')
  expect(rows(90_000, 31_000).slice(1)).toEqual([
    '! 演出失败 1：no path',
    '! 包 1 · 日志 90s前',
    '! 积压 2段 · 最老 31s',
  ])
  // A minute later the failure has expired, and no packet has come since, so the 90 s old log is
  // no longer flagged either.
  vi.advanceTimersByTime(60_000)
  expect(rows(90_000).filter((row) => row.startsWith('!'))).toEqual([])
})

test('a role missing from the scene in two checks in a row is listed as invisible until it appears', () => {
  const onStage = new Set(['mei'])
  const stop = watchForUnseenPeople({
    getActiveScene: () => ({ mapKey: 'park' }),
    registry: { get: (id: string) => ({ scene: onStage.has(id) ? {} : null }) },
    runtime: { roleRuntime: { getSceneRoleIds: () => ['bo', 'mei'] } },
    source: { allRolePresences: { bo: { name: 'Bo' } } },
  } as never)
  // Bo is missing at 5 s, which is only noted, and again at 10 s, which lists him. He enters
  // before the clock moves on, so the look at 15 s clears him.
  const seen = [5000, 5000, 5000].map((ms, look) => {
    if (look === 2) onStage.add('bo')
    vi.advanceTimersByTime(ms)
    return realtimeDebugCounters.invisibleRoles
  })
  expect(seen).toEqual([[], ['Bo'], []])
  stop()
  expect(vi.getTimerCount()).toBe(0)
})
