/** Things that float above whoever picks them up or gives them away, each at its place on the sheet. */
import { sketch } from '../icons/sketch'
import { Canvas } from '../tools/canvas'

/**
 * Side of a cell in pixels, and also the size passed to `sketch`, so a picture and its cell keep
 * the same size.
 */
const CELL = 32
const COLUMNS = 10

/**
 * `frame` counts the cells row by row from zero, ten to a row: 84 is column 4 of row 8. Numbers
 * that are not listed stay empty cells. art/sheets.test.ts repeats these six numbers, so an entry
 * that moves must be changed there too, or the test finds an empty cell.
 */
const CARRIED: Record<string, { frame: number; drawing: string }> = {
  cabbage: {
    frame: 2,
    drawing: `
      green-0.8 blob 16,29! 6,28 2.6,21 3,13! 8,14 13,20
      green-0.8 blob 16,29! 26,28 29.4,21 29,13! 24,14 19,20
      green+0.6 blob 16,3.6 23,5.4 26.6,11 26,19 21,26 16,28 11,26 6,19 5.4,11 9,5.4
      green=2 bow 1 16,28 10,22 9,14 12,7
      green=2 bow 1 17,27 22,21 23,14 20,9
      green=5 line 2 16,27 16,12
      green=5 line 1 15,21 11,17
      green=5 line 1 17,22 20,18
      green=5 line 1 15,15 12,12
      green=5 line 1 17,16 20,13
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
      turn 45
      cream box 14 20 4 8
      cream oval 11 26 5 5
      cream oval 16 26 5 5
      turn 0
      brick blob 16,4 23,4 28,9 28.4,16 24,22 17,23.4 11,21 9.4,14 11,8
      brick=5 bow 2 13,12 15,8 19,6.6
      red+0.8 oval 17 8 8 9
      cream=4 oval 19 10 4 5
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
  // The same picture is shown for a book and for chips.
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
  // The highest frame sets the height. Frames count from zero, hence the + 1: 139 needs (139 + 1)
  // / 10 = 14 rows, or 448 pixels. Without it, a highest frame of 140 would get 14 rows although
  // it belongs in the fifteenth.
  const sheet = new Canvas(COLUMNS * CELL, Math.ceil((Math.max(...frames) + 1) / COLUMNS) * CELL)
  // Two entries with the same frame would be drawn over each other. The gift box, 139, lands at x
  // 9 × 32 = 288 and y 13 × 32 = 416.
  for (const { frame, drawing } of Object.values(CARRIED))
    sheet.draw(sketch(drawing, CELL, CELL, 0.9), (frame % COLUMNS) * CELL, Math.floor(frame / COLUMNS) * CELL)
  return sheet
}
