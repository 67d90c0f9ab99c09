/** Answers with a version. A client that names the current version gets a 304 in place of the payload. */
import type { PhoneAppResponse } from '@/app/api/phone-records'
import type { Fields } from '../ground/request-fields'
import { digestOf } from '../state/shown/role-core'
import { notModified, type WholeAnswer } from './operation'

export function versioned<Payload>(
  query: Fields,
  payload: Payload,
  version: string | number = digestOf(payload),
): PhoneAppResponse<Payload> | WholeAnswer {
  return query.textOr('known_version', null) === String(version) ? notModified : { version, payload }
}
