/*
 * Opens the shopping app with a broken catalogue and working orders, then breaks and restores the
 * orders while they are on screen. The requests are checked at the end for the version they
 * carried.
 */
import { expect, test } from 'vitest'
import { refusal } from '@/game/core/testing/scripted-world'
import { openPhone, unchanged, versioned } from '../../testing/open-phone'

const ORDERS = '/game/phone/shopping/orders'

const order = (worked_seconds: number, required_seconds: number, status = 'making') => ({
  id: `${worked_seconds}/${required_seconds}`,
  name: 'Lamp',
  workshop_name: 'Mill',
  status,
  destination_name: '',
  worked_seconds,
  required_seconds,
  material_price: '30',
  service_price: '20',
  delivery_price: 5,
})

test('shopping orders load independently of the catalogue, and stay visible after a failed reload', async () => {
  // Expected are 29, 99 (not rounded up), 100 (capped) and 0 (nothing required). The ready order
  // shows no progress, hence four numbers for five orders.
  const furniture_orders = [order(2088, 7200), order(119, 120), order(130, 120), order(5, 0), order(1, 2, 'ready')]
  const { phone, answers, askedFor, textsOf, tellPhone, press } = await openPhone('shopping', {
    answers: { '/game/phone/apps/shopping': refusal(400, 'No catalogue'), [ORDERS]: versioned({ furniture_orders }) },
  })
  expect(textsOf('[role=alert]')).toEqual(['No catalogue'])
  await press('My orders')
  expect(textsOf('[role=alert]')).toEqual([])
  expect(phone.text().match(/(?<=Production )\w+/g)).toEqual(['29', '99', '100', '0'])
  // Two prices arrive as strings, so they must be added as numbers to reach 55.
  expect(textsOf('.slip').at(-1)).toBe('Total $55Materials $30 · Making $20 · Delivery $5')

  answers[ORDERS] = refusal(400)
  await tellPhone({ revision: 2 })
  expect(textsOf('[role=alert]')).toEqual([expect.stringContaining('Loading shopping details failed')])
  answers[ORDERS] = unchanged
  await press('Retry')
  expect([textsOf('[role=alert]').length, textsOf('.order').length]).toEqual([0, 5])
  // The failed request must not lose the known version, or the retry could not be answered with
  // "unchanged".
  expect(askedFor(ORDERS).map((query) => query.known_version)).toEqual([undefined, 'v1', 'v1'])
})
