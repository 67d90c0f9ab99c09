/** For tests: packs a payload as the backend does. */
import { gzipSync, strFromU8, strToU8 } from 'fflate'

export const packPayload = (payload: unknown): string =>
  btoa(strFromU8(gzipSync(strToU8(JSON.stringify(payload))), true))
