/** Reads and writes OpenType fonts, but only as far as needed to cut a font without layout rules into pieces. */
import { brotliCompressSync, constants, inflateSync } from 'node:zlib'

export type Tables = Map<string, Buffer>

/** A font whose letters are plain outlines: nothing refers from one glyph to another. */
export interface Font {
  tables: Tables
  glyphs: Map<number, Glyph> // by code point
  blank: Glyph // stands in for what the font lacks
  western?: Map<number, Glyph> // by code point: other forms, for every language but Chinese
}

export interface Glyph {
  outline: Buffer
  advance: number
  bearing: number
}

/**
 * Reads a WOFF 1 file: a header of 44 bytes with the number of tables at byte 12, then 20 bytes
 * for each table, holding its tag, offset, packed length and real length.
 */
export function readWoff(file: Buffer): Font {
  const tables: Tables = new Map()
  for (let at = 44; at < 44 + file.readUInt16BE(12) * 20; at += 20) {
    const [offset = 0, packed = 0, length = 0] = [4, 8, 12].map((field) => file.readUInt32BE(at + field))
    const data = file.subarray(offset, offset + packed)
    // A table that deflate could not shrink is stored as it is, with both lengths equal, and
    // inflateSync would fail on it.
    tables.set(file.toString('latin1', at, at + 4), packed < length ? inflateSync(data) : data)
  }
  const glyphs = [...readGlyphs(tables)]
  const codes = readCodePoints(tables.get('cmap')!)
  return { tables, glyphs: new Map(codes.map(([code, index]) => [code, glyphs[index]!])), blank: glyphs[0]! }
}

function* readGlyphs(tables: Tables): Generator<Glyph> {
  const [loca, outlines, metrics] = ['loca', 'glyf', 'hmtx'].map((name) => tables.get(name)!)
  const long = tables.get('head')!.readInt16BE(50) === 1
  const measured = tables.get('hhea')!.readUInt16BE(34) // number of widths; further glyphs have the last one
  const offset = (index: number) => (long ? loca!.readUInt32BE(index * 4) : loca!.readUInt16BE(index * 2) * 2)
  for (let index = 0; index < tables.get('maxp')!.readUInt16BE(4); index++) {
    const outline = outlines!.subarray(offset(index), offset(index + 1))
    // A negative count of contours marks a glyph put together from others by number. writePiece
    // renumbers glyphs, which would break such references, so reading stops here.
    if (outline.length && outline.readInt16BE(0) < 0) throw new Error(`glyph ${index} is made of other glyphs`)
    // The first `measured` glyphs have four bytes, width and bearing; the others have just a
    // bearing. With 10 measured, glyph 12 takes its width from byte 36 and its bearing from 10 * 4
    // + 2 * 2 = 44.
    yield {
      outline,
      advance: metrics!.readUInt16BE(Math.min(index, measured - 1) * 4),
      bearing: metrics!.readInt16BE(index < measured ? index * 4 + 2 : measured * 4 + (index - measured) * 2),
    }
  }
}

function readCodePoints(cmap: Buffer): [code: number, index: number][] {
  const codes: [number, number][] = []
  for (let table = 4; table < 4 + cmap.readUInt16BE(2) * 8; table += 8) {
    const at = cmap.readUInt32BE(table + 4)
    // Format 12 lists groups of consecutive code points, each with its first glyph; tables of
    // other formats are skipped. If none is of format 12, the result is empty.
    if (cmap.readUInt16BE(at) !== 12) continue
    for (let group = at + 16; group < at + 16 + cmap.readUInt32BE(at + 12) * 12; group += 12) {
      const [first = 0, last = 0, index = 0] = [0, 4, 8].map((field) => cmap.readUInt32BE(group + field))
      for (let code = first; code <= last; code++) codes.push([code, index + code - first])
    }
  }
  return codes
}

/** Returns a WOFF 2 font with only the glyphs of `codes`. */
export function writePiece({ tables, glyphs, blank, western }: Font, codes: number[], name: string): Buffer {
  // Codes without a glyph drop out. The rest builds on the ascending order: writeCodePoints
  // numbers glyphs by position, and the groups in cmap and the glyphs covered by GSUB must ascend.
  const sorted = codes.filter((code) => glyphs.has(code)).sort((a, b) => a - b)
  const turned = sorted.filter((code) => western?.has(code))
  // Glyph 0 has to be the blank one, shown for unknown characters. With 100 codes, 3 of which have
  // a western form, glyphs 1 to 100 are the normal forms and 101 to 103 the western ones.
  const kept = [blank, ...sorted.map((code) => glyphs.get(code)!), ...turned.map((code) => western!.get(code)!)]

  const metrics = Buffer.alloc(kept.length * 4)
  const loca = Buffer.alloc((kept.length + 1) * 4)
  const outlines: Buffer[] = []
  let length = 0
  kept.forEach(({ outline, advance, bearing }, index) => {
    metrics.writeUInt16BE(advance, index * 4)
    metrics.writeInt16BE(bearing, index * 4 + 2)
    const padded = Buffer.concat([outline, Buffer.alloc(-outline.length & 3)])
    outlines.push(padded)
    length += padded.length
    loca.writeUInt32BE(length, (index + 1) * 4)
  })

  // head, hhea and maxp are copied before they change, as the same Font serves for several pieces.
  const head = Buffer.from(tables.get('head')!)
  head.writeInt16BE(1, 50) // long offsets in loca
  const hhea = Buffer.from(tables.get('hhea')!)
  hhea.writeUInt16BE(kept.length, 34)
  const maxp = Buffer.from(tables.get('maxp')!)
  maxp.writeUInt16BE(kept.length, 4)
  const post = Buffer.alloc(32)
  post.writeUInt32BE(0x00030000) // glyphs without names

  const piece: Tables = new Map([
    ['OS/2', tables.get('OS/2')!],
    ['cmap', writeCodePoints(sorted)],
    ['glyf', Buffer.concat(outlines)],
    ['head', head],
    ['hhea', hhea],
    ['hmtx', metrics],
    ['loca', loca],
    ['maxp', maxp],
    ['name', writeNames(name)],
    ['post', post],
  ])
  const replaced = turned.map((code) => sorted.indexOf(code) + 1)
  if (replaced.length) piece.set('GSUB', writeSubstitution(replaced, sorted.length + 1))
  return packWoff2(piece)
}

/** Glyphs lie in the order of their code points, so each run of neighbours is one group. */
function writeCodePoints(codes: number[]): Buffer {
  // Codes 41, 42 and 50 (hex) become the groups [41, 42, 1] and [50, 50, 3]; the 1 added to the
  // index skips the blank glyph.
  const groups: [first: number, last: number, index: number][] = []
  codes.forEach((code, index) => {
    const group = groups.at(-1)
    if (group && group[1] === code - 1) group[1] = code
    else groups.push([code, code, index + 1])
  })
  const cmap = Buffer.alloc(28 + groups.length * 12)
  cmap.writeUInt16BE(1, 2)
  cmap.writeUInt16BE(3, 4) // Windows, full Unicode
  cmap.writeUInt16BE(10, 6)
  cmap.writeUInt32BE(12, 8)
  cmap.writeUInt16BE(12, 12)
  cmap.writeUInt32BE(cmap.length - 12, 16)
  cmap.writeUInt32BE(groups.length, 24)
  groups.flat().forEach((value, index) => cmap.writeUInt32BE(value, 28 + index * 4))
  return cmap
}

/** Writes 16-bit numbers, of which most tables consist. */
export function words(values: number[]): Buffer {
  const buffer = Buffer.alloc(values.length * 2)
  // The mask turns negative numbers into two's complement, -100 into 65436, because writeUInt16BE
  // throws on them.
  values.forEach((value, index) => buffer.writeUInt16BE(value & 0xffff, index * 2))
  return buffer
}

const tag = (text: string): number[] => [0, 2].map((at) => Buffer.from(text, 'latin1').readUInt16BE(at))
const language = (...features: number[]): number[] => [0, 0xffff, features.length, ...features]

/**
 * Writes the table GSUB, which replaces `glyphs` with the glyphs from number `first` on, in every language but Chinese.
 * Its offsets are in bytes.
 */
function writeSubstitution(glyphs: number[], first: number): Buffer {
  // Counted from the start of the script table: 2 words and three records of 3 words come to 22
  // bytes, and the first language() with its one feature adds 8. Chinese gets a language without
  // features, so nothing is replaced there.
  const [anyLanguage, chinese] = [22, 30]
  const scripts = [
    [1, ...tag('DFLT'), 8, anyLanguage, 3],
    ...['ZHH ', 'ZHS ', 'ZHT '].map((name) => [...tag(name), chinese]),
    language(0),
    language(),
  ].flat()
  const features = [1, ...tag('locl'), 8, 0, 1, 0]
  // One lookup of single substitutions: the n-th glyph in the coverage list at the end is replaced
  // by the n-th substitute, so both lists must keep the same order.
  const lookups = [
    [1, 4, 1, 0, 1, 8],
    [2, 6 + glyphs.length * 2, glyphs.length, ...glyphs.map((_, index) => first + index)],
    [1, glyphs.length, ...glyphs],
  ].flat()
  const header = [1, 0, 10, 10 + scripts.length * 2, 10 + (scripts.length + features.length) * 2]
  return words([...header, ...scripts, ...features, ...lookups])
}

function writeNames(name: string): Buffer {
  const records = Object.entries({ 1: name, 2: 'Regular', 4: name, 6: name.replaceAll(' ', '') })
  const texts = records.map(([, text]) => Buffer.from(text, 'utf16le').swap16())
  let offset = 0
  const fields = records.flatMap(([id], index) => {
    const { length } = texts[index]!
    offset += length
    return [3, 1, 0x409, Number(id), length, offset - length]
  })
  return Buffer.concat([words([0, records.length, 6 + fields.length * 2, ...fields]), ...texts])
}

/**
 * A tag's position is its number in the WOFF 2 format, so the order must stay.
 */
const KNOWN_TAGS = ['cmap', 'head', 'hhea', 'hmtx', 'maxp', 'name', 'OS/2', 'post', 'cvt ', 'fpgm', 'glyf', 'loca']
const OTHER_TAG = 63 // means that the tag isn't a known one; its four letters follow

function packWoff2(tables: Tables): Buffer {
  const directory = Buffer.concat(
    [...tables].map(([tag, data]) => {
      const plain = tag === 'glyf' || tag === 'loca' ? 0xc0 : 0 // stored without WOFF 2's transform
      const known = KNOWN_TAGS.indexOf(tag)
      const name = known < 0 ? [OTHER_TAG, ...Buffer.from(tag, 'latin1')] : [known | plain]
      return Buffer.from([...name, ...base128(data.length)])
    }),
  )
  // The directory holds lengths but no offsets, so the data must follow in the same order, without
  // padding.
  const data = Buffer.concat([...tables.values()])
  const packed = brotliCompressSync(data, {
    params: { [constants.BROTLI_PARAM_MODE]: constants.BROTLI_MODE_FONT, [constants.BROTLI_PARAM_LGWIN]: 22 },
  })
  const header = Buffer.alloc(48)
  header.write('wOF2', 'latin1')
  header.writeUInt32BE(0x00010000, 4)
  header.writeUInt16BE(tables.size, 12)
  // Size of the plain font: 12 bytes of header, 16 per table, and the tables padded to four.
  const unpacked = [...tables.values()].reduce((sum, { length }) => sum + ((length + 3) & ~3), 12 + tables.size * 16)
  header.writeUInt32BE(unpacked, 16)
  header.writeUInt32BE(packed.length, 20)
  header.writeUInt16BE(1, 24)
  const file = Buffer.concat([header, directory, packed])
  const whole = Buffer.concat([file, Buffer.alloc(-file.length & 3)])
  whole.writeUInt32BE(whole.length, 8)
  return whole
}

/**
 * Seven bits a byte, highest first, with the top bit set on all but the last: 300 becomes 0x82
 * 0x2c, and 0 a single zero byte.
 */
function base128(value: number): number[] {
  const bytes = [value & 0x7f]
  for (let rest = value >>> 7; rest; rest >>>= 7) bytes.unshift((rest & 0x7f) | 0x80)
  return bytes
}
