import type { Family, Picture } from '../family'
import { encodePng } from '../tools/png'
import { SETS } from './catalogue'
import { draw } from './drawing'

/** Where a set goes: most are built into the code, the badges stand in the scene and are loaded there. */
const FOLDERS: Record<string, string> = {
  interface: 'src/ui-kit/assets/icons',
  dock: 'src/ui-kit/assets/dock',
  items: 'src/ui-kit/assets/items',
  badges: 'public/assets/ui/badges',
}

const pictures = (): Picture[] =>
  Object.entries(SETS).map(([set, { grid, rim, drawings }]) => {
    const file = (name: string) => `${FOLDERS[set]}/${name}.png`
    return {
      files: Object.keys(drawings).map(file),
      draw: () =>
        Object.fromEntries(
          Object.entries(drawings).map(([name, text]) => [
            file(name),
            encodePng(grid, grid, draw(text, grid, grid, rim)),
          ]),
        ),
    }
  })

export const icons: Family = { name: 'icons', code: ['art/icons'], pictures }
