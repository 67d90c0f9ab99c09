/** Reads the files that png.ts writes, for tests. Uses zlib, so that faults of png.ts's compressor are noticed. */
import { inflateSync } from 'node:zlib'
import { Canvas } from './canvas'
import { pack } from './colour'

export function readPng(bytes: Uint8Array): Canvas {
  const file = Buffer.from(bytes)
  const chunks = new Map<string, Buffer>()
  for (let at = 8; at < file.length; at += file.readUInt32BE(at) + 12)
    chunks.set(file.toString('latin1', at + 4, at + 8), file.subarray(at + 8, at + 8 + file.readUInt32BE(at)))
  const [head, palette] = [chunks.get('IHDR')!, chunks.get('PLTE')]
  const c = new Canvas(head.readUInt32BE(0), head.readUInt32BE(4))
  const lines = inflateSync(chunks.get('IDAT')!)
  const [depth, stride] = [head[8]!, lines.length / c.h]
  const colours = Array.from({ length: (palette?.length ?? 0) / 3 }, (_, i) => {
    const [r = 0, g = 0, b = 0] = palette!.subarray(i * 3)
    const opacity = chunks.get('tRNS')?.[i] ?? 255
    return opacity && pack([r, g, b], opacity / 255)
  })
  c.rect(0, 0, c.w, c.h, (x, y) => {
    if (!palette) return lines.readUInt32LE(y * stride + 1 + x * 4)
    const bit = x * depth
    return colours[(lines[y * stride + 1 + (bit >> 3)]! >> (8 - depth - (bit & 7))) & ((1 << depth) - 1)]!
  })
  return c
}
