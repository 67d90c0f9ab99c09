/** Stores the invite code for a city until the resident has moved in, the player gives up, or the session ends. */
import { keptStorage } from './kept'
import { storedUserId } from './session-keys'

const INVITE = 'admission_invite.'

const inviteKey = (worldId: string) => `${INVITE}${storedUserId() ?? ''}.${worldId}`

export const readAdmissionInvite = (worldId: string): string | null => keptStorage().getItem(inviteKey(worldId))

export const saveAdmissionInvite = (worldId: string, code: string): void =>
  keptStorage().setItem(inviteKey(worldId), code.trim().toUpperCase())

/** Deletes the invite code that is stored for this city. */
export function clearWorldEntryRequest(worldId: string): void {
  keptStorage().removeItem(inviteKey(worldId))
}

/** Deletes the stored invite codes for all cities. */
export function clearAllWorldEntryRequests(): void {
  for (const key of Object.keys(keptStorage())) if (key.startsWith(INVITE)) keptStorage().removeItem(key)
}
