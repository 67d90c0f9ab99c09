/*
 * Tests the album summary with two overlapping sets and a package that holds split stacks, a
 * non-card and an unknown item. The helpers stand in for the game's configuration and item
 * registry.
 */
import { expect, test } from 'vitest'
import { summarizeGachaAlbum } from './album'

const set = (key: string, ...ids: string[]) => ({
  key,
  name: key,
  cards: ids.map((template_id) => ({ template_id, rarity: 'common', name: '', description: '' })),
})

/**
 * Throws for `newer`, so the test fails if the summary looks up an item outside the album.
 */
function getItem(id: string) {
  if (id === 'newer') throw new Error('not in the registry')
  return { item_type: id === 'poster' ? 'misc' : 'card' }
}

test('the card album adds up copies over all stacks, and ignores items that are not cards', () => {
  const rules = { card_sets: [set('cats', 'a', 'b'), set('odd', 'b', 'c', 'poster')] }
  const items = [
    { template_id: 'a', quantity: 2 },
    ...['a', 'b', 'poster', 'newer'].map((template_id) => ({ template_id })),
  ]
  // `a` has 2 + 1 = 3 copies, which makes 2 duplicates. `b` belongs to both sets and counts in
  // each, hence 3 owned of 5. `poster` is in a set but isn't a card, so it stays at 0.
  const album = summarizeGachaAlbum(rules, items, getItem)
  expect(album).toMatchObject({ ownedUnique: 3, totalCards: 5, duplicateCount: 2 })
  expect(album.sets.map(({ owned, total }) => `${owned}/${total}`)).toEqual(['2/2', '1/3'])
  expect(album.ownedCount({ template_id: 'a' })).toBe(3)
})
