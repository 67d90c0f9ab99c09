/**
 * What grows on the farm's plots. The farm shows two moments of every plant, enlarged: half grown and ripe. Each is
 * drawn round x = 16 and stands on y = 32; sixteen columns are kept.
 */
import { sketch } from '../icons/sketch'
import { Canvas } from '../tools/canvas'

const WIDTH = 16
const HEIGHT = 32
const FRAMES = { growing: 3, ripe: 6 }

interface Crop {
  growing: string
  ripe: string
}

const leafy = (ramp: string, y: number, size: number) => `
  both ${ramp}-0.4 blob 16,${y}! ${16.4 - size},${y + 0.4} ${16 - size},${y - size * 0.8}! ${16 - size * 0.3},${y - size * 0.6}
`
/** Leaves to either side of a stem, smaller towards its top. */
const stem = (ramp: string, top: number, size = 5.4) => {
  const pairs = [30, 26.5, 23, 19.5].filter((y) => y > top + 2)
  const leaves = pairs.map((y, i) => leafy(ramp, y, size * (1 - i * 0.12)))
  return `${ramp}=2 line 1.8 16,32 16,${top + 2}\n${leaves.join('\n')}\n${ramp}+0.4 oval 14 ${top} 4 4`
}
const fruit = (ramp: string, ...at: [x: number, y: number][]) =>
  at.map(([x, y]) => `${ramp} box ${x} ${y} 4 4 1.4\n${ramp}=5 dots ${x + 1},${y + 1}`).join('\n')

/** Blades that fan out from the ground. */
const blades = (ramp: string, high: number, wide: number) => `
  ${ramp}-0.8 bow 1.8 15,32 ${15.4 - wide * 0.4},${32 - high * 0.5} ${16 - wide},${33 - high * 0.9}
  ${ramp}-0.8 bow 1.8 17,32 ${16.6 + wide * 0.4},${32 - high * 0.5} ${16 + wide},${33 - high * 0.9}
  ${ramp}+0.2 bow 1.8 16,32 ${16.4},${32 - high * 0.5} 16,${32 - high}
`
/** Grain in two rows, one corn above the other. */
const ear = (ramp: string, x: number, y: number) => `
  ${ramp} box ${x - 1.5} ${y - 6} 3 8 1
  ${ramp}=1.4 dots ${x},${y - 4} ${x - 1},${y - 2} ${x},${y} 
  ${ramp}=5 dots ${x - 1},${y - 5} ${x - 1},${y - 3} ${x - 1},${y - 1}
`

export const CROPS: Record<string, Crop> = {
  vegetable: {
    growing: `${blades('green', 7, 5)}`,
    ripe: `
      both green-0.8 blob 16,32! 10,32 9,27 9.6,23! 13,24
      green+0.6 oval 11 21 10 11
      green+1 oval 12 22 6 6
      green=5 line 1 16,30 16,25
      green=5 line 1 16,27 14,25
    `,
  },
  potato: {
    growing: stem('leaf', 25, 5),
    ripe: `
      ${stem('leaf', 20)}
      white=4 box 14 18 4 3
      yellow=4 dots 15,19 16,19
      woodPale box 9.4 28 6 4 1.6
      woodPale box 17 28.4 5 3.6 1.6
    `,
  },
  tomato: {
    growing: stem('green', 23, 5),
    ripe: `${stem('green', 15)}\n${fruit('red', [10, 19], [18, 20], [10, 26], [17, 27])}`,
  },
  chili: {
    growing: stem('leaf', 24, 4.6),
    ripe: `
      ${stem('leaf', 16)}
      ${[
        [11, 19],
        [19, 20],
        [12, 26],
        [18, 27],
      ]
        .map(([x, y]) => `red box ${x! - 1} ${y} 3 5 1\nhedge=4 dots ${x},${y}`)
        .join('\n')}
    `,
  },
  garlic: {
    growing: blades('green', 10, 3.4),
    ripe: `
      ${blades('green', 15, 5)}
      white blob =16,24! 13.4,26 11.6,29 13,32 16,32
      purple=4 line 1 14,28 14,30
      purple=4 line 1 18,28 18,30
    `,
  },
  onion: {
    growing: blades('leaf', 11, 3),
    ripe: `
      ${blades('leaf', 16, 4.4)}
      purple blob =16,24! 12.6,25.4 10.6,28.6 12.6,32 16,32
      purple=5 line 1 13,28 13,30
    `,
  },
  green_onion: {
    growing: blades('green', 12, 2.6),
    ripe: `
      green line 2.4 13,32 10.6,18
      green line 2.4 19,32 21.4,19
      green+0.4 line 2.6 16,32 16,14
      white=4 box 12 28 8 4
      white=2 dots 14,29 17,29 14,31 17,31
    `,
  },
  cotton: {
    growing: stem('leaf', 23, 4.8),
    ripe: `
      ${stem('leaf', 16)}
      ${[
        [13, 13],
        [9, 18],
        [18, 19],
        [11, 25],
        [17, 26],
      ]
        .map(([x, y]) => `white box ${x} ${y} 5 5 2`)
        .join('\n')}
    `,
  },
  indigo: {
    growing: stem('hedge', 23, 4.6),
    ripe: `
      ${stem('hedge', 20)}
      ${[
        [16, 11, 20],
        [11.4, 16, 23],
        [20.6, 17, 24],
      ]
        .map(
          ([x, top, low]) =>
            `blue blob ${x},${top}! ${x! - 2.4},${top! + 4} ${x! - 1.6},${low} ${x! + 1.6},${low} ${x! + 2.4},${top! + 4}`,
        )
        .join('\n')}
      purple=4 dots 16,14 15,17 11,19 20,20
    `,
  },
  rice: {
    growing: blades('green', 13, 4.4),
    ripe: `
      ${blades('green', 14, 5)}
      ${ear('yellow', 21, 22)}
      ${ear('yellow', 10.6, 24)}
      ${ear('yellow', 16, 18)}
    `,
  },
  wheat: {
    growing: blades('hedge', 14, 3.6),
    ripe: `
      yellow=2 line 1.8 12,32 11.4,22
      yellow=2 line 1.8 20,32 20.6,23
      yellow=3 line 1.8 16,32 16,18
      ${ear('yellow', 11.4, 21)}
      ${ear('yellow', 20.6, 22)}
      ${ear('yellow', 16, 17)}
      yellow=4 dots 16,9 14,10 18,10 11,13 20,14
    `,
  },
  soybean: {
    growing: stem('green', 24, 5),
    ripe: `
      ${stem('green', 16)}
      ${[
        [10, 19],
        [18, 20],
        [12, 26],
        [18, 27],
      ]
        .map(([x, y]) => `hedge+1 box ${x} ${y} 3.4 5 1.6\nhedge=5 dots ${x! + 1},${y! + 1} ${x! + 1},${y! + 3}`)
        .join('\n')}
    `,
  },
  sugarcane: {
    growing: `
      hedge box 14.6 17 3 15
      hedge=1 box 15 22 2 1
      hedge=1 box 15 27 2 1
      both green bow 1.8 16,18 13,13 9.6,15
      green+0.4 line 1.8 16,18 16,11
    `,
    ripe: `
      ${[
        [10.4, 17],
        [18.6, 16],
        [14.4, 13],
      ]
        .map(
          ([x, top]) => `
        hedge+0.6 box ${x} ${top} 3.4 ${32 - top!}
        ${[12, 17, 22, 27]
          .filter((y) => y > top! + 1)
          .map((y) => `hedge=1 box ${x} ${y + (x! > 15 ? 2 : 0)} 3 1`)
          .join('\n')}
      `,
        )
        .join('\n')}
      both green bow 1.8 16,15 12.6,9.6 9.4,12
      green+0.4 bow 1.8 16,15 16.6,11 15.6,7.4
    `,
  },
}

export function cropSheet({ growing, ripe }: Crop): Canvas {
  const sheet = new Canvas((FRAMES.ripe + 1) * WIDTH, HEIGHT)
  for (const [text, frame] of [
    [growing, FRAMES.growing],
    [ripe, FRAMES.ripe],
  ] as const) {
    const cell = new Canvas(WIDTH, HEIGHT)
    cell.draw(sketch(text, HEIGHT), (WIDTH - HEIGHT) / 2, 0)
    sheet.draw(cell, frame * WIDTH, 0)
  }
  return sheet
}
