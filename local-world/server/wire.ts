/**
 * Writes answers in the least convenient form that a real backend may use, so that the client is ready for any of them:
 * times have microseconds but no time zone, and ids are strings unless they must be numbers.
 */
const TIME = /"(\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3})Z"/g // matches real times only: game times have no fractions

/** Ids and page cursors that a client may only store, send back and compare for equality. */
const OPAQUE = /"(report_id|(?:last_|next_before_)?message_id|latest_message_row_id|next_entry_before_id)":(\d+)/g

/** In the answers to these paths, fields called just `id`, `next_before_id` … are opaque, too. */
const WITH_OPAQUE_IDS =
  /^\/(game\/(player\/(conversation|wallet\/sync)|finance\/transactions)|shop\/entries|admin\/(admission-invites|roles\/.+-logs))$/
const ID = /"(id|next_(?:before|incoming)_id)":(\d+)/g

export function toWire(body: unknown, path = ''): string {
  const text = JSON.stringify(body).replaceAll(TIME, '"$1000"').replaceAll(OPAQUE, '"$1":"key_$2"')
  return WITH_OPAQUE_IDS.test(path) ? text.replaceAll(ID, '"$1":"key_$2"') : text
}

/** Turns the ids in a requested URL back into the city's numbers. */
export const fromWire = (address: string): string => address.replaceAll(/(?<=[=/])key_(\d+)/g, '$1')

/** Parses an answer and undoes `toWire`, for tests that compare it with the city's memory. */
export const readBack = (answer: string) =>
  JSON.parse(answer.replaceAll(/"key_(\d+)"/g, '$1').replaceAll(/(?<=T[\d:]{8}\.\d{3})000"/g, 'Z"'))
