/** Unpacks the texts of the stream: gzipped UTF-8 in standard base64, padded or not. */
import { gunzipSync } from 'fflate'
import { crc32 } from './crc32'

const utf8 = new TextDecoder('utf-8', { fatal: true })

function binaryOf(digits: string): string {
  try {
    return atob(digits)
  } catch {
    return ''
  }
}

/** Decodes base64. `atob` ignores spaces, so the check of the length is needed to refuse them. */
function fromBase64(text: string): Uint8Array {
  const digits = text.length - (text.endsWith('==') ? 2 : text.endsWith('=') ? 1 : 0)
  const binary = binaryOf(text.slice(0, digits))
  const isWhole = digits > 0 && digits % 4 !== 1 && text.length % 4 !== 1 && binary.length === Math.floor(digits * 0.75)
  if (!isWhole) throw new Error('realtime payload 不是合法 base64')
  const bytes = new Uint8Array(binary.length)
  for (let at = 0; at < binary.length; at += 1) bytes[at] = binary.charCodeAt(at)
  return bytes
}

export function unpackText(base64: string): string {
  const packed = fromBase64(base64)
  const bytes = gunzipSync(packed)
  // The library ignores the checksum and the size at the end of gzip data, and reads only the first of several gzip
  // streams. So this check is needed to refuse damaged or additional data.
  const end = new DataView(packed.buffer, packed.length - 8)
  if (crc32(bytes) !== end.getUint32(0, true) || bytes.length !== end.getUint32(4, true))
    throw new Error('realtime payload gzip 校验失败')
  return utf8.decode(bytes)
}
