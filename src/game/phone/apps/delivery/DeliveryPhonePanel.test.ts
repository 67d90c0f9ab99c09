/*
 * Plays through the delivery app's menu, shops and failure states by pressing captions and reading
 * back the rendered text. One menu of eight entries serves as the payload, with a second record
 * telling which drink effects the resident knows. Replies sit in an object keyed by request path,
 * so a test can swap a reply halfway and then retry or reopen the app to have it used.
 */
import { expect, test } from 'vitest'
import { refusal, wait } from '@/game/core/testing/scripted-world'
import { sampleDish, sampleDrink } from '@/game/shared/delivery/testing/sample-menu'
import { openPhone, versioned } from '../../testing/open-phone'

const MENU = '/game/phone/apps/delivery'

const payload = {
  menu: [
    sampleDrink('Fizz', { effects: ['sleepy'] }),
    sampleDrink('Plum', { effects: ['sleepy'], restaurant_name: '' }),
    sampleDish('Tart', { list_price: 2000, customer_price: 1199, total_price: 1201 }),
    sampleDish('Pot', { available: false, unavailable_reason: 'Sold out' }),
    ...[1, 2, 3, 4].map((n) => sampleDish(`Rice ${n}`, { total_price: 1200 })),
  ],
  restaurants: [{ place_id: 'bar', name: 'Firefly', address: 'Park', min_price: 12, max_price: 12, dish_count: 2 }],
  campaigns: [{ title: 'Soup week' }, { title: 'Free ride' }],
  is_open: true,
  delivery_fee: 2,
}
/**
 * Fizz is both tasted and a signature drink, with different effects. The card is expected to show
 * Bold alone, so the signature entry has to win. Plum has effects on the menu but appears in
 * neither list.
 */
const known = {
  tasted_drinks: [{ drink_id: 'Fizz', effects: ['sleepy'] }],
  signature_drinks: [{ drink_id: 'Fizz', effects: ['bold'] }],
}
const answers = { [MENU]: versioned(payload), '/game/phone/my-business': versioned(known) }

test('a dish card shows known effects and whether the resident can order it; only one card is open', async () => {
  const { textsOf, press } = await openPhone('delivery', { answers })
  expect(textsOf('.px-hero__title')).toEqual(['Soup week · Free ride'])
  // Positions 2 to 4 are Tart, Pot and Rice 1. A total of 1201 is out of reach while 1200 can be
  // ordered, so the two prices enclose the resident's balance.
  expect(textsOf('.standing').slice(2, 5)).toEqual(['Low balance', 'Unavailable', 'Can order'])

  // Comparing with a one-element array proves that opening a card closes the previous one. The
  // pattern for Plum runs straight from the price to the fee, which leaves no room for its hidden
  // effects.
  for (const [name, body] of [
    ['Fizz', /^Fizz · Mixed by Firefly\$10 per glassKnown effects: Bold[^,]*Incl\. \$2 delivery fee$/],
    ['Plum', /^Plum · Kitchen assigned at checkout\$10 per glassIncl/],
    ['Tart', /Signature dish of Blue Bowl.*Was \$2,000$/],
    ['Pot', /^Pot · Sold out/],
  ] as const) {
    await press(name)
    expect(textsOf('.dish .body')).toEqual([expect.stringMatching(body)])
  }
})

test('a menu search resets the list length and closes the open card; it also applies inside a shop', async () => {
  const { phone, textsOf, press } = await openPhone('delivery', { answers })
  await press('Show 2 more')
  await press('Fizz')
  expect(textsOf('.dish')).toHaveLength(8)
  // By now the list has grown from six cards to eight and Fizz is open, so the search has both to
  // undo.
  await phone.get('input').setValue('l')
  expect([textsOf('.dish').length, textsOf('.dish .body')]).toEqual([6, []])

  await phone.get('input').setValue('rice 9')
  expect(phone.text()).toContain('No matching items')
  // The badge keeps its 7 although the search matches nothing, so it must not be counted from the
  // filtered list.
  expect(textsOf('[data-tab-id=menu] .px-badge')).toEqual(['7'])

  // The search for "rice 9" is still active on entering the shop, which is why Firefly looks empty
  // until the filters are cleared.
  await press('Shops')
  await press('Firefly')
  expect(phone.vm).toMatchObject({ navigationTitle: 'Firefly', navigationSubtitle: 'delivery app' })
  expect(phone.text()).toContain('This shop has nothing on the menu yet.')
  await press('Filters')
  await press('Clear filters')
  expect(textsOf('.dish')).toHaveLength(2)
})

test('a menu that failed to load is not shown as closed shops or a missing shop', async () => {
  const {
    ui,
    phone,
    answers: given,
    textsOf,
    press,
  } = await openPhone('delivery', { answers: { [MENU]: refusal(400) } })
  expect(phone.text()).not.toMatch(/resting|No menu|Loading the city menu/i)
  expect(textsOf('.px-metric-tile strong')).toEqual(['—', '—', '—'])

  ui.openScreen('phone.delivery.shop', { placeId: 'gone' })
  await wait()
  // Replies are looked up at request time, so changing this object is enough for Retry to succeed.
  // Only then can the app tell that the shop does not exist.
  given[MENU] = versioned(payload)
  await press('Retry')
  expect(textsOf('[role=alert]')).toEqual([expect.stringContaining('does not exist')])

  // Campaign titles would fill the hero, as in the first test, so they are emptied to let the
  // closed state show.
  given[MENU] = versioned({ ...payload, campaigns: [], is_open: false })
  ui.closePhoneApp()
  await wait()
  await press('Food')
  expect(textsOf('.px-hero__title')).toEqual(['Shops are resting'])
})
