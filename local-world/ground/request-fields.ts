/*
 * Wraps a decoded query or body in typed readers, which either return a usable value or throw a
 * 422 refusal that names the field. Nothing is checked up front: a reader looks its field up when
 * it is called, so fields that nobody asks for go unnoticed. The lenient readers return `other`
 * for a missing field and leave the rest to the strict ones, which end in `refuseField` when a
 * value doesn't fit.
 */
import { Refusal } from './refusal'

/** Reads the fields of a request. Refuses it with 422 if a field is invalid, or is missing and has no `other` value. */
export interface Fields {
  text(name: string, longest?: number): string
  textOr<Other>(name: string, other: Other, longest?: number): string | Other
  texts(name: string): string[]
  whole(name: string, least?: number, most?: number): number
  wholeOr<Other>(name: string, other: Other): number | Other
  flag(name: string): boolean
  oneOf<Choice extends string>(name: string, choices: readonly Choice[]): Choice
  record(name: string): Record<string, unknown>
}

export function refuseField(name: string): never {
  throw new Refusal(422, [{ loc: [name], msg: 'This is missing or not valid.' }])
}

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

export function readFields(source: unknown): Fields {
  const values = isRecord(source) ? source : {}
  // Looks at own properties only, so a field called `constructor` isn't found on the prototype. A
  // null counts as missing, just like undefined.
  const given = (name: string) => (Object.hasOwn(values, name) ? values[name] : undefined) ?? undefined
  const fields: Fields = {
    text(name, longest = 2000) {
      const value = given(name)
      if (typeof value !== 'string' || value.trim() === '' || value.length > longest) return refuseField(name)
      return value
    },
    textOr(name, other, longest) {
      const value = given(name) ?? ''
      // Blank text gives `other`, but text that is too long or a value of another type is still
      // refused by `text`.
      return typeof value === 'string' && value.trim() === '' ? other : fields.text(name, longest)
    },
    texts(name) {
      const value = given(name)
      return Array.isArray(value) && value.every((one) => typeof one === 'string') ? value : refuseField(name)
    },
    whole(name, least = 0, most = Number.MAX_SAFE_INTEGER) {
      const value = given(name)
      // Query values arrive as text, so '42' is read as 42, while '-1', '4.5' and '' stay strings
      // and are refused below.
      const number = typeof value === 'string' && /^\d{1,16}$/.test(value) ? Number(value) : value
      if (typeof number !== 'number' || !Number.isSafeInteger(number) || number < least || number > most) {
        return refuseField(name)
      }
      return number
    },
    wholeOr: (name, other) => (given(name) === undefined ? other : fields.whole(name)),
    flag(name) {
      const value = given(name)
      return typeof value === 'boolean' ? value : refuseField(name)
    },
    oneOf: (name, choices) => choices.find((choice) => choice === given(name)) ?? refuseField(name),
    record(name) {
      const value = given(name)
      return isRecord(value) ? value : refuseField(name)
    },
  }
  return fields
}
