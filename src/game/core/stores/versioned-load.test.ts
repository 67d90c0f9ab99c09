import { expect, test } from 'vitest'
import { enterScriptedWorld } from '../testing/scripted-world'
import { useVersionedLoad } from './versioned-load'

test('what is held stays while it is current and through a failure, and goes with the resident', async () => {
  const { game } = await enterScriptedWorld()
  const answers = [
    async () => ({ version: 'v1', payload: { title: { zh: '订单', en: 'Orders' } } }),
    async () => null, // nothing new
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
  game.cleanup()
  expect(orders.payload.value).toBeNull()
})
