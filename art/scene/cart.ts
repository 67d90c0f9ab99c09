/** The cart that residents push when they move house. In three frames for each view, wheels turn and the load rocks. */
import { foliage } from '../places/pieces/parts'
import { Canvas } from '../tools/canvas'
import { ramps, type RampName } from '../tools/palette'

const SIZE = 64
/**
 * `HOLES` needs one entry for each of these frames, and the dark rows on the wheels in `endOn`
 * repeat every three pixels to match.
 */
const TURNS = 3
const { wood, woodPale, woodDark, steel, black, red, cream, orange, leaf, navy } = ramps

/** A taped box, seen a little from above. */
function parcel(c: Canvas, x: number, y: number, w: number, h: number, tape: RampName): void {
  // The lid takes a third of the height, rounded: 6 of 17 rows for the large box, 3 of 9 for the
  // small one.
  const lid = Math.round(h / 3)
  c.stamp(x, y, w, h, (b) => {
    b.rect(0, 0, w, lid, woodPale(4.5))
    b.rect(0, lid, w, h - lid, woodPale(3))
    b.rect(0, lid, 1, h - lid, woodPale(4))
    b.rect(w - 1, lid, 1, h - lid, woodPale(2))
    b.rect(0, lid, w, 1, woodPale(2))
    // Three pixels of tape about the middle: in a box 15 wide they start at 6 and leave 6 on
    // either side. An even width leaves one more on the left.
    const mid = (w >> 1) - 1
    b.rect(mid, 0, 3, lid, ramps[tape](4.5))
    b.rect(mid, lid, 3, 3, ramps[tape](3))
  })
}

function plant(c: Canvas, x: number, y: number, sway: number): void {
  c.stamp(x + sway, y, 14, 13, (b) => foliage(b, 0, 0, 14, 13, leaf, 3, 5))
  // The pot takes no `sway`, so only the leaves move. It is drawn second and covers their lowest
  // two rows.
  c.stamp(x + 3, y + 11, 9, 8, (b) => {
    b.slant(0, 8, [0, 9], [1, 8], orange(3))
    b.rect(0, 0, 9, 2, orange(4.5))
    b.rect(7, 2, 1, 5, orange(2))
  })
}

function rug(c: Canvas, x: number, y: number, h: number): void {
  c.stamp(x, y, 7, h, (b) => {
    b.rect(0, 1, 7, h - 1, navy(4))
    b.rect(0, 1, 1, h - 1, navy(5))
    b.rect(5, 1, 2, h - 1, navy(3))
    for (let i = 5; i < h; i += 5) b.rect(0, i, 7, 1, cream(3.5))
    b.oval(0, 0, 7, 4, cream(4))
    b.rect(2, 1, 3, 2, navy(3))
  })
}

/** Three holes in a steel disc, turned a little further in each frame. */
const HOLES = [
  [' sss ', 'ss ss', 'sssss', 's s s', ' sss '],
  [' sss ', 's sss', 'sss s', 'sssss', ' s ss'],
  [' sss ', 'sss s', 's sss', 'sssss', ' ss s'],
]

function wheel(c: Canvas, x: number, y: number, turn: number): void {
  c.stamp(x, y, 11, 11, (b) => {
    b.oval(0, 0, 11, 11, black(3))
    b.oval(2, 2, 7, 7, woodDark(1.5))
    // The spaces let the dark disc show through as holes. The highlights and the hub follow and do
    // not turn, so the light stays at the top.
    b.art(3, 3, HOLES[turn]!, { s: steel(4) })
    b.rect(4, 3, 2, 1, steel(5))
    b.dot(5, 5, red(4))
    b.rect(3, 0, 4, 1, black(5))
  })
}

function planks(c: Canvas, x: number, y: number, w: number, h: number): void {
  c.stamp(x, y, w, h, (b) => {
    b.rect(0, 0, w, h, wood(3.5))
    // A plank is four rows, light above and dark below, so whole planks need a height that is a
    // multiple of four: 12 gives three.
    for (let j = 0; j < h; j += 4) {
      b.rect(0, j, w, 1, wood(5))
      b.rect(0, j + 3, w, 1, wood(2))
    }
    for (const at of [3, w - 5]) {
      b.rect(at, 0, 2, h, steel(3))
      b.rect(at, 0, 1, h, steel(4.5))
    }
  })
}

function fromTheSide(c: Canvas, turn: number, leftwards: boolean): void {
  // Mirrors a part's place but not its picture, so `w` must be its real width: the grip at 8, 4
  // wide, goes to 64 - 8 - 4 = 52.
  const at = (x: number, w: number) => (leftwards ? SIZE - x - w : x)
  // Lifts the plant and the small box by one pixel in the middle frame. At rest the small box
  // overlaps the large one by a row, so no gap opens.
  const rock = turn === 1 ? -1 : 0
  plant(c, at(43, 14), 20 + rock, (leftwards ? 1 : -1) * (turn - 1))
  rug(c, at(36, 7), 16, 30)
  parcel(c, at(21, 16), 27, 16, 17, 'red')
  parcel(c, at(23, 11), 19 + rock, 11, 9, 'teal')
  for (let i = 0; i < 6; i++) c.rect(at(9 + i * 2, 2), 47 - (i >> 1), 2, 2, steel(i % 2 ? 3.5 : 4))
  c.stamp(at(8, 4), 46, 4, 3, (b) => b.lit(0, 0, 4, 3, red, 3.5))
  planks(c, at(20, 39), 40, 39, 12)
  wheel(c, at(24, 11), 50, turn)
  wheel(c, at(45, 11), 50, turn)
}

/** The cart from the front or behind, with its lowest row at `foot`. */
function endOn(c: Canvas, turn: number, foot: number, towardsUs: boolean): void {
  const rock = turn === 1 ? -1 : 0
  for (const x of [17, 46]) {
    c.stamp(x, foot - 12, 5, 12, (b) => {
      b.round(0, 0, 5, 12, 1, black(3))
      b.rect(0, 1, 1, 10, black(5))
      // Turn 0 darkens rows 1, 4, 7 and 10, turn 1 starts at 2 and turn 2 at 3. A further step
      // would start at 4, so the loop closes without a jump.
      for (let y = turn + 1; y < 11; y += 3) b.rect(1, y, 4, 1, black(1.5))
    })
  }
  if (towardsUs) {
    c.rect(23, foot - 39, 2, 16, steel(3.5))
    c.rect(43, foot - 39, 2, 16, steel(2.5))
    c.stamp(21, foot - 41, 26, 3, (b) => b.lit(0, 0, 24, 3, red, 3.5))
  }
  // Both lengths end at `foot` - 17, behind the planks. The shorter one starts below the bar of
  // the handle, which the small box would cover if it were drawn in this view.
  rug(c, 41, foot - (towardsUs ? 37 : 41), towardsUs ? 20 : 24)
  plant(c, 18, foot - 37 + rock, turn - 1)
  parcel(c, 28, foot - 33, 15, 15, 'red')
  if (!towardsUs) parcel(c, 30, foot - 41 + rock, 11, 9, 'teal')
  planks(c, 19, foot - 20, 30, 16)
}

export function cartSheet(): Canvas {
  // The order fixes the columns: the view at index 2 in turn 1 is frame 2 × 3 + 1 = 7, at x 448.
  const views: ((c: Canvas, turn: number) => void)[] = [
    (c, turn) => fromTheSide(c, turn, false),
    (c, turn) => endOn(c, turn, 48, false),
    (c, turn) => fromTheSide(c, turn, true),
    (c, turn) => endOn(c, turn, 63, true),
  ]
  const sheet = new Canvas(views.length * TURNS * SIZE, SIZE)
  views.forEach((view, i) => {
    for (let turn = 0; turn < TURNS; turn++) {
      // A canvas for each frame keeps the outline round one cart and out of the neighbouring
      // frames.
      const frame = new Canvas(SIZE, SIZE)
      view(frame, turn)
      frame.outline()
      sheet.draw(frame, (i * TURNS + turn) * SIZE, 0)
    }
  })
  return sheet
}
