/** A PNG writer whose output is the same on every machine: the compressor is our own dependency, not the system's. */
import { crc32 } from 'node:zlib'
import { zlibSync } from 'fflate'

const SIGNATURE = Uint8Array.of(137, 80, 78, 71, 13, 10, 26, 10)

function chunk(type: string, data: Uint8Array): Buffer {
  const out = Buffer.alloc(data.length + 12)
  out.writeUInt32BE(data.length, 0)
  out.write(type, 4, 'latin1')
  out.set(data, 8)
  out.writeUInt32BE(crc32(out.subarray(4, data.length + 8)), data.length + 8)
  return out
}

function header(width: number, height: number, depth: number, colourType: number): Buffer {
  const data = Buffer.alloc(13)
  data.writeUInt32BE(width, 0)
  data.writeUInt32BE(height, 4)
  data.set([depth, colourType, 0, 0, 0], 8)
  return chunk('IHDR', data)
}

/** A picture without its colours, already compressed: writing it again with other colours costs next to nothing. */
interface Plate {
  head: Buffer
  data: Buffer
}

/** `pixels` holds one colour number for each pixel. Rows are not filtered: filters make pixel art a fifth larger. */
export function makePlate(width: number, height: number, pixels: Uint8Array, colours: number): Plate {
  const depth = colours <= 2 ? 1 : colours <= 4 ? 2 : colours <= 16 ? 4 : 8
  const perByte = 8 / depth
  const stride = Math.ceil(width / perByte) + 1
  const lines = new Uint8Array(stride * height)
  for (let y = 0; y < height; y++)
    for (let x = 0; x < width; x++)
      lines[y * stride + 1 + Math.floor(x / perByte)]! |= pixels[y * width + x]! << (8 - depth - (x % perByte) * depth)
  return { head: header(width, height, depth, 3), data: chunk('IDAT', zlibSync(lines, { level: 9 })) }
}

/** Colours are "#rrggbb" or "#rrggbbaa". */
export function writePlate({ head, data }: Plate, colours: string[]): Uint8Array {
  const bytes = colours.map((colour) => Buffer.from(colour.slice(1).padEnd(8, 'f'), 'hex'))
  let opaqueFrom = bytes.length
  while (opaqueFrom > 0 && bytes[opaqueFrom - 1]![3] === 255) opaqueFrom--
  return Buffer.concat([
    SIGNATURE,
    head,
    chunk('PLTE', Buffer.concat(bytes.map((colour) => colour.subarray(0, 3)))),
    ...(opaqueFrom
      ? [
          chunk(
            'tRNS',
            Uint8Array.from(bytes.slice(0, opaqueFrom), (colour) => colour[3]!),
          ),
        ]
      : []),
    data,
    chunk('IEND', new Uint8Array()),
  ])
}

/** Writes pixels of four bytes each, with a palette if 256 colours are enough. */
export function encodePng(width: number, height: number, rgba: Uint8Array): Uint8Array {
  const view = new DataView(rgba.buffer, rgba.byteOffset, rgba.byteLength)
  const colours = new Uint32Array(width * height).map((_, i) => (rgba[i * 4 + 3] ? view.getUint32(i * 4) : 0))
  // Transparent colours come first: the file stores an opacity only for these.
  const palette = [...new Set(colours)].sort((a, b) => (a & 255) - (b & 255))
  if (palette.length > 256) return encodeTrueColour(width, height, rgba)
  const numbers = new Map(palette.map((colour, number) => [colour, number]))
  const pixels = new Uint8Array(colours.length).map((_, i) => numbers.get(colours[i]!)!)
  return writePlate(
    makePlate(width, height, pixels, palette.length),
    palette.map((colour) => `#${colour.toString(16).padStart(8, '0')}`),
  )
}

function encodeTrueColour(width: number, height: number, rgba: Uint8Array): Uint8Array {
  const stride = width * 4
  const lines = new Uint8Array((stride + 1) * height)
  for (let y = 0; y < height; y++) lines.set(rgba.subarray(y * stride, (y + 1) * stride), y * (stride + 1) + 1)
  return Buffer.concat([
    SIGNATURE,
    header(width, height, 8, 6),
    chunk('IDAT', zlibSync(lines, { level: 9 })),
    chunk('IEND', new Uint8Array()),
  ])
}
