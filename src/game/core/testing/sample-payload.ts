/** For tests: a payload as the backend packs it. */
import { gzipSync, strFromU8, strToU8 } from 'fflate'

export const packPayload = (payload: unknown): string =>
  btoa(strFromU8(gzipSync(strToU8(JSON.stringify(payload))), true))
