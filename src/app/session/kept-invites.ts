/** What a tab keeps for moving into a city, until somebody has moved in, gives it up, or signs out. */
import { storedUserId } from './session-keys'

const INVITE = 'admission_invite.' // the code that lets a newcomer in

const inviteKey = (worldId: string) => `${INVITE}${storedUserId() ?? ''}.${worldId}`

export const readAdmissionInvite = (worldId: string): string | null => sessionStorage.getItem(inviteKey(worldId))

export const saveAdmissionInvite = (worldId: string, code: string): void =>
  sessionStorage.setItem(inviteKey(worldId), code.trim().toUpperCase())

/** Whoever is made next is another one. */
export function clearWorldEntryRequest(worldId: string): void {
  sessionStorage.removeItem(inviteKey(worldId))
}

export function clearAllWorldEntryRequests(): void {
  for (const key of Object.keys(sessionStorage)) if (key.startsWith(INVITE)) sessionStorage.removeItem(key)
}
