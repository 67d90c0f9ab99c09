/** Things that float above whoever picks them up or gives them away, each at its place on the sheet. */
import { sketch } from '../icons/sketch'
import { Canvas } from '../tools/canvas'

export const CELL = 32
const COLUMNS = 10

export const CARRIED: Record<string, { frame: number; drawing: string }> = {
  cabbage: {
    frame: 2,
    drawing: `
      green-0.6 blob 5,14 3,19 6,26 12,29 20,29 26,26 29,19 27,13 20,17 12,17
      green+0.4 blob 4,10 9,5 16,3.6 23,5 28,10 28,18 24,25 16,28 8,25 4,18
      green+1 blob 9,9 16,5.4 23,9 25,15 22,22 16,25 10,22 7,15
      green=4.6 bow 1 16,25 16,18 16,9
      green=4.6 line 1 16,20 11,15
      green=4.6 line 1 16,20 21,15
      green=4.6 line 1 16,14 12,10
      green=4.6 line 1 16,14 20,10
      green=2 bow 1 5,13 8,20 12,26
      green=2 bow 1 27,13 24,20 20,26
    `,
  },
  apple: {
    frame: 16,
    drawing: `
      wood line 2 16,10 17.4,3.4
      leaf+0.8 blob 17,7! 20,2.6 26,3! 23,7.6
      red blob =16,9.4! 12.4,7.4 6.6,8.6 4,14 5.4,22 10,28 14,28.6 16,27.6!
      red=5 bow 2 8,17 8.4,13.6 11,11.6
      red=1 line 1 14,10 17,10
    `,
  },
  meat: {
    frame: 84,
    drawing: `
      cream line 4.4 3.4,18 9,18
      cream line 4.4 23,18 28.6,18
      cream oval 2 13 5 5
      cream oval 2 18 5 5
      cream oval 25 13 5 5
      cream oval 25 18 5 5
      brick blob 6,17 8,10 14,6.6 20,7.6 25.4,12 26,19 22,26 15,28 9,25
      brick=4.6 bow 2.4 10,15 12,11 16,10
      red=4 oval 13 13 9 9
      cream=4 oval 15 15 5 5
    `,
  },
  fish: {
    frame: 96,
    drawing: `
      blue blob 23,16! 29,8! 27.4,16 29,24!
      blue blob 9,11! 12,5 19,5.4! 21,12!
      blue+0.6 blob 2.4,16! 6,11 13,8 20,10.6 25,14.6! 25,17.4! 20,21.6 13,24 6,21
      tint white+0.4 blob 2,17! 8,19 16,19 26,16! 24,26 2,26!
      -1.4 bow 1 10,11 12,15 10,20
      orange blob 13,17.6! 17.6,17.6 18.4,22.4! 14,21
      black=0 box 6 13 2 3
      white=5 dots 6,13
      blue=5 bow 1 12,10 16,10 20,12
    `,
  },
  // A book and something to nibble: whoever carries either shows this.
  book_and_chips: {
    frame: 112,
    drawing: `
      teal box 3 5 17 23 1
      cream=4 box 5 25 15 3
      teal=1.4 box 3 23 17 1
      yellow box 7 9 9 6 1
      red blob 15,12! 18,13 21,12 24,13 28,12! 29.4,20 28,29! 15,29! 13.6,20
      white=4.4 oval 17 17 9 8
      yellow+0.6 oval 18 18.6 7 4.6
      yellow=2 dots 20,20 23,21
      red=5 line 1 16,15 16,20
      red=1.6 line 1 16,27 26,27
    `,
  },
  gift_box: {
    frame: 139,
    drawing: `
      yellow blob 16,10! 9,9 6,6 8,2.6 12.6,4 16,9!
      yellow blob 16,10! 23,9 26,6 24,2.6 19.4,4 16,9!
      yellow=1.4 oval 8.6 4.6 3 2.6
      yellow=1.4 oval 20.4 4.6 3 2.6
      red box 4 14 24 15 1
      red+0.5 box 2 9 28 7 1
      yellow box 13 9 6 20
      soft yellow box 13 10 6 18
      red=5 line 1 5,17 5,23
    `,
  },
}

export function carriedSheet(): Canvas {
  const frames = Object.values(CARRIED).map(({ frame }) => frame)
  const sheet = new Canvas(COLUMNS * CELL, Math.ceil((Math.max(...frames) + 1) / COLUMNS) * CELL)
  for (const { frame, drawing } of Object.values(CARRIED))
    sheet.draw(sketch(drawing, CELL, CELL, 0.9), (frame % COLUMNS) * CELL, Math.floor(frame / COLUMNS) * CELL)
  return sheet
}
