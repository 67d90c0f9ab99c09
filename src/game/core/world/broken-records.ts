import { reportError } from '@/app/telemetry/crash-reports'
import { isObject } from '../stream/json-checks'
import type { RolePresence } from './records'

/** Null for a record that `read` fails on. It is left out alone: most screens go through all of its kind. */
export function readable<Value>(id: string, record: Value, read: (record: Value) => unknown): Value | null {
  try {
    read(record)
    return record
  } catch (error) {
    reportError(error, { stage: 'world_record', errorClass: 'bug', extra: { id } })
    return null
  }
}

/** The same for somebody in the scene: without these, nobody could be shown there. */
export const readablePresence = (id: string, presence: RolePresence): RolePresence | null =>
  readable(id, presence, ({ appearance, location, visual_state }) => {
    if (![appearance, location, visual_state].every(isObject)) throw new TypeError('角色 presence 不完整')
  })
