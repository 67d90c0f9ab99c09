/*
 * Declares the pictures of the pets and ranch animals, each as a list of output files with a draw
 * function that makes their contents on demand. A cat gives a sheet and a portrait from one coat,
 * the dog and each ranch entry a single sheet. For a sheet, the rows of frames from an animal's
 * module go through one helper, which draws each frame, lays them on a grid and colours the
 * result.
 */
import type { Family, Picture } from '../family'
import type { Pixels } from '../residents/layer'
import { inColours, lay } from '../residents/sheets'
import { CAT_ROWS, coatColours, drawCat } from './cat'
import { drawCatPortrait } from './cat-portrait'
import { COATS, type Coat } from './coats'
import { DOG_COLOURS, DOG_ROWS, drawDog } from './dog'
import type { Shown } from './gaits'
import { RANCH, ranchRows } from './ranch'

const COLUMNS = 24
const PETS = 'public/assets/characters/pets'

/** A sheet of square frames, with one animation in each row. */
function sheet<View extends string>(
  size: number,
  rows: Shown<View>[][],
  draw: (...shown: Shown<View>) => Pixels,
  colours: string[],
): Uint8Array {
  // Frame 3 of row 2 lands at 192,128 when size is 64. The sheet is 24 frames wide whatever the
  // rows hold, so a short row ends in blank space and an empty one still takes up its height.
  const frames = rows.flatMap((row, j) => row.map((shown, i) => ({ x: i * size, y: j * size, pixels: draw(...shown) })))
  return inColours(lay(COLUMNS * size, rows.length * size, frames, size), [colours])[0]!
}

function cat(name: string, coat: Coat): Picture {
  const [walking, portrait] = [`${PETS}/cat_${name}.png`, `${PETS}/cat_${name}_portrait.png`]
  const colours = coatColours(coat)
  return {
    files: [walking, portrait],
    draw: () => ({
      [walking]: sheet(64, CAT_ROWS, (view, pose, mirrored) => drawCat(view, pose, coat, mirrored), colours),
      [portrait]: inColours({ width: 32, height: 32, pixels: drawCatPortrait(coat) }, [colours])[0]!,
    }),
  }
}

const dog = `${PETS}/dog_basenji_brown_64x64.png`

export const animals: Family = {
  name: 'animals',
  pictures: () => [
    ...Object.entries(COATS).map(([name, coat]) => cat(name, coat)),
    { files: [dog], draw: () => ({ [dog]: sheet(64, DOG_ROWS, drawDog, DOG_COLOURS) }) },
    ...Object.entries(RANCH).map(([name, kind]): Picture => {
      const file = `public/assets/farm/ranch/${name}.png`
      // Any key that does not end in 'young' is drawn as an adult.
      const ageGroup = name.endsWith('young') ? 'young' : 'adult'
      return {
        files: [file],
        draw: () => ({
          [file]: sheet(
            kind.size,
            ranchRows(kind),
            (view, pose, mirrored) => kind.draw(view, pose, ageGroup, mirrored),
            kind.colours,
          ),
        }),
      }
    }),
  ],
}
