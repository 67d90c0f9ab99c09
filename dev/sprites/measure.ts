/** Functions that the benchmark calls to measure what composing sheets costs. It opens the page with ?view=measure. */
import type { Appearance } from '@/game/core/world/records'
import { bundleLayerUrls, composeCharacterSheet } from '@/game/sprites/sheets/character-sheets'
import { forgetLayerUrls } from '@/game/sprites/sheets/layer-pictures'
import { releaseAllSheets } from '@/game/sprites/sheets/sheet-compositor'
import { bundleSheetLayout } from '@/game/sprites/sheets/sheet-layout'
import { CrowdScene } from './crowd'
import { randomLook } from './random-look'
import { openStage } from './stage'

/** Two ways to make the same sheets. Their files are downloaded first, so that the network doesn't count. */
export interface SheetRace {
  composed(): Promise<unknown>
  bare(): Promise<unknown>
  reset(): void // frees the sheets and decoded layers of the last round
}

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))
const download = async (url: string) => (await fetch(url)).blob()
const layersOf = (look: Appearance) => bundleLayerUrls(look, 'base')

/** Reads a pixel, because a canvas may put off drawing until it is read. */
const finish = (canvas: HTMLCanvasElement | null) => canvas?.getContext('2d')?.getImageData(0, 0, 1, 1)

/** Decodes the layers and draws them onto one canvas, and nothing else: no queue, no sharing, no limit. */
async function drawBare(files: Blob[]): Promise<HTMLCanvasElement> {
  const layers = await Promise.all(files.map((file) => createImageBitmap(file)))
  const { width, height } = bundleSheetLayout('base')
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const context = canvas.getContext('2d', { willReadFrequently: true })
  for (const layer of layers) context?.drawImage(layer, 0, 0)
  finish(canvas)
  for (const layer of layers) layer.close()
  return canvas
}

export async function prepareRace(residents: number): Promise<SheetRace> {
  const looks = Array.from({ length: residents }, randomLook)
  const files = await Promise.all(looks.map((look) => Promise.all(layersOf(look).map(download))))
  const drawn: HTMLCanvasElement[] = []
  const race: SheetRace = {
    composed: () => Promise.all(looks.map(async (look) => void finish(await composeCharacterSheet(look, 'base')))),
    bare: async () => drawn.push(...(await Promise.all(files.map(drawBare)))),
    reset() {
      releaseAllSheets()
      forgetLayerUrls(looks.flatMap(layersOf))
      for (const canvas of drawn.splice(0)) canvas.width = 0
    },
  }
  await race.composed() // downloads the files for `composed`
  return race
}

/** A street with a few residents. `arrive` adds `residents` more at once, and resolves when they have been drawn. */
export async function openStreet(residents: number): Promise<{ arrive(): Promise<void> }> {
  const scene = new CrowdScene([])
  openStage(document.body.appendChild(document.createElement('div')), scene, 600)
  while (!scene.sys.isActive()) await wait(50)
  // Makes the engine compile its shaders before the measurement: one for each number of textures drawn at once.
  for (let i = 0; i < 16; i++) {
    await scene.welcome([randomLook()])
    await wait(100)
  }
  return {
    async arrive() {
      await scene.welcome(Array.from({ length: residents }, randomLook))
      await new Promise((resolve) => scene.events.once('render', resolve))
    },
  }
}
