import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createUsageQueue, ownerLock } from './usage-queue'
import { createUsageRecorder, type UsageSummaryRecord } from './usage-recorder'

const MINUTE = 60_000
const DAY = 24 * 60 * MINUTE
const living = new Set<string>() // locks that other pages hold

beforeEach(() => {
  localStorage.clear()
  living.clear()
  vi.useFakeTimers({ now: Date.parse('2026-03-07T08:00:00Z') })
  const request = async (name: string, _: LockOptions, run: (lock: Lock | null) => unknown) =>
    run(living.has(name) ? null : { name, mode: 'exclusive' })
  vi.stubGlobal('navigator', { locks: { request } })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

function record(id: string, facts: Partial<UsageSummaryRecord> = {}): UsageSummaryRecord {
  const records: UsageSummaryRecord[] = []
  const recorder = createUsageRecorder({
    identity: () => ({ distinctId: 'player', context: {} }),
    save: (one) => records.push(one),
  })
  recorder.panel('map.opened', {})
  return Object.assign(records[0]!, { id, ...facts })
}

function openPage(pageId: string, isOnline = true) {
  const sent: string[] = []
  const send = vi.fn(async ({ id }: UsageSummaryRecord) => {
    sent.push(id)
    return isOnline
  })
  return { ...createUsageQueue({ pageId, send }), sent, send }
}

const stored = () => Object.keys(localStorage).map((key) => key.replace('kqr-usage-v2:', ''))

test('the usage record of a page is completed and sent by another page only after the first page is closed', async () => {
  const closed = openPage('closed')
  closed.save(record('half'))
  closed.persist()
  living.add(ownerLock('closed'))
  const other = openPage('other')
  await other.deliver()
  expect(other.sent).toEqual([])

  living.delete(ownerLock('closed'))
  await other.deliver()
  expect(other.send).toHaveBeenCalledWith(expect.objectContaining({ id: 'half', sealed: true }))
  expect(stored()).toEqual([])
})

test('a usage record that another page has sent is not sent again', async () => {
  const sleeping = openPage('sleeping') // in the browser's back/forward cache, where it holds no lock
  sleeping.save(record('one', { sealed: true }))
  await openPage('other').deliver()
  await sleeping.deliver()
  expect(sleeping.sent).toEqual([])
})

test('the newest usage record of a closing page is sent, not an older copy', async () => {
  const closing = openPage('closing')
  closing.save(record('last', { startedAt: Date.now() + 1 }))
  closing.persist()
  const other = openPage('other')
  other.save(record('own', { sealed: true }))
  other.send.mockImplementationOnce(async () => {
    closing.save(record('last', { gameMs: 5000, sealed: true })) // while the other page waits for the service
    return true
  })
  await other.deliver()
  expect(other.send).toHaveBeenLastCalledWith(expect.objectContaining({ id: 'last', gameMs: 5000 }))
})

test('a usage record that could not be sent is retried by any page, after growing delays', async () => {
  openPage('first').save(record('one', { sealed: true }))
  const pauses: number[] = []
  for (let last = Date.now(); pauses.length < 8; vi.setSystemTime(Date.now() + MINUTE)) {
    const page = openPage('later', false)
    await page.deliver()
    if (!page.sent.length) continue
    pauses.push((Date.now() - last) / MINUTE)
    last = Date.now()
  }
  expect(pauses).toEqual([0, 1, 2, 4, 8, 16, 32, 60])
})

test('usage records older than a week are dropped, and four are sent at a time', async () => {
  const page = openPage('page')
  page.save(record('old', { sealed: true }))
  vi.setSystemTime(Date.now() + 8 * DAY)
  for (let n = 0; n < 5; n++) page.save(record(`new ${n}`, { sealed: true, startedAt: Date.now() + n }))
  await page.deliver()
  expect(page.sent).toEqual(['new 0', 'new 1', 'new 2', 'new 3'])
  expect(stored()).toEqual(['new 4'])
})

test('a usage record is sent even if it could not be stored because the storage is full', async () => {
  const page = openPage('page')
  const full = vi.spyOn(localStorage, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  page.save(record('kept', { sealed: true }))
  await page.deliver()
  full.mockRestore()
  expect(page.sent).toEqual(['kept'])
})

test('an invalid usage record is deleted from storage', async () => {
  localStorage.setItem('kqr-usage-v2:x', '{"record":{"id":"y"}}')
  await openPage('page').deliver()
  expect(stored()).toEqual([])
})
