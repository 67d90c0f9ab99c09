import { beforeEach, expect, test } from 'vitest'
import { communityGroupQuery, readCommunityLinks, saveCommunityLinks, trustedQrUrl } from './community-links'

beforeEach(() => sessionStorage.clear())

test.each([
  ['a picture of the game server', '/uploads/qr.png', '/uploads/qr.png'],
  ['what the game said itself', 'https://pictures.example/w1.png', 'https://pictures.example/w1.png'],
  ["a stranger's picture", 'https://evil.example/qr.png', 'https://pictures.example/w1.png'],
  ['a script', 'javascript:alert(1)', 'https://pictures.example/w1.png'],
  ['nothing', undefined, 'https://pictures.example/w1.png'],
])('the official group of a link that names %s', (_, fromLink, shown) => {
  saveCommunityLinks('w1', { qr_url: 'https://pictures.example/w1.png' })
  expect(trustedQrUrl('w1', fromLink)).toBe(shown)
})

test('community links are kept per world, and only web addresses become links', () => {
  saveCommunityLinks('w1', { qr_url: '/qr.png', link_url: 'javascript:alert(1)' })
  saveCommunityLinks('w2', { link_url: 'https://group.example' })
  expect(readCommunityLinks('w1')).toEqual({ qrUrl: '/qr.png', linkUrl: '' })
  expect(readCommunityLinks('w2')).toEqual({ qrUrl: '', linkUrl: 'https://group.example' })
  expect(communityGroupQuery('w2', { community_link_url: 'https://group.example' })).toEqual({ world_id: 'w2' })
  expect(communityGroupQuery('w3', { community_group_qr_url: '', community_link_url: null })).toBeNull()
})
