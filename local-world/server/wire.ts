/**
 * What leaves the city, in the least convenient form that a real backend may use: a client that copes with it copes with
 * all. Times name no zone and have microseconds, and an id is a text unless it must be a number.
 */
const TIME = /"(\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3})Z"/g // of the real world; the city's own clock has no fractions

/** Ids, and the marks of pages, that a client may only keep, hand back, and compare for being the same. */
const OPAQUE = /"(report_id|(?:last_|next_before_)?message_id|latest_message_row_id|next_entry_before_id)":(\d+)/g

/** In these answers, also what goes by a plain name. */
const WITH_OPAQUE_IDS =
  /^\/(game\/(player\/(conversation|wallet\/sync)|finance\/transactions)|shop\/entries|admin\/(admission-invites|roles\/.+-logs))$/
const ID = /"(id|next_(?:before|incoming)_id)":(\d+)/g

export function toWire(body: unknown, path = ''): string {
  const text = JSON.stringify(body).replaceAll(TIME, '"$1000"').replaceAll(OPAQUE, '"$1":"key_$2"')
  return WITH_OPAQUE_IDS.test(path) ? text.replaceAll(ID, '"$1":"key_$2"') : text
}

/** In an address that a client asks for: the ids as the city knows them. */
export const fromWire = (address: string): string => address.replaceAll(/(?<=[=/])key_(\d+)/g, '$1')

/** An answer as the city would have said it to itself, for tests that compare it with what the city remembers. */
export const readBack = (answer: string) =>
  JSON.parse(answer.replaceAll(/"key_(\d+)"/g, '$1').replaceAll(/(?<=T[\d:]{8}\.\d{3})000"/g, 'Z"'))
