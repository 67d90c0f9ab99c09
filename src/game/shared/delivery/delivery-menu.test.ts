import '@/app/testing/all-texts'
import { expect, test } from 'vitest'
import {
  defaultDeliveryFilters,
  deliveryFilterOptions,
  type DeliveryFilters,
  filterDeliveryMenu,
} from './delivery-menu'
import { sampleDish, sampleDrink } from './testing/sample-menu'

const menu = Object.freeze([
  sampleDish('Stew', { taste_tags: ['sweet', 'spicy'], effects: ['mood_boost'], rarity: 'common', total_price: 20 }),
  sampleDish('Rice', { available: false }),
  sampleDrink('Fizz', { rarity: 'common', effects: ['bold', 'unheard_of'], taste_tags: ['sour'] }),
  sampleDrink('Plum', { total_price: 5, taste_tags: undefined, effects: undefined }),
])

test.each<[Partial<DeliveryFilters>, string]>([
  [{}, 'Stew Rice Fizz Plum'],
  [{ onlyAvailable: true }, 'Stew Fizz Plum'],
  [{ category: 'alcohol' }, 'Fizz Plum'],
  [{ taste: 'spicy' }, 'Stew'],
  [{ effect: 'none' }, 'Rice Plum'],
  [{ effect: 'alcohol:bold' }, 'Fizz'],
  [{ effect: 'alcohol:mood_boost' }, ''],
  [{ rarity: 'dish:common' }, 'Stew'],
  [{ query: '  FIREf ' }, 'Fizz Plum'],
  [{ query: 'rice blue' }, 'Rice'],
  [{ sort: 'price_asc' }, 'Plum Rice Fizz Stew'],
  [{ sort: 'price_desc' }, 'Stew Rice Fizz Plum'],
])('the delivery menu filtered by %o lists "%s"', (changes, names) => {
  const left = filterDeliveryMenu(menu, { ...defaultDeliveryFilters(), ...changes })
  expect(left.map(({ name }) => name).join(' ')).toBe(names)
})

test('an unknown sort order of the delivery menu is rejected', () => {
  expect(() => filterDeliveryMenu([], { ...defaultDeliveryFilters(), sort: 'x' })).toThrow('Unknown delivery sort: x')
})

test('the delivery filters offer only values from the menu that have a label, in the order of the label table', () => {
  const values = Object.values(deliveryFilterOptions(menu)).map((options) => options.map(({ value }) => value))
  expect(values).toEqual([
    ['spicy', 'sweet'],
    ['dish:mood_boost', 'alcohol:bold'],
    ['dish:common', 'alcohol:common'],
  ])
})
