import { expect, test } from 'vitest'
import { livedInWorld } from '../new-city'
import { ENTRY_WRITERS } from '../telling/kinds-of-entries'
import { watchNewcomer } from '../testing/watch'

const { stage, me } = watchNewcomer(livedInWorld('w', 'Testburg', 'en'))

test("a stylist never replaces a resident's accessory, and gives one to a resident who has none", () => {
  Object.assign(me.appearance, { accessory_style: 6, accessory_variant: 2 })
  ENTRY_WRITERS.styling(stage, me)
  expect(me.appearance).toMatchObject({ accessory_style: 6, accessory_variant: 2 })
  me.appearance.accessory_style = null
  ENTRY_WRITERS.styling(stage, me)
  expect(me.appearance.accessory_style).toBeGreaterThan(0)
})

test.each([
  ['a bob', 7, [3, 4, 18]],
  ['hair to the shoulders', 24, [3, 4, 7, 18, 21]],
  ['long hair', 9, [15]],
])('%s is never longer after a haircut', (_, hair_style, cuts) => {
  const seen = new Set<number>()
  for (let visit = 0; visit < 60; visit++) {
    Object.assign(me.appearance, { hair_style })
    ENTRY_WRITERS.haircut(stage, me)
    seen.add(me.appearance.hair_style)
  }
  expect([...seen].toSorted((a, b) => a - b)).toEqual(cuts)
})
