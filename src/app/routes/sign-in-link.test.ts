import { expect, test } from 'vitest'
import { stripEntryHashParams } from './sign-in-link'

test.each([
  ['/?tab=register#email=a@b.example', '/?tab=register'],
  ['/#invite=AB12', '/'],
  ['/#about', '/#about'],
  ['/worlds#invite=AB12', '/worlds#invite=AB12'],
])('sign-in data is removed only from the address of the sign-in page: %s becomes %s', (address, shown) => {
  history.replaceState(null, '', address)
  stripEntryHashParams()
  expect(location.pathname + location.search + location.hash).toBe(shown)
})
