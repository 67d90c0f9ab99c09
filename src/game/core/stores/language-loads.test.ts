import { expect, test } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { setLocale } from '@/app/messages/catalogue'
import { createAsyncResource } from './async-resource'
import { createCursorList } from './cursor-list'
import { forgetLanguageLoads } from './language-loads'
import { createLateLoaders } from './loaders-on-demand'

test('changing the language reloads all data in use once, but none after the player has left the world', async () => {
  setLocale('en')
  const asked: string[] = []
  const ask = (what: string) => async () => {
    asked.push(what)
    return what
  }
  const loader = () => createAsyncResource('')

  await loader().load(ask('held'))
  void loader().load(() => new Promise(() => asked.push('on its way')))
  const eager = loader()
  await eager.load(ask('by itself'))
  const dropped = loader()
  await dropped.load(ask('dropped'))
  dropped.reset()
  const screen = effectScope()
  await screen.run(loader)!.load(ask('on a screen that has gone'))
  const keep = screen.run(createLateLoaders)!
  await keep(loader).load(ask('made later on it'))
  screen.stop()
  const list = createCursorList({
    async fetchPage(cursor: number | null) {
      asked.push(`from ${cursor}`)
      return { items: [cursor], next: 1 }
    },
  })
  await list.load()
  await list.loadMore()

  asked.length = 0
  setLocale('zh')
  void eager.load(ask('by itself'))
  await nextTick()
  expect(asked).toEqual(['by itself', 'held', 'on its way', 'from null'])

  forgetLanguageLoads()
  setLocale('en')
  await nextTick()
  expect(asked).toHaveLength(4)
})
