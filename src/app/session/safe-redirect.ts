import type { Router } from 'vue-router'

/** Returns the value if it is a path on this site, else null. This keeps links from leading to other sites. */
export const safeRedirect = (value: unknown): string | null =>
  typeof value === 'string' && /^\/(?!\/)[^\\\p{Cc}]*$/u.test(value) ? value : null

export function knownRedirect(router: Router, value: unknown): string | null {
  const path = safeRedirect(value)
  return path && router.resolve(path).matched.some(({ redirect }) => !redirect) ? path : null
}

/** Keeps notifications and links from leading to a page outside a world. */
export const sanitizeWorldPath = (path: unknown): string | null =>
  typeof path === 'string' && path.startsWith('/world/') && !path.includes('//') ? path : null
