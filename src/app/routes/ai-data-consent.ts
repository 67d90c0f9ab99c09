/** The player's consent that an AI reads what they write. Stored for each user and each version of the text. */
import type { RouteLocationNormalized } from 'vue-router'
import { safeRedirect } from '@/app/session/safe-redirect'
import { storeIfRoom } from '@/app/session/store-if-room'

const TEXT_VERSION = '2026-09-19'
export const AI_PROVIDER: string = import.meta.env.VITE_AI_PROVIDER || ''

/** Screens that open even while the consent or the survey is due: the consent's own, and those of the account. */
export const ALWAYS_REACHABLE = new Set<unknown>(['aiDataUse', 'account', 'accountDelete'])

/** Users whose consent didn't fit into the browser's storage. It counts until the page ends. */
const unstored = new Set<string>()

const keyOf = (userId: string) => `ai_data_use.${TEXT_VERSION}.${userId}`

export function recordAiDataConsent(userId: string | null): void {
  if (!userId) throw new Error('AI consent requires an authenticated user id')
  if (!storeIfRoom(localStorage, keyOf(userId), new Date().toISOString())) unstored.add(userId)
}

export const hasAiDataConsent = (userId: string | null): boolean =>
  !!userId && (unstored.has(userId) || localStorage.getItem(keyOf(userId)) !== null)

export const needsAiDataConsent = (
  { name, meta }: Pick<RouteLocationNormalized, 'name' | 'meta'>,
  userId: string | null,
): boolean =>
  Boolean(meta.requiresAuth) && !meta.requiresAdmin && !ALWAYS_REACHABLE.has(name) && !hasAiDataConsent(userId)

export function safeConsentRedirect(target: unknown): string {
  const path = safeRedirect(target)
  return path && !path.startsWith('/data-use') ? path : '/worlds'
}
