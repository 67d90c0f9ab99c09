import { drawing, type Family } from '../family'
import { SETS } from './catalogue'
import { sketch } from './sketch'

export const icons: Family = {
  name: 'icons',
  apart: ['art/icons/drawings'],
  pictures: () =>
    SETS.flatMap(({ folder, grid, rim, drawings }) =>
      Object.entries(drawings).map(([name, text]) => ({
        ...drawing(`${folder}/${name}.png`, () => sketch(text, grid, grid, rim)),
        data: text,
      })),
    ),
}
