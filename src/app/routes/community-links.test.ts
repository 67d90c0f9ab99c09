import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { communityGroupQuery, readCommunityLinks, saveCommunityLinks, trustedQrUrl } from './community-links'

beforeEach(() => sessionStorage.clear())

test.each([
  ['is used if it is on the game server', '/uploads/qr.png', '/uploads/qr.png'],
  ['is used if it equals the stored one', 'https://pictures.example/w1.png', 'https://pictures.example/w1.png'],
  [
    'is replaced by the stored one if it is on another server',
    'https://evil.example/qr.png',
    'https://pictures.example/w1.png',
  ],
  ['is replaced by the stored one if it is a script', 'javascript:alert(1)', 'https://pictures.example/w1.png'],
  ['is replaced by the stored one if it is missing', undefined, 'https://pictures.example/w1.png'],
])('a QR code address from a link %s', (_, fromLink, shown) => {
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

test("saving community links in a full storage doesn't throw, so that the player can enter the game", () => {
  const full = vi.spyOn(sessionStorage, 'setItem').mockImplementation(() => {
    throw new DOMException('Full', 'QuotaExceededError')
  })
  onTestFinished(() => full.mockRestore())
  saveCommunityLinks('w1', { qr_url: '/qr.png' })
  expect(readCommunityLinks('w1').qrUrl).toBe('')
})
