/** Measures how long it takes to draw all pictures, and to redraw one. Draws into a temporary folder. */
import { mkdtempSync, readdirSync, rmSync, statSync } from 'node:fs'
import { availableParallelism, tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Figure } from '../scripts/bench'
import { drawPictures } from './draw'
import { FAMILIES, FIRST_FAMILIES } from './families'

export async function measure(): Promise<Figure[]> {
  const root = mkdtempSync(join(tmpdir(), 'pictures-'))
  const assets = join(root, 'public/assets')
  // Times one run in seconds. All runs share `root`, so each finds what the earlier ones left
  // there, and their order decides what is measured.
  const timed = async (name: string, limit?: number, families?: string[]): Promise<Figure> => {
    const started = performance.now()
    await drawPictures(families, undefined, { families: FAMILIES, root })
    return { name: `pictures: ${name}`, value: (performance.now() - started) / 1000, unit: 's', limit }
  }
  const again = (name: string, file: string) => {
    // Removing a finished picture makes the next run draw it again, while the rest is up to date.
    rmSync(join(root, file))
    return timed(name, 1)
  }
  try {
    const first = await timed('what the first screen needs', undefined, FIRST_FAMILIES)
    // Takes away what the first run put under `src`, so that the full run has to draw those
    // pictures too.
    rmSync(join(root, 'src'), { recursive: true })
    // The entries are awaited one after the other, as the later ones need a complete set. The
    // limit for a full run grows on small machines: 30 seconds with 8 threads or more, 60 with 4.
    const figures = [
      first,
      await timed('all of them', 30 * Math.max(1, 8 / availableParallelism())),
      await timed('nothing changed', 0.5),
      await again('one icon', 'src/ui-kit/assets/icons/heart.png'),
      await again(
        'one hair style',
        'public/assets/character_generator/bundles/base/Hairstyles/Hairstyle_01_32x32_01.png',
      ),
    ]
    const bytes = readdirSync(assets, { recursive: true, encoding: 'utf8' })
      .map((file) => statSync(join(assets, file)))
      .reduce((sum, entry) => sum + (entry.isFile() ? entry.size : 0), 0)
    return [...figures, { name: 'pictures: shipped', value: bytes / 1e6, unit: 'MB' }]
  } finally {
    // Runs after a failure as well, so no pictures stay behind in the temporary folder.
    rmSync(root, { recursive: true })
  }
}
