import type { Router } from 'vue-router'

/** The value if it is a path of this site that a link may send the player to, else null. */
export const safeRedirect = (value: unknown): string | null =>
  typeof value === 'string' && /^\/(?!\/)[^\\\p{Cc}]*$/u.test(value) ? value : null

/** A safe redirect that leads to a screen of ours; any other would show an empty page. */
export function knownRedirect(router: Router, value: unknown): string | null {
  const path = safeRedirect(value)
  return path && router.resolve(path).matched.some(({ redirect }) => !redirect) ? path : null
}

/** A path into the game that may come from outside: a push, a link. */
export const sanitizeWorldPath = (path: unknown): string | null =>
  typeof path === 'string' && path.startsWith('/world/') && !path.includes('//') ? path : null
