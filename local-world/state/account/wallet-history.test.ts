import { expect, test } from 'vitest'
import { HOUR } from '../../ground/game-time'
import { livedInWorld } from '../../life/new-city'
import { watchNewcomer } from '../../life/testing/watch'
import { deliveryMenu } from '../phone/delivery-menu'
import { collectRemittances } from './wallet'
import { walletState } from './wallet-history'
import { addressesOf } from './wallet-menu'
import { payFromWallet } from './wallet-payments'

test('the wallet marks a meal for a resident as delivered after it has arrived', () => {
  const world = livedInWorld('w', 'Testburg', 'en')
  const { stage, days, me } = watchNewcomer(world)
  const wallet = { carriedForward: 500, spends: [], income: [] }
  const dish = deliveryMenu(world, 'en').menu.find(({ available }) => available)!
  payFromWallet(stage, wallet, me, {
    operation: 'food',
    item: dish.food_template_id,
    shop: dish.restaurant_place_id,
    destination: addressesOf(me)[0]!.destination_id,
    quantity: 1,
    amount: dish.total_price,
    note: '',
  })
  const told = () =>
    walletState({ wallet, locale: 'en' }, [me], { spend: Infinity, income: Infinity }).requests[0]!.results[0]
  expect(told()).toMatchObject({ result: 'completed', note: `${dish.name} ×1` })
  days.until(world.time + 3 * HOUR)
  expect(told()).toMatchObject({ result: 'completed', note: `${dish.name} ×1, delivered` })
})

test('money sent by several residents is listed in the wallet in order of time', () => {
  const wallet = { carriedForward: 500, spends: [], income: [] }
  const sender = (name: string, ...times: number[]) => ({ name, remittances: times.map((on) => ({ on, amount: 1 })) })
  collectRemittances(wallet, [sender('Ann', 1, 3), sender('Bo', 2)])
  expect(wallet.income).toMatchObject([{ from: 'Ann' }, { from: 'Bo' }, { from: 'Ann' }])
})
