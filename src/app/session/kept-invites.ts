/** The code that lets a newcomer into a city: the tab keeps it until it is used, or its player signs out. */
import { storedUserId } from './session-keys'

const INVITE = 'admission_invite.'

const inviteKey = (worldId: string) => `${INVITE}${storedUserId() ?? ''}.${worldId}`

export const readAdmissionInvite = (worldId: string): string | null => sessionStorage.getItem(inviteKey(worldId))

export const saveAdmissionInvite = (worldId: string, code: string): void =>
  sessionStorage.setItem(inviteKey(worldId), code.trim().toUpperCase())

export const clearAdmissionInvite = (worldId: string): void => sessionStorage.removeItem(inviteKey(worldId))

export function clearAllWorldEntryRequests(): void {
  for (const key of Object.keys(sessionStorage)) if (key.startsWith(INVITE)) sessionStorage.removeItem(key)
}
