/** The checksum that gzip keeps of what it packed. */

const POLYNOMIAL = 0xedb88320

/** What each byte comes to after so many bits have been shifted out. */
function remainders(bits: number): Int32Array {
  return Int32Array.from({ length: 256 }, (_, byte) => {
    let rest = byte
    for (let bit = 0; bit < bits; bit += 1) rest = (rest >>> 1) ^ (rest & 1 ? POLYNOMIAL : 0)
    return rest
  })
}

const AFTER_1 = remainders(8)
const AFTER_2 = remainders(16)
const AFTER_3 = remainders(24)
const AFTER_4 = remainders(32)

/** Four bytes at a step, since every update passes through here. */
export function crc32(bytes: Uint8Array): number {
  let sum = -1
  let at = 0
  for (; at + 4 <= bytes.length; at += 4) {
    sum =
      AFTER_4[(sum ^ bytes[at]!) & 255]! ^
      AFTER_3[((sum >>> 8) ^ bytes[at + 1]!) & 255]! ^
      AFTER_2[((sum >>> 16) ^ bytes[at + 2]!) & 255]! ^
      AFTER_1[(sum >>> 24) ^ bytes[at + 3]!]!
  }
  for (; at < bytes.length; at += 1) sum = (sum >>> 8) ^ AFTER_1[(sum ^ bytes[at]!) & 255]!
  return ~sum >>> 0
}
