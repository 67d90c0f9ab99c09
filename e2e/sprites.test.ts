/** Residents, pets and farm hands in the real engine, on the developers' page. */
import type * as Phaser from 'phaser'
import type { Page } from 'playwright-core'
import { afterAll, expect, test } from 'vitest'
import { serveDevPage } from '../dev/serve'
import type { StageScene } from '../dev/sprites/stage'
import { appearanceSheetKey, type ActorLook } from '../src/game/sprites/looks/actor-look'
import { findViolations } from './accessibility'
import { openClient } from './client'
import { frameCut, portraitCut, type Cut } from './sprites-expected'

/**
 * Exists in the browser only, so it may be used just inside functions that are passed to
 * `page.evaluate`.
 */
declare const stage: StageScene

const sprites = await serveDevPage('sprites/index.html')
afterAll(() => sprites.close())

async function openSprites(address: string, size: 'phone' | 'wide' = 'phone') {
  const client = await openClient('about:blank', size)
  await client.page.goto(address)
  return client
}

/**
 * A copy of what a sprite shows at one moment. It has to consist of plain data, because it travels
 * from the browser to the test.
 */
interface Actor {
  look: ActorLook
  place: string
  animation: string
  frames: { texture: string; x: number; y: number }[]
}

/**
 * Returns an empty list while the stage doesn't exist yet, so tests can poll it right after
 * opening the page. Sprites without a `look` are left out. The position is one string, which lets
 * two snapshots be compared with a single `!==`.
 */
const actorsOn = (page: Page): Promise<Actor[]> =>
  page.evaluate(() =>
    (window.stage?.children?.list ?? [])
      .filter((child): child is Phaser.GameObjects.Sprite => Boolean(child.getData('look')))
      .map(({ x, y, data, anims }) => ({
        look: data.get('look'),
        place: `${x} ${y}`,
        animation: anims.getName(),
        frames: (anims.currentAnim?.frames ?? []).map(({ frame }) => ({
          texture: frame.texture.key,
          x: frame.cutX,
          y: frame.cutY,
        })),
      })),
  )

/** A picture on the page, and the part of the picture files that it must match. `canvas` is a CSS selector. */
interface Comparison {
  name: string
  /**
   * Either a region of a texture in the engine, whose size comes from `expected`, or a whole
   * canvas element, which may be larger than the cut.
   */
  shown: { texture: string; x: number; y: number } | { canvas: string }
  expected: Cut
}

/** Returns the names of the comparisons whose pictures differ or are empty. */
const findMismatches = (page: Page, comparisons: Comparison[]): Promise<string[]> =>
  page.evaluate(async (all) => {
    // Many frames share the same files, so each file is fetched and decoded once.
    const files = [...new Set(all.flatMap(({ expected }) => expected.files))]
    const load = async (file: string) => [file, await createImageBitmap(await (await fetch(file)).blob())] as const
    const pictures = new Map(await Promise.all(files.map(load)))

    // Draws the layers shifted by the negative offset, so that the wanted corner lands at 0, 0 and
    // the canvas edges cut off the rest. The height is fixed because frames and portraits are all
    // 64 pixels high.
    function cutOut(layers: CanvasImageSource[], x: number, y: number, width: number): OffscreenCanvas {
      const canvas = new OffscreenCanvas(width, 64)
      const context = canvas.getContext('2d', { willReadFrequently: true })!
      for (const layer of layers) context.drawImage(layer, -x, -y)
      return canvas
    }
    function pixelsOf(picture: CanvasImageSource, width: number, height: number): Uint8ClampedArray {
      const context = new OffscreenCanvas(width, height).getContext('2d', { willReadFrequently: true })!
      // Without this, enlarging the cut would blend neighbouring pixels, and it would no longer
      // equal pixel art that was enlarged sharply.
      context.imageSmoothingEnabled = false
      context.drawImage(picture, 0, 0, width, height)
      return context.getImageData(0, 0, width, height).data
    }

    function sheetOf(texture: string): CanvasImageSource {
      const source = stage.textures.get(texture).getSourceImage()
      // Image and canvas elements can both be drawn. Other sources are reported by name instead of
      // failing later in `drawImage`.
      if (source instanceof HTMLElement) return source
      throw new Error(`${texture} is no picture`)
    }

    return all.flatMap(({ name, shown, expected: { files, x, y, width } }) => {
      const right = cutOut(
        files.map((file) => pictures.get(file)!),
        x,
        y,
        width,
      )
      const seen =
        'canvas' in shown
          ? document.querySelector<HTMLCanvasElement>(shown.canvas)!
          : cutOut([sheetOf(shown.texture)], shown.x, shown.y, width)
      // Both pictures are read at the size of the one that is shown, so a cut of 64 by 64 is
      // enlarged when the canvas on the page is bigger.
      const [one, other] = [pixelsOf(seen, seen.width, seen.height), pixelsOf(right, seen.width, seen.height)]
      // Two empty pictures would be equal, so at least one value must differ from zero. Each
      // colour value may be off by 2: 118 passes for 120, but 117 doesn't.
      return one.some(Boolean) && one.every((value, i) => Math.abs(value - other[i]!) <= 2) ? [] : [name]
    })
  }, comparisons)

/**
 * An animation is named after its sheet key, one separator and the suffix that frameCut
 * understands, hence the `+ 1`. Frames for which frameCut returns null yield no comparison.
 */
function everyFrameOf({ look, animation, frames }: Actor): Comparison[] {
  const sheet = appearanceSheetKey(look)
  return frames.flatMap((shown, i) => {
    const expected = frameCut(look, sheet, animation.slice(sheet.length + 1), i)
    return expected ? [{ name: `${animation} ${i}`, shown, expected }] : []
  })
}

test('residents, farm hands, cats and the dog all move, and the portraits match the residents', async () => {
  const { page, shot } = await openSprites(`${sprites.address}?view=crowd`, 'wide')
  // 119 sprites in all. The number has to change together with the crowd on the page.
  const everybody = 100 + 6 + 12 + 1
  await expect.poll(async () => (await actorsOn(page)).length, { timeout: 300_000 }).toBe(everybody)
  const actors = await actorsOn(page)
  // Holds the indices of actors that haven't moved yet. An index is removed for good once its
  // place differs from the first snapshot, so an actor that walks back to its start still counts
  // as moved. This relies on the sprites keeping their order in the list.
  const still = new Set(actors.keys())
  await expect
    .poll(async () => {
      for (const [i, { place }] of (await actorsOn(page)).entries()) if (place !== actors[i]?.place) still.delete(i)
      return still.size
    })
    .toBe(0)
  await shot('sprites-crowd')
  // Pausing has to wait until everyone has moved, since nobody walks in a paused game.
  await page.evaluate(() => stage.game.pause())

  // An actor without frames would add no comparisons and so pass unnoticed below.
  expect(actors.filter(({ frames }) => frames.length === 0)).toEqual([])
  expect(await findMismatches(page, actors.flatMap(everyFrameOf))).toEqual([])

  const residents = actors.filter(({ look }) => !('kind' in look) && look.wardrobe !== 'farm')
  const pictures = residents.flatMap(({ look }): Comparison[] => {
    const sheet = appearanceSheetKey(look)
    // The key without its prefix is both what the page writes into `data-look` and what
    // portraitCut expects.
    const key = sheet.slice('char_'.length)
    const canvas = (kind: string) => ({ canvas: `[data-look="${key}"] canvas.pixel-${kind}` })
    // The body must equal the first frame of standing still and facing down: column 18 of row 1 is
    // number 74, place 18 of the strip, so x = 576 and y = 0.
    return [
      { name: `portrait of ${key}`, shown: canvas('portrait'), expected: portraitCut(key) },
      { name: `body of ${key}`, shown: canvas('full-body'), expected: frameCut(look, sheet, 'idle_down', 0)! },
    ]
  })
  // Polled, because the page may still be drawing these canvases.
  await expect.poll(() => findMismatches(page, pictures)).toEqual([])
})

// The number says how many sprites the page shows for the actor, one for each animation. It has to
// be updated when an animation is added or removed.
test.each([
  ['city', 71],
  ['farm', 51],
  ['kira', 14],
  ['dog', 22],
])('every animation frame of the actor "%s" is cut out of the picture files correctly', async (actor, animations) => {
  const { page, shot } = await openSprites(`${sprites.address}?actor=${actor}`, 'wide')
  await expect.poll(async () => (await actorsOn(page)).length).toBe(animations)
  await shot(`sprites-${actor}`)
  await page.evaluate(() => stage.game.pause())
  expect(await findMismatches(page, (await actorsOn(page)).flatMap(everyFrameOf))).toEqual([])
})

test('a resident whose sprite layers fail to download at first still appears', async () => {
  // Starts with the dog, so that the route below is in place before the city actor is chosen.
  const { page, expected } = await openSprites(`${sprites.address}?actor=dog`, 'wide')
  await expect.poll(async () => (await actorsOn(page)).length).toBe(22)
  expected.push(/bundles\/gift\/.*ERR_FAILED/)
  // The first two matching requests fail and later ones go through, so all 71 animations can
  // appear only if the download is tried again.
  await page.route('**/bundles/gift/Bodies/*', (route) => route.abort(), { times: 2 })
  await page.getByRole('combobox', { name: 'actor' }).click()
  await page.getByRole('option', { name: 'city' }).click()
  await expect.poll(async () => (await actorsOn(page)).length).toBe(71)
})

test('the style catalog is accessible, and offers Retry for pictures that fail to load', async () => {
  const { page, shot, expected } = await openSprites(`${sprites.address}?view=catalogue`)
  expected.push(/Backpack_32x32_02.*404/, /素材不存在/)
  // Set before the accessories are opened, so the second colour can't load earlier. The other
  // colours still reach the server.
  await page.route('**/*Backpack_32x32_02.png', (route) => route.fulfill({ status: 404 }))
  await page.getByRole('button', { name: 'Accessories' }).click()
  await page.getByRole('button', { name: 'Backpack styling' }).click()
  await page.getByRole('img', { name: 'Backpack styling: Back' }).waitFor()
  await shot('sprites-catalogue')
  expect(await findViolations(page)).toEqual([])

  await page.getByRole('button', { name: 'Khaki' }).click()
  const retry = page.getByRole('button', { name: 'Retry' })
  // Two pictures of the chosen colour fail, and each offers its own button.
  await expect.poll(() => retry.count()).toBe(2)
  await shot('sprites-catalogue-failed')
  // The route must go first, or the retry would get another 404.
  await page.unrouteAll()
  await retry.first().click()
  await page.getByRole('img', { name: 'Backpack styling: Front' }).waitFor()
})
