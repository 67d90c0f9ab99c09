import { drawing, type Family } from '../family'
import { badgeSheet } from './badge-sheet'
import { SETS } from './catalogue'
import { BADGES } from './drawings/badges'
import { sketch } from './sketch'

export const icons: Family = {
  name: 'icons',
  separateFolders: ['art/icons/drawings'],
  pictures: () => [
    ...SETS.flatMap(({ folder, grid, rim, drawings }) =>
      Object.entries(drawings).map(([name, text]) => ({
        ...drawing(`${folder}/${name}.png`, () => sketch(text, grid, grid, rim)),
        data: text,
      })),
    ),
    { ...drawing('public/assets/ui/badges.png', badgeSheet), data: BADGES },
  ],
}
