import type { Family } from './family'

/** Every family, loaded only by whoever draws it. What the first screens show comes first. */
export const FAMILIES: Record<string, () => Promise<Family>> = {
  icons: async () => (await import('./icons/family')).icons,
  skin: async () => (await import('./interface/family')).skin,
  residents: async () => (await import('./residents/family')).residents,
  night: async () => (await import('./interface/night')).night,
}

/** The page can't be shown without these. */
export const FIRST_FAMILIES = ['icons', 'skin']
