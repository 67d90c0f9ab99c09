/*
 * Checks references that the type system can't, because items, pictures and guides are looked up
 * by plain strings. Each test collects the offenders and expects to find none, so a failure prints
 * the broken ids or placeholders themselves. The data is checked as the modules build it, after
 * the shop guides have had their figures filled in.
 */
import { expect, test } from 'vitest'
import { gameplayFootprintKinds } from '@/game/shared/footprints/footprints'
import { itemArtworkUrl } from '@/game/shared/items/item-artwork'
import { cards } from '../../art/cards/family'
import { furniture } from '../../art/furniture/family'
import { itemTemplates } from '../state/shown/items-and-recipes'
import { GUIDES } from './guides'
import { CREATIONS, RECIPES } from './things/dishes'
import { CATCHES } from './things/goods'
import { REGISTERED } from './things/items'

test('every ingredient of a recipe and every catch of the sea is in the item registry', () => {
  const dishes = [...Object.values(RECIPES), ...Object.values(CREATIONS)]
  // A creation's ingredients count as well as a recipe's, and one unknown id may appear several
  // times in a failure if several dishes need it.
  const named = [...dishes.flatMap(({ needs }) => needs.map(([item]) => item)), ...CATCHES.map(({ item }) => item)]
  expect(named.filter((item) => !REGISTERED[item])).toEqual([])
})

test('every item has a picture', () => {
  // Flattened to one string, so that a picture can be found by the end of its path:
  // `card.cats.ginger` loses its first part and is looked up as `/cats/ginger.png`.
  const drawn = JSON.stringify([furniture, cards].map((family) => family.pictures()))
  const without = itemTemplates('en').filter((item) => {
    const [, ...names] = item.id.split('.')
    if (item.item_type === 'furniture' || item.item_type === 'card') return !drawn.includes(`/${names.join('/')}.png`)
    return !itemArtworkUrl({ ...item, template_id: item.id })
  })
  expect(without.map(({ id }) => id)).toEqual([])
})

test('every guide that the wiki index links to exists, and no guide has unfilled placeholders', () => {
  // Kinds without a `guideKey` are passed over: having no guide is allowed, but linking to a
  // missing one is not.
  expect(gameplayFootprintKinds.filter(({ guideKey }) => guideKey && !GUIDES[guideKey])).toEqual([])
  // Covers both languages at once, and also guides that never go through `fill`, where a
  // placeholder would be left standing.
  expect(JSON.stringify(GUIDES).match(/\{\w+\}/g)).toBeNull()
})
