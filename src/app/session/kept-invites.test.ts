import { expect, test } from 'vitest'
import { clearAllWorldEntryRequests, readAdmissionInvite, saveAdmissionInvite } from './kept-invites'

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
