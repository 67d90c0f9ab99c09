const POLYNOMIAL = 0xedb88320

/** The CRC of each byte, alone or followed by 1, 2 or 3 zero bytes. So `crc32` can process four bytes at once. */
const REMAINDERS = [0, 1, 2, 3].map(() => new Int32Array(256))
const [R0, R1, R2, R3] = REMAINDERS as [Int32Array, Int32Array, Int32Array, Int32Array]
for (let byte = 0; byte < 256; byte += 1) {
  let rest = byte
  for (const remainders of REMAINDERS) {
    for (let bit = 0; bit < 8; bit += 1) rest = (rest >>> 1) ^ (rest & 1 ? POLYNOMIAL : 0)
    remainders[byte] = rest
  }
}

/** The checksum at the end of gzip data. It must be fast, as every update is checked. */
export function crc32(bytes: Uint8Array): number {
  let sum = -1
  let at = 0
  for (; at + 4 <= bytes.length; at += 4) {
    sum ^= bytes[at]! | (bytes[at + 1]! << 8) | (bytes[at + 2]! << 16) | (bytes[at + 3]! << 24)
    sum = R3[sum & 255]! ^ R2[(sum >>> 8) & 255]! ^ R1[(sum >>> 16) & 255]! ^ R0[sum >>> 24]!
  }
  for (; at < bytes.length; at += 1) sum = (sum >>> 8) ^ R0[(sum ^ bytes[at]!) & 255]!
  return ~sum >>> 0
}
