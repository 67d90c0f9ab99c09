import { expect, test } from 'vitest'
import { attributionProperties, captureAttribution } from './attribution'

const landing = (search: string) =>
  captureAttribution({ search, pathname: '/worlds' }, new Date('2026-03-07T08:00:00Z'))

test('only the first marketing campaign is recorded, and its parameters are trimmed', () => {
  localStorage.setItem('attribution.v1', 'nonsense')
  expect(landing('?utm_source=%20%20&utm_other=x')).toBeNull()
  const first = landing(`?utm_source=%20${'a'.repeat(150)}&utm_term=city`)
  expect(landing('?utm_source=later')).toEqual(first)
  expect(attributionProperties(first)).toEqual({
    utm_source: 'a'.repeat(100),
    utm_term: 'city',
    attribution_landed_at: '2026-03-07T08:00:00.000Z',
  })
})
