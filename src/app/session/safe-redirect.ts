/** The value if it is a path of this site that a link may send the player to, else null. */
export const safeRedirect = (value: unknown): string | null =>
  typeof value === 'string' && /^\/(?!\/)[^\\\p{Cc}]*$/u.test(value) ? value : null
