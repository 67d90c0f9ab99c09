import { expect, test } from 'vitest'
import { createCursorList, type CursorPage } from './cursor-list'

function slowList() {
  const asked: { cursor: number | null; answer(page: CursorPage<number, number>): void; fail(why: Error): void }[] = []
  const list = createCursorList<number, number>({
    fetchPage: (cursor) => new Promise((answer, fail) => asked.push({ cursor, answer, fail })),
    keyOf: (item) => item,
  })
  const land = (load: Promise<boolean>, items: number[], next: number | null) => {
    asked.at(-1)!.answer({ items, next })
    return load
  }
  return { list, asked, land }
}

test('pages are joined without duplicates, and a failed page is requested again at its cursor', async () => {
  const { list, asked, land } = slowList()
  await land(list.load(), [9, 8], 8)
  const failing = list.loadMore()
  asked[1]!.fail(new Error('offline'))
  await failing
  expect([list.items.value, list.error.value, list.moreError.value]).toEqual([[9, 8], null, new Error('offline')])

  await land(list.loadMore(), [8, 7], null)
  expect([list.items.value, list.hasMore.value, list.moreError.value]).toEqual([[9, 8, 7], false, null])
  await list.loadMore()
  expect(asked.map(({ cursor }) => cursor)).toEqual([null, 8, 8])
})

test('during a reload, further pages are neither requested nor added, so the list has no gap', async () => {
  const { list, asked, land } = slowList()
  await land(list.load(), [9, 8], 8)
  const overtaken = list.loadMore()
  const reload = list.load()
  expect([await list.loadMore(), list.loadingMore.value, asked.length]).toEqual([false, false, 3])

  asked[1]!.answer({ items: [7, 6], next: 6 })
  expect([await overtaken, list.items.value, list.loading.value]).toEqual([false, [9, 8], true])
  await land(reload, [11, 10], 10)
  expect(list.items.value).toEqual([11, 10])
})

test('an answer to a request from before a reset is ignored', async () => {
  const { list, land } = slowList()
  const load = list.load()
  list.reset()
  await land(load, [1], null)
  expect([list.items.value, list.loaded.value, list.loading.value]).toEqual([[], false, false])
})

test('an answer without items counts as a failed load', async () => {
  const { list, land } = slowList()
  await land(list.load(), undefined as never, null)
  expect([list.loaded.value, list.error.value]).toEqual([false, expect.any(TypeError)])
})
