/** What a tab keeps for moving into a city, until somebody has moved in, gives it up, or signs out. */
import { keptStorage } from './kept'
import { storedUserId } from './session-keys'

const INVITE = 'admission_invite.' // the code that lets a newcomer in

const inviteKey = (worldId: string) => `${INVITE}${storedUserId() ?? ''}.${worldId}`

export const readAdmissionInvite = (worldId: string): string | null => keptStorage().getItem(inviteKey(worldId))

export const saveAdmissionInvite = (worldId: string, code: string): void =>
  keptStorage().setItem(inviteKey(worldId), code.trim().toUpperCase())

/** Whoever is made next is another one. */
export function clearWorldEntryRequest(worldId: string): void {
  keptStorage().removeItem(inviteKey(worldId))
}

export function clearAllWorldEntryRequests(): void {
  for (const key of Object.keys(keptStorage())) if (key.startsWith(INVITE)) keptStorage().removeItem(key)
}
