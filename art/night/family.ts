import { drawing, type Family } from '../family'
import { resident } from '../places/resident'
import { CAST } from '../residents/cast'
import type { Look } from '../residents/residents'
import { Canvas } from '../tools/canvas'
import { reduceColours } from '../tools/reduce'
import { banner } from './banner'
import { farCity } from './boot'
import { hero } from './hero'
import { appIcon, shareImage } from './share-image'

/** A passer-by. The pages show only the third row of frames, which walks to the right. */
function passerBy(): Canvas {
  const c = new Canvas(6 * 32, 3 * 64)
  const student = { ...CAST.Milo, accessory: ['Backpack', 4] } satisfies Look
  for (let step = 0; step < 6; step++) c.draw(resident(student, 'walk', 'right', step), step * 32, 2 * 64)
  return c
}

/** The street after dark, for the pages before the game. */
export const night: Family = {
  name: 'night',
  pictures: () => [
    drawing('public/assets/ui/login_hero.png', () => reduceColours(hero())),
    drawing('public/assets/ui/street_banner.png', () => reduceColours(banner())),
    drawing('public/assets/characters/char_01.png', passerBy),
    drawing('public/assets/ui/share.png', () => reduceColours(shareImage())),
    drawing('public/assets/ui/app_icon.png', appIcon),
    drawing('src/ui-kit/assets/boot_city.png', farCity),
  ],
}
