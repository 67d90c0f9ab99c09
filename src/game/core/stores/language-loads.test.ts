import { expect, test, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { setLocale } from '@/app/messages/catalogue'
import { createAsyncResource } from './async-resource'
import { createCursorList } from './cursor-list'
import { forgetLanguageLoads } from './language-loads'

const page = async () => ({ items: [1], next: 1 })

test('a new language loads again, once, what is held or on its way', async () => {
  setLocale('en')
  const scope = effectScope()
  const fetches = Array.from({ length: 6 }, () => vi.fn(page))
  const [held, late, itself, dropped, gone, pages] = fetches as [(typeof fetches)[0], ...typeof fetches]
  const [slow, byItself, empty] = [createAsyncResource({}), createAsyncResource({}), createAsyncResource({})]
  await createAsyncResource({}).load(held)
  void slow.load(late.mockReturnValueOnce(new Promise(() => {})))
  await byItself.load(itself)
  await empty.load(dropped)
  empty.reset()
  await scope.run(() => createAsyncResource({}))!.load(gone)
  scope.stop()
  const list = createCursorList({ fetchPage: pages })
  await list.load()
  await list.loadMore()

  setLocale('zh')
  void byItself.load(itself)
  await nextTick()
  expect(fetches.map((fetch) => fetch.mock.calls.length)).toEqual([2, 2, 2, 1, 1, 3])
  expect(pages).toHaveBeenLastCalledWith(null)
  await vi.waitFor(() => expect(list.items.value).toEqual([1]))

  forgetLanguageLoads()
  setLocale('en')
  await nextTick()
  expect(held).toHaveBeenCalledTimes(2)
})
