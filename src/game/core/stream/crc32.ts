const POLYNOMIAL = 0xedb88320

const REMAINDERS = Int32Array.from({ length: 256 }, (_, byte) => {
  let rest = byte
  for (let bit = 0; bit < 8; bit += 1) rest = (rest >>> 1) ^ (rest & 1 ? POLYNOMIAL : 0)
  return rest
})

/** The checksum that gzip keeps of what it packed. */
export function crc32(bytes: Uint8Array): number {
  let sum = -1
  for (let at = 0; at < bytes.length; at += 1) sum = (sum >>> 8) ^ REMAINDERS[(sum ^ bytes[at]!) & 255]!
  return ~sum >>> 0
}
