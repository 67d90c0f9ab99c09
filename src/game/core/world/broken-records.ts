import { reportError } from '@/app/telemetry/crash-reports'
import { isObject } from '../stream/json-checks'
import type { RolePresence } from './records'

/** Returns the record, or null if `read` throws on it. So one broken record doesn't break whole screens. */
export function readable<Value>(id: string, record: Value, read: (record: Value) => unknown): Value | null {
  try {
    read(record)
    return record
  } catch (error) {
    reportError(error, { stage: 'world_record', errorClass: 'bug', extra: { id } })
    return null
  }
}

/** Like `readable`, for a resident in the scene. Nobody can be drawn without these three fields. */
export const readablePresence = (id: string, presence: RolePresence): RolePresence | null =>
  readable(id, presence, ({ appearance, location, visual_state }) => {
    if (![appearance, location, visual_state].every(isObject)) throw new TypeError('角色 presence 不完整')
  })
