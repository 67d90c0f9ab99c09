/** Glyphs drawn by hand for the pixel font: marks that it lacks, and punctuation that it has only in Chinese form. */
import { words, type Glyph } from './sfnt'

const PIXEL = 100 // font units for one pixel of a letter; twelve make an em

interface Drawing {
  rows: string[] // from the top; # is ink
  bottom: number // pixels between the baseline and the lowest row
}

const MISSING: Record<string, Drawing> = {
  '✓': {
    bottom: 1,
    rows: ['........#.', '.......##.', '#.....##..', '##...##...', '.##.##....', '..###.....', '...#......'],
  },
  '−': { bottom: 4, rows: ['#####.'] },
  '‹': { bottom: 1, rows: ['...#.', '..#..', '.#...', '#....', '.#...', '..#..', '...#.'] },
  '›': { bottom: 1, rows: ['#....', '.#...', '..#..', '...#.', '..#..', '.#...', '#....'] },
  '⋯': { bottom: 3, rows: ['##..##..##.', '##..##..##.'] },
}

/** Narrow marks for Latin text. The font's own marks fill a whole square, as Chinese needs. */
const WESTERN: Record<string, Drawing> = {
  '‘': { bottom: 6, rows: ['.#.', '#..', '#..'] },
  '’': { bottom: 6, rows: ['.#.', '.#.', '#..'] },
  '“': { bottom: 6, rows: ['.#..#.', '#..#..', '#..#..'] },
  '”': { bottom: 6, rows: ['.#..#.', '.#..#.', '#..#..'] },
  '…': { bottom: 0, rows: ['.#..#..#.'] },
  '·': { bottom: 3, rows: ['.##.', '.##.'] },
  '•': { bottom: 2, rows: ['..##..', '.####.', '.####.', '..##..'] },
}

const draw = (marks: Record<string, Drawing>): Map<number, Glyph> =>
  new Map(Object.entries(marks).map(([mark, drawing]) => [mark.codePointAt(0)!, drawGlyph(drawing)]))

export const missingMarks = draw(MISSING)
export const westernMarks = draw(WESTERN)

function steps(values: number[]): number[] {
  return values.map((value, index) => value - (values[index - 1] ?? 0))
}

/** Every run of ink in a row becomes a rectangle. */
function drawGlyph({ rows, bottom }: Drawing): Glyph {
  const boxes = rows.flatMap((row, index) =>
    [...row.matchAll(/#+/g)].map(({ 0: ink, index: left }) => ({
      left: left * PIXEL,
      right: (left + ink.length) * PIXEL,
      low: (bottom + rows.length - 1 - index) * PIXEL,
    })),
  )
  const corners = boxes.flatMap(({ left, right, low }) => [
    [left, low],
    [left, low + PIXEL],
    [right, low + PIXEL],
    [right, low],
  ])
  const [xs, ys] = [0, 1].map((axis) => corners.map((corner) => corner[axis]!))
  const bounds = [Math.min(...xs!), Math.min(...ys!), Math.max(...xs!), Math.max(...ys!)]
  return {
    outline: Buffer.concat([
      words([boxes.length, ...bounds, ...boxes.map((_, index) => index * 4 + 3), 0]), // no instructions
      Buffer.alloc(corners.length, 1), // every point lies on the outline
      words(steps(xs!)),
      words(steps(ys!)),
    ]),
    advance: rows[0]!.length * PIXEL,
    bearing: bounds[0]!,
  }
}
