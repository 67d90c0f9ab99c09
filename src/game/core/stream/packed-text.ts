/** Text as the stream carries it: standard base64, padded or not, of gzipped UTF-8. */
import { gunzipSync } from 'fflate'
import { crc32 } from './crc32'

// Most payloads are a few hundred bytes, for which getting memory costs as much as unpacking: these serve them all.
const ROOM = 16_384
const packedRoom = new Uint8Array(ROOM)
const unpackedRoom = new Uint8Array(ROOM)

const utf8 = new TextDecoder('utf-8', { fatal: true })

export function unpackText(base64: string): string {
  const packed = fromBase64(base64)
  // A gzip stream ends with the checksum and the size of its content. The library tests neither, and reads only the
  // first of several streams in a row; this refuses those, as the browser's own unpacking does.
  const checksum = numberAt(packed, packed.length - 8)
  const size = numberAt(packed, packed.length - 4)
  const bytes = gunzipSync(packed, size <= ROOM ? { out: unpackedRoom } : undefined)
  if (bytes.length !== size || crc32(bytes) !== checksum) throw new Error('realtime payload gzip 校验失败')
  return utf8.decode(bytes)
}

/** Four bytes, the lowest first. */
function numberAt(bytes: Uint8Array, start: number): number {
  let number = 0
  for (let at = start + 3; at >= start; at -= 1) number = number * 256 + (bytes[at] ?? 0)
  return number
}

const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/'
const DIGITS = Int8Array.from({ length: 128 }, (_, code) => ALPHABET.indexOf(String.fromCharCode(code)))

const notBase64 = () => new Error('realtime payload 不是合法 base64')

/** Checks and decodes in one pass. The browser's own `atob` lets blanks through, and answers a text. */
function fromBase64(text: string): Uint8Array {
  const digits = text.length - (text.endsWith('==') ? 2 : text.endsWith('=') ? 1 : 0)
  if (digits === 0 || text.length % 4 === 1) throw notBase64()
  const bytes = digits <= ROOM ? packedRoom : new Uint8Array(digits)
  let length = 0
  let bits = 0 // read, and not yet written
  let count = 0 // of those
  for (let index = 0; index < digits; index += 1) {
    const digit = DIGITS[text.charCodeAt(index)] ?? -1
    if (digit < 0) throw notBase64()
    bits = (bits << 6) | digit
    count += 6
    if (count < 8) continue
    count -= 8
    bytes[length++] = bits >> count
  }
  return bytes.subarray(0, length)
}
