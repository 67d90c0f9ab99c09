/** The plain shapes that data from outside is tested for. */

export type JsonObject = Record<string, unknown>

export const isObject = (value: unknown): value is JsonObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

export const isFilledText = (value: unknown): value is string => typeof value === 'string' && value !== ''

/** A whole number from `least` on that can be counted with exactly. */
export const isWhole = (value: unknown, least = 0): value is number =>
  Number.isSafeInteger(value) && Number(value) >= least

/** null and undefined both say that a field is not there. */
export const isAbsent = (value: unknown): value is null | undefined => value === null || value === undefined
