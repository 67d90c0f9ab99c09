import { expect, test } from 'vitest'
import { currentLocale, setLocale } from '@/app/messages/catalogue'
import { enterScriptedWorld, wait } from '../testing/scripted-world'
import { useVersionedLoad } from './versioned-load'

test('a reload keeps the data if its version is unchanged or the request fails', async () => {
  await enterScriptedWorld()
  const answers = [
    async () => ({ version: 'v1', payload: { title: { zh: '订单', en: 'Orders' } } }),
    async () => null, // the version has not changed
    () => Promise.reject(new Error('no answer')),
  ]
  const asked: unknown[] = []
  const orders = useVersionedLoad<{ title: unknown }>((_roleId, held) => {
    asked.push(held)
    return answers.shift()!()
  }, String)
  for (const error of ['', '', 'Error: no answer']) {
    await orders.load()
    expect([orders.payload.value, orders.error.value]).toEqual([{ title: 'Orders' }, error])
  }
  expect(asked).toEqual([undefined, 'v1', 'v1'])
})

test('changing the language reloads the data automatically, even if its version is unchanged', async () => {
  await enterScriptedWorld()
  const asked: unknown[] = []
  const orders = useVersionedLoad<{ title: string }>(async (_roleId, held) => {
    asked.push(held)
    return held ? null : { version: 'v1', payload: { title: currentLocale() } }
  }, String)
  await orders.load()
  for (const locale of ['zh', 'en']) {
    setLocale(locale)
    await wait()
    expect(orders.payload.value).toEqual({ title: locale })
  }
  await orders.load()
  expect(asked).toEqual([undefined, undefined, undefined, 'v1'])
})
