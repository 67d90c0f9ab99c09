/*
 * Checks that bonds and contacts of the same person merge into one entry, and in which order
 * people and their bonds appear.
 */
import { expect, test } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import '@/app/testing/all-texts'
import { peopleOf } from './bonds'

const who = (name: string) => ({ other_id: name, other_name: name, other_gender: 'male', other_appearance: null })

test('every acquaintance is listed once, sorted by their closest bond and then by name', () => {
  setLocale('en')
  const people = peopleOf({
    bonds: [
      { ...who('Zed'), bond_type: 'close_friend', created_day: 0 },
      { ...who('Zed'), bond_type: 'marriage', created_day: 9 },
    ],
    familiar_contacts: [
      { ...who('Al'), label: 'pen pal' },
      { ...who('Di'), label: 'acquaintance' },
      { ...who('Cy'), label: 'acquaintance' },
      { ...who('Ed'), label: 'friend' },
      { ...who('Zed'), label: 'friend' },
    ],
  })
  // Al comes last despite the name, since "pen pal" matches no known bond; Cy and Di tie and fall
  // back to names.
  expect(people.map(({ other_name }) => other_name)).toEqual(['Zed', 'Ed', 'Cy', 'Di', 'Al'])
  // Day 0 reads as not recorded, while a contact's bond has no day text.
  expect(people[0]?.bonds.map(({ text, dayText }) => [text, dayText])).toEqual([
    ['spouse', 'Day 9'],
    ['close friend', 'Not recorded'],
    ['friend', ''],
  ])
})
