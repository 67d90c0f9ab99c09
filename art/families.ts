import type { Family } from './family'

/** Every family, loaded only by whoever draws it. What the first screens show comes first. */
export const FAMILIES: Record<string, () => Promise<Family>> = {}

/** The page can't be shown without these. */
export const FIRST_FAMILIES: string[] = []
