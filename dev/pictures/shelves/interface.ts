/** Icons, with the size and background that they have in the interface, and pictures of the screens before the game. */
import { iconAssetSources } from '@/ui-kit/icons/icon-registry'
import { ENTRANCE } from '../../../art/sheets'
import { alone, only, still, stills, strip, type Item, type Shelf } from '../part'

/**
 * The eager glob gives an object of path to URL, so a PNG added to the folder gets a picture
 * without an entry here.
 */
const skin = import.meta.glob<string>('/src/ui-kit/assets/skin/*.png', {
  eager: true,
  query: '?url',
  import: 'default',
})
/**
 * Both matches are needed, hence the `g` flag: `/skin/halo.png` loses its folders, then `.png`,
 * and leaves `halo`.
 */
const nameOf = (path: string) => path.replace(/.*\/|\.png/g, '')

/**
 * The frame is cut at 32 px and then scaled, so a size of 24 gives a scale of 0.75.
 */
const iconsOf = (folder: string, size: number): Item[] =>
  Object.entries(iconAssetSources)
    .filter(([path]) => path.includes(`/${folder}/`))
    .map(([path, source]) =>
      alone(nameOf(path), { files: [source], width: 32, height: 32, scale: size / 32, frames: [{ x: 0, y: 0 }] }),
    )

export const icons = (): Shelf[] =>
  [32, 24, 16].flatMap((size): Shelf[] => [
    {
      title: `Icons and dock, ${size} px`,
      ground: 'leather',
      items: [...iconsOf('icons', size), ...iconsOf('dock', size)],
    },
    { title: `Items, ${size} px`, ground: 'paper', items: iconsOf('items', size) },
  ])

/**
 * `height` comes after the spread because it must replace the one from `strip`. The rate is about
 * 9.7, at which six frames make one cycle of 0.62.
 */
const passerBy = { ...strip('characters/char_01.png', 32, { row: 4, frames: 6, rate: 6 / 0.62 }), height: 64 }

export const entrance = (): Shelf[] => [
  {
    title: 'Leather and frames',
    ground: 'leather',
    items: Object.entries(skin).map(([path, source]) => ({
      ...still(source, path.includes('halo') ? [96, 96] : [64, 64]),
      label: nameOf(path),
    })),
  },
  {
    title: 'Before the game',
    ground: 'night',
    items: [alone('passer-by', passerBy), ...stills(only(ENTRANCE, /^ui/))],
  },
]
