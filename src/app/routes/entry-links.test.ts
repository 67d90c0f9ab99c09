import { beforeEach, expect, test } from 'vitest'
import {
  clearAllWorldEntryRequests,
  communityGroupQuery,
  readAdmissionInvite,
  readCommunityLinks,
  saveAdmissionInvite,
  saveCommunityLinks,
  stripEntryHashParams,
  trustedQrUrl,
} from './entry-links'

beforeEach(() => sessionStorage.clear())

test('an invite belongs to the player who entered it, until the session ends', () => {
  localStorage.setItem('user_id', '7')
  saveAdmissionInvite('w1', ' ab12 ')
  sessionStorage.setItem('draft', 'kept')
  expect(readAdmissionInvite('w1')).toBe('AB12')
  localStorage.setItem('user_id', '8')
  expect(readAdmissionInvite('w1')).toBeNull()
  clearAllWorldEntryRequests()
  expect(Object.keys(sessionStorage)).toEqual(['draft'])
})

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

test.each([
  ['/?tab=register#email=a@b.example', '/?tab=register'],
  ['/#invite=AB12', '/'],
  ['/#about', '/#about'],
  ['/worlds#invite=AB12', '/worlds#invite=AB12'],
])('%s is opened as %s', (address, shown) => {
  history.replaceState(null, '', address)
  stripEntryHashParams()
  expect(location.pathname + location.search + location.hash).toBe(shown)
})
