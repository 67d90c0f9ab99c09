/**
 * Type guards that narrow parsed JSON of unknown shape, so callers read its fields without casts.
 */
export type JsonObject = Record<string, unknown>

export const isObject = (value: unknown): value is JsonObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

export const isFilledText = (value: unknown): value is string => typeof value === 'string' && value !== ''

/**
 * `least` is inclusive; 1.5, 2 ** 53 and '3' all fail.
 */
export const isWhole = (value: unknown, least = 0): value is number =>
  Number.isSafeInteger(value) && Number(value) >= least

/** The backend may send null for a missing field. */
export const isAbsent = (value: unknown): value is null | undefined => value === null || value === undefined
