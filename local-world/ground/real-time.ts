/** Accounts go by it, residents don’t. */

export const REAL_DAY = 86_400_000
