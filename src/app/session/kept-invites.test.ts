import { expect, test } from 'vitest'
import { clearAllWorldEntryRequests, readAdmissionInvite, saveAdmissionInvite } from './kept-invites'

test('a stored invite code can be read only by the player who entered it, and is deleted on sign-out', () => {
  localStorage.setItem('user_id', '7')
  saveAdmissionInvite('w1', ' ab12 ')
  sessionStorage.setItem('draft', 'kept')
  expect(readAdmissionInvite('w1')).toBe('AB12')
  localStorage.setItem('user_id', '8')
  expect(readAdmissionInvite('w1')).toBeNull()
  clearAllWorldEntryRequests()
  expect(Object.keys(sessionStorage)).toEqual(['draft'])
})
