/**
 * The pixel font comes as one file of 600 KB. Here it is cut into pieces by script and by how common the characters
 * are, so that a page loads only the pieces it shows: English needs one of 20 KB.
 */
import { readFileSync } from 'node:fs'
import type { Family, Picture } from '../family'
import { missingMarks, westernMarks } from './marks'
import { readWoff, writePiece, type Font } from './sfnt'

const PIXEL = 'node_modules/@fontsource/fusion-pixel-12px-proportional-sc'
const NOTO = '@fontsource-variable/noto-sans-sc'
const FOLDER = 'src/ui-kit/assets/fonts'
const COMMON_SLICES = 16 // the last of Noto's hundred slices hold the most common characters
const SLICES_PER_PIECE = 8
const BLOCK = 3000 // code points in a piece of rarer characters

/** What every page shows, in any language: Latin letters, punctuation, arrows and marks. */
const LATIN = [
  [0x0000, 0x017f],
  [0x2000, 0x206f],
  [0x20a0, 0x22ff],
  [0x25a0, 0x27bf],
]

interface Piece {
  name: string
  codes: number[]
  range: string // may cover more than the piece holds: browsers prefer pieces declared later
}

interface Slice {
  name: string // such as [4] or latin
  codes: number[]
}

const isNumbered = (slice: string): boolean => slice.startsWith('[') // Chinese; the others are named by script
const isLatin = (code: number): boolean => LATIN.some(([from = 0, to = 0]) => code >= from && code <= to)
const isVisible = (code: number): boolean => /[\p{L}\p{M}\p{P}\p{S}]/u.test(String.fromCodePoint(code))

let font: Font | undefined
export function pixelFont(): Font {
  if (font) return font
  font = readWoff(readFileSync(`${PIXEL}/files/fusion-pixel-12px-proportional-sc-latin-400-normal.woff`))
  for (const [code, glyph] of missingMarks) font.glyphs.set(code, glyph)
  font.western = westernMarks
  return font
}

function notoSlices(): Slice[] {
  const ranges: Record<string, string> = JSON.parse(readFileSync(`node_modules/${NOTO}/unicode.json`, 'utf8'))
  return Object.entries(ranges).map(([name, range]) => ({
    name,
    codes: range.split(',').flatMap((part) => {
      const [from = 0, to = from] = part
        .slice(2)
        .split('-')
        .map((hex) => Number.parseInt(hex, 16))
      return Array.from({ length: to - from + 1 }, (_, index) => from + index)
    }),
  }))
}

function cutPieces(): Piece[] {
  const left = new Set([...pixelFont().glyphs.keys()].sort((a, b) => a - b))
  const take = (codes: Iterable<number>): number[] => [...codes].filter((code) => left.delete(code))

  const latin = take([...left].filter(isLatin))
  const numbered = notoSlices().filter(({ name }) => isNumbered(name))
  const common: Piece[] = []
  while (common.length < COMMON_SLICES / SLICES_PER_PIECE) {
    const codes = take(numbered.splice(-SLICES_PER_PIECE).flatMap((slice) => slice.codes))
    common.push({ name: `common-${common.length + 1}`, codes, range: unicodeRange(codes) })
  }
  const rare: Piece[] = []
  while (left.size) {
    const [from = 0] = left
    const codes = take([...left].filter((code) => code < from + BLOCK))
    rare.push({
      name: `from-${from.toString(16)}`,
      codes,
      range: unicodeRange([from]) + `-${codes.at(-1)!.toString(16)}`,
    })
  }
  return [...rare, ...common, { name: 'latin', codes: latin, range: unicodeRange(latin) }]
}

function unicodeRange(codes: number[]): string {
  const runs: [number, number][] = []
  for (const code of [...codes].sort((a, b) => a - b)) {
    const run = runs.at(-1)
    if (run && run[1] === code - 1) run[1] = code
    else runs.push([code, code])
  }
  return runs.map((run) => `U+${[...new Set(run)].map((code) => code.toString(16)).join('-')}`).join(',')
}

const face = (lines: string[]): string => `@font-face{font-display:swap;${lines.join(';')}}\n`

function writeStyles(pieces: Piece[]): string {
  const pixel = `font-family:'Fusion Pixel 12px Proportional SC'`
  // Until the pixel font has loaded, a font of the device is shown at the same width and height.
  const width = 108
  const percent = (value: number): string => `${((value / width) * 10_000).toFixed(1)}%`
  const meanwhile = face([
    pixel,
    // document.fonts.load() fails if a face finds no source, so the last source is the pixel font itself.
    `src:local('Arial'),local('Roboto'),local('Helvetica Neue'),local('Liberation Sans'),url('./pixel-latin.woff2')`,
    `size-adjust:${width}%`,
    `ascent-override:${percent(1400 / 1200)}`,
    `descent-override:${percent(400 / 1200)}`,
    'line-gap-override:0%',
    'unicode-range:U+20-7e',
  ])
  const cut = pieces.map(({ name, range }) =>
    face([pixel, `src:url('./pixel-${name}.woff2') format('woff2')`, `unicode-range:${range}`]),
  )
  // The second font of the stack brings the letters that the first one lacks. It is not used for Chinese: characters
  // beyond the first one's 17,000 are rare enough to be left to the device's own fonts, which follow in the stack.
  const { glyphs } = pixelFont()
  const second = notoSlices().flatMap(({ name, codes }) => {
    if (isNumbered(name)) return []
    const missing = codes.filter((code) => !glyphs.has(code) && isVisible(code))
    if (!missing.length) return []
    const file = `${NOTO}/files/noto-sans-sc-${name}-wght-normal.woff2`
    return face([
      `font-family:'Noto Sans SC Variable'`,
      'font-weight:100 900',
      `src:url('${file}') format('woff2-variations')`,
      `unicode-range:${unicodeRange(missing)}`,
    ])
  })
  return [meanwhile, ...cut, ...second].join('')
}

export const fonts: Family = {
  name: 'fonts',
  pictures() {
    const pieces = cutPieces()
    const styles: Picture = {
      files: [`${FOLDER}/fonts.css`],
      draw: () => ({ [`${FOLDER}/fonts.css`]: Buffer.from(writeStyles(pieces)) }),
    }
    return [
      styles,
      ...pieces.map(({ name, codes }): Picture => {
        const file = `${FOLDER}/pixel-${name}.woff2`
        return {
          files: [file],
          data: codes.length,
          draw: () => ({ [file]: writePiece(pixelFont(), codes, `Client Pixel ${name}`) }),
        }
      }),
    ]
  },
}
