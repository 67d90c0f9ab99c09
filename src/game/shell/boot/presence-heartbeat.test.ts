import { expect, onTestFinished, test, vi } from 'vitest'
import { usePresenceHeartbeat } from './presence-heartbeat'

const seconds = (n: number) => vi.advanceTimersByTimeAsync(n * 1000)

function startBeating(answer: () => Promise<{ success?: boolean } | null>) {
  vi.useFakeTimers({ now: 0 })
  const seen = { roleId: 'ann', isTroubled: false, beats: new Array<number>(), signals: new Array<AbortSignal>() }
  const heartbeat = usePresenceHeartbeat({
    roleId: () => seen.roleId,
    send(_, signal) {
      seen.beats.push(Date.now() / 1000)
      seen.signals.push(signal)
      return answer()
    },
    onTrouble: (isTroubled) => (seen.isTroubled = isTroubled),
  })
  heartbeat.start()
  onTestFinished(() => {
    heartbeat.stop()
    expect(vi.getTimerCount()).toBe(0)
    vi.useRealTimers()
  })
  return { seen, heartbeat }
}

test('failed presence requests are retried with growing delays, and reported after half a minute', async () => {
  let success = false
  const { seen } = startBeating(async () => ({ success }))
  await seconds(34)
  expect(seen.isTroubled).toBe(false)
  await seconds(101)
  expect(seen.isTroubled).toBe(true)
  success = true
  await seconds(120)
  expect(seen).toMatchObject({ beats: [0, 5, 15, 35, 75, 135, 195, 255], isTroubled: false })
})

test('switching residents resets the failures and the retry delay of presence requests', async () => {
  const { seen, heartbeat } = startBeating(() => Promise.reject(new Error('offline')))
  await seconds(40)
  seen.roleId = 'bo'
  await heartbeat.refresh()
  await seconds(5)
  expect(seen).toMatchObject({ beats: [0, 5, 15, 35, 40, 45], isTroubled: false })
})

test.each([[null], [{}]])('the presence response %o does not count as a failure', async (answer) => {
  const { seen } = startBeating(async () => answer)
  await seconds(130)
  expect(seen).toMatchObject({ beats: [0, 60, 120], isTroubled: false })
})

test('no presence requests are sent after the heartbeat was stopped', async () => {
  const { seen, heartbeat } = startBeating(async () => ({ success: true }))
  heartbeat.stop()
  window.dispatchEvent(new Event('online'))
  await seconds(120)
  expect(seen.beats).toEqual([0])
})

test('hiding the browser tab aborts the presence request, and pauses further ones until it is visible', async () => {
  const { seen } = startBeating(() => new Promise((_, reject) => setTimeout(reject, 3000)))
  const show = (state: DocumentVisibilityState) => {
    vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(state)
    document.dispatchEvent(new Event('visibilitychange'))
  }
  window.dispatchEvent(new Event('online'))
  show('hidden')
  await seconds(4)
  expect([seen.signals.map(({ aborted }) => aborted), vi.getTimerCount()]).toEqual([[true], 0])
  show('visible')
  await seconds(3)
  expect(seen.beats).toEqual([0, 4])
})
