/**
 * Sets how many wishes `runSentTrial` carries out for one seed.
 */
export const WISHES_PER_SEED = 200
