import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { type BlockList, blockRole, listBlocks, unblockRole } from '@/app/api/blocks'
import { clearStoredSession } from '@/app/session/session'
import { useBlocksStore } from './blocks-store'

vi.mock('@/app/api/blocks', () => ({ listBlocks: vi.fn(), blockRole: vi.fn(), unblockRole: vi.fn() }))

const list = (...ids: string[]): BlockList => ({ roles: ids.map((role_id) => ({ role_id })) })

/** An answer that arrives when the test calls `give`. */
function later(blocked: BlockList) {
  let give!: (answer: BlockList) => void
  const answer = new Promise<BlockList>((resolve) => (give = resolve))
  return { answer: () => answer, give: () => give(blocked) }
}

beforeEach(() => {
  setActivePinia(createPinia())
  vi.mocked(listBlocks).mockReset().mockResolvedValue(list())
})

test('a resident who is blocked while the block list still loads stays blocked after it arrives', async () => {
  const blocks = useBlocksStore()
  const first = later(list('ann'))
  vi.mocked(listBlocks).mockImplementationOnce(first.answer)
  const load = blocks.load('mei')
  vi.mocked(blockRole).mockResolvedValue(list('ann', 'bo'))
  const block = blocks.block('bo')
  first.give()
  await Promise.all([load, block])
  expect(['ann', 'bo', null].map(blocks.isBlocked)).toEqual([true, true, false])
  vi.mocked(unblockRole).mockResolvedValue(list('bo'))
  await blocks.unblock('ann')
  expect(blocks.isBlocked('ann')).toBe(false)
})

test("a late answer for the previous resident doesn't change the current one's block list", async () => {
  const blocks = useBlocksStore()
  await blocks.load('mei')
  const blocked = later(list('bo'))
  vi.mocked(blockRole).mockImplementationOnce(blocked.answer)
  const late = blocks.block('bo')
  await blocks.load('zoe')
  blocked.give()
  await late
  expect(blocks.isBlocked('bo')).toBe(false)
  blocks.reset()
  await expect(blocks.block('bo')).rejects.toThrow('屏蔽名单还没按当前角色加载')
})

test('a block that waits for the block list to load is not sent once the player has signed out', async () => {
  const blocks = useBlocksStore()
  vi.mocked(blockRole).mockClear()
  const first = later(list())
  vi.mocked(listBlocks).mockImplementationOnce(first.answer)
  void blocks.load('mei')
  const block = blocks.block('bo').catch(() => 'not sent')
  clearStoredSession()
  first.give()
  expect([await block, vi.mocked(blockRole).mock.calls]).toEqual(['not sent', []])
})

test('a block list that fails to load is requested again until it succeeds', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const blocks = useBlocksStore()
  vi.mocked(listBlocks)
    .mockRejectedValueOnce(new Error('no answer'))
    .mockResolvedValueOnce({} as never)
    .mockResolvedValueOnce(list('bo'))
  await blocks.load('mei')
  await vi.advanceTimersByTimeAsync(2000)
  expect([blocks.loaded, blocks.isBlocked('bo')]).toEqual([false, false])
  await vi.advanceTimersByTimeAsync(60_000)
  expect([blocks.isBlocked('bo'), vi.mocked(listBlocks).mock.calls.length]).toEqual([true, 3])
})
