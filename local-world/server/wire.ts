/**
 * What leaves the city, in the least convenient form that a real backend may use: a client that copes with it copes with
 * all. Times name no zone and have microseconds, and an id is a text unless it must be a number.
 */
const TIME = /"(\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3})Z"/g // of the real world; the city's own clock has no fractions

/** Whose ids, and the marks of their pages, a client may only keep, hand back, and compare for being the same. */
const OPAQUE = /^\/(game\/player\/(conversation|wallet\/sync)|admin\/admission-invites)$/
const ID = /"(id|next_(?:before|incoming)_id)":(\d+)/g

export function toWire(body: unknown, path = ''): string {
  const text = JSON.stringify(body).replaceAll(TIME, '"$1000"')
  return OPAQUE.test(path) ? text.replaceAll(ID, '"$1":"key_$2"') : text
}

/** In an address that a client asks for: the ids as the city knows them. */
export const fromWire = (address: string): string => address.replaceAll(/(?<=[=/])key_(\d+)/g, '$1')
