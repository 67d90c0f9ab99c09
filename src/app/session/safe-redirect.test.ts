import { expect, test } from 'vitest'
import { sanitizeWorldPath } from './safe-redirect'

test.each<[unknown, boolean]>([
  ['/world/w1?role_id=r1', true],
  ['/worlds/w1', false],
  ['/world//evil.example', false],
  ['/world/w1?next=https://evil.example', false],
  [{ path: '/world/w1' }, false],
])('a path from outside must lead into a world and name no other site (path: %o, accepted: %s)', (path, accepted) => {
  expect(sanitizeWorldPath(path)).toBe(accepted ? path : null)
})
