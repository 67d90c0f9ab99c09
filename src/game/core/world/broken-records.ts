import { reportError } from '@/app/telemetry/crash-reports'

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
