import type { Router } from 'vue-router'

/** The value if it is a path of this site that a link may send the player to, else null. */
export const safeRedirect = (value: unknown): string | null =>
  typeof value === 'string' && /^\/(?!\/)[^\\\p{Cc}]*$/u.test(value) ? value : null

export function knownRedirect(router: Router, value: unknown): string | null {
  const path = safeRedirect(value)
  return path && router.resolve(path).matched.some(({ redirect }) => !redirect) ? path : null
}

/** The value if it is a path into the game, else null. For paths that come from a notification or a link. */
export const sanitizeWorldPath = (path: unknown): string | null =>
  typeof path === 'string' && path.startsWith('/world/') && !path.includes('//') ? path : null
