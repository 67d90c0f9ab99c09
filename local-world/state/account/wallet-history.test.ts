import { expect, test } from 'vitest'
import { MINUTE } from '../../ground/game-time'
import { livedInWorld } from '../../life/new-city'
import { beginNow } from '../../life/steering'
import { watchNewcomer } from '../../life/testing/watch'
import { deliveryMenu } from '../phone/delivery-menu'
import { foodOrders } from '../phone/food-orders'
import { collectRemittances } from './wallet'
import { walletState } from './wallet-history'
import { payFromWallet } from './wallet-payments'

test('a meal that is sent home is left at the door, and eaten when the resident comes home', () => {
  const world = livedInWorld('w', 'Testburg', 'en')
  const { stage, days, me } = watchNewcomer(world)
  beginNow(stage, days, me, 'library', { there: true })
  const wallet = { carriedForward: 500, spends: [], income: [] }
  const dish = deliveryMenu(world, 'en').menu.find(({ available }) => available)!
  payFromWallet(stage, wallet, me, {
    operation: 'food',
    item: dish.food_template_id,
    shop: dish.restaurant_place_id,
    destination: me.home,
    quantity: 1,
    amount: dish.total_price,
    note: '',
  })
  const told = () => {
    const { requests } = walletState({ wallet, locale: 'en' }, [me], { spend: Infinity, income: Infinity })
    return `${requests[0]!.results[0]!.note}: ${foodOrders(world, me, 'en')[0]!.status}`
  }
  const toldMeanwhile = new Set<string>()
  while (me.place !== me.home) {
    toldMeanwhile.add(told())
    days.until(world.time + MINUTE)
  }
  days.until(world.time + 30 * MINUTE)
  expect([...toldMeanwhile, told()]).toEqual([
    `${dish.name} ×1: The bag is on the bicycle`,
    `${dish.name} ×1, delivered: Left at the door`,
    `${dish.name} ×1, delivered: Arrived, and enjoyed`,
  ])
  expect(me.thread.at(-1)!.content, 'the thanks for a meal that waited at the door').not.toContain('courier')
})

test('money sent by several residents is listed in the wallet in order of time', () => {
  const wallet = { carriedForward: 500, spends: [], income: [] }
  const sender = (name: string, ...times: number[]) => ({ name, remittances: times.map((on) => ({ on, amount: 1 })) })
  collectRemittances(wallet, [sender('Ann', 1, 3), sender('Bo', 2)])
  expect(wallet.income).toMatchObject([{ from: 'Ann' }, { from: 'Bo' }, { from: 'Ann' }])
})
