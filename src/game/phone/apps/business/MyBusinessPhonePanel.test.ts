/*
 * Mounts the business panel on its own and drives it through its props, as a parent that loads the
 * data would. New props stand for a reload, so the tests show which parts of the view survive one.
 * Retry is only emitted, because the panel leaves the loading to its parent.
 */
import { expect, test } from 'vitest'
import { enterScriptedWorld } from '@/game/core/testing/scripted-world'
import { show } from '@/game/core/testing/show'
import { sampleDish, samplePayload, sampleShop } from '@/game/shared/business/testing/sample-shops'
import MyBusinessPhonePanel from './MyBusinessPhonePanel.vue'

test('the business app shows a loading, error or empty state; an error does not hide loaded data', async () => {
  await enterScriptedWorld()
  const { view, text, press } = await show(MyBusinessPhonePanel, { loading: true })
  expect(text()).toBe('…Loading the books…')
  await view.setProps({ loading: false, error: 'No line.' })
  await press('Retry')
  // After an error without data, the panel must not claim that there are no shops.
  expect([view.emitted('retry')?.length, text().includes('No shops yet')]).toEqual([1, false])

  const openable = [
    { kind: 'bar', opening_cost: 9, standard_daily_rent: 5, startup_days: 7, reopen_available_day: null },
  ] as const
  // The `error` prop is still set here. Once there is a payload, the panel shows that instead of
  // the message.
  await view.setProps({ payload: samplePayload({ openable: [...openable] }) })
  expect(text()).toMatch(/No shops yet.*Shops they could open.*Opening \$9/s)
  expect(text()).not.toContain('No line.')
})

test('each business card stays open or closed after a reload; the tabs disappear when no restaurant is left', async () => {
  const world = await enterScriptedWorld()
  const menu = [sampleDish('Pot', { servable: 0, missing_ingredients: [{ name: 'Crab', quantity: 2 }] })]
  const [restaurant, grocery] = [sampleShop('restaurant', { detail: { menu } }), sampleShop('grocery')]
  const payload = samplePayload({ businesses: [restaurant, grocery] })
  const { view, text, press, failures } = await show(MyBusinessPhonePanel, { payload })
  const open = () =>
    view.findAll('[data-block=sections] > .px-disclosure > button').map((card) => card.attributes('aria-expanded'))
  expect(open()).toEqual(['true', 'false'])
  await press("Mei's grocery")
  await press("Mei's restaurant")
  // The two presses have closed the restaurant and opened the grocery. The reload reverses their
  // order, so the same pair of values now means that each card kept its own state. If the state
  // belonged to the position, the result would be false, true.
  await view.setProps({ payload: samplePayload({ businesses: [grocery, restaurant] }) })
  expect(open()).toEqual(['true', 'false'])
  expect(world.askedFor('/game/business/grocery/trades')).toEqual([]) // only the full page has the ledger

  await press('Menu')
  for (const words of ['Pot', 'Pantry', 'Menu']) await press(words)
  expect(text()).toMatch(/1\/8 listed.*Crab × 2/s)
  // The Menu tab is selected when the only restaurant disappears. The panel has to fall back to
  // the overview without a failure.
  await view.setProps({ payload: samplePayload({ businesses: [grocery] }) })
  expect([view.attributes('data-screen-segment'), view.find('.px-tabs').exists(), failures]).toEqual([
    'overview',
    false,
    [],
  ])
})

test('a barbershop shows no revenue for today if its latest summary is from an earlier day', async () => {
  const { game } = await enterScriptedWorld()
  const payloadOf = (day_number: number) => {
    const daily_summaries = [{ day_number, revenue: 80, net_profit: 5, detail: { haircuts: 2 } }]
    return { payload: samplePayload({ businesses: [sampleShop('barbershop', { daily_summaries })] }) }
  }
  // Yesterday's 80 must not be shown as today's revenue, so the figure is $0. The same summary
  // dated today gives $80.
  const { view, text } = await show(MyBusinessPhonePanel, payloadOf(game.currentDay - 1))
  expect(text()).toMatch(/Today's revenue\s*\$0/)
  await view.setProps(payloadOf(game.currentDay))
  expect(text()).toMatch(/Today's revenue\s*\$80/)
})
