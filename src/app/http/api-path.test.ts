import { expect, test } from 'vitest'
import { apiPath, templateApiPath } from './api-path'

test('an id in an API path is escaped; a blank id, "." or ".." throws', () => {
  expect(apiPath`/game/moments/${'../../auth/me?x='}/likes`).toBe('/game/moments/..%2F..%2Fauth%2Fme%3Fx%3D/likes')
  for (const id of ['', ' ', '.', '..']) expect(() => apiPath`/world/${id}/info`).toThrow('Unusable id')
})

test.each([
  ['/role/role_7/delete?x=1', '/role/{role_id}/delete'],
  ['/game/moments/event%5F42/comments', '/game/moments/{event_id}/comments'],
  ['/a/123E4567-e89b-12d3-a456-426614174000', '/a/{uuid}'],
  ['/world/%E0%A4%A/info', '/world/%E0%A4%A/info'],
  ['', '/'],
])('the API path "%s" is reported as "%s"', (path, template) => expect(templateApiPath(path)).toBe(template))
