/** Answers "not modified" if the client already has this version of the payload. */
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
