/** What composing sheets costs. The benchmark opens ?view=measure and calls these. */
import type { Appearance } from '@/game/core/world/records'
import { bundleLayerUrls, composeCharacterSheet } from '@/game/sprites/character-sheets'
import { releaseAllSheets } from '@/game/sprites/sheet-compositor'
import { bundleSheetLayout } from '@/game/sprites/sheet-layout'
import { CrowdScene } from './crowd'
import { randomLook } from './random-look'
import { openStage } from './stage'

const RESIDENTS = 60
const ROUNDS = 8

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

/** A canvas draws when it is read, not when it is told to. */
const finish = (canvas: HTMLCanvasElement) => canvas.getContext('2d')!.getImageData(0, 0, 1, 1)

const compose = (looks: Appearance[]) =>
  Promise.all(looks.map(async (look) => finish((await composeCharacterSheet(look, 'base'))!)))

/** The same layers, each loaded once and drawn onto one canvas, and nothing else. */
async function drawBare(looks: Appearance[]): Promise<void> {
  const canvas = document.createElement('canvas')
  const { width, height } = bundleSheetLayout('base')
  canvas.width = width
  canvas.height = height
  const context = canvas.getContext('2d', { willReadFrequently: true })!
  const loads = new Map<string, Promise<ImageBitmap>>()
  const load = async (url: string) => createImageBitmap(await (await fetch(url)).blob())
  await Promise.all(
    looks.map(async (look) => {
      const urls = bundleLayerUrls(look, 'base')
      for (const url of urls) if (!loads.has(url)) loads.set(url, load(url))
      const layers = await Promise.all(urls.map((url) => loads.get(url)!))
      context.clearRect(0, 0, width, height)
      for (const layer of layers) context.drawImage(layer, 0, 0)
      finish(canvas)
    }),
  )
}

/** Milliseconds a sheet, composed and bare, in each round; the first round only warms up. */
export async function measureSheets(): Promise<{ composed: number; bare: number }[]> {
  const timed = async (run: (looks: Appearance[]) => Promise<unknown>, looks: Appearance[]) => {
    const start = performance.now()
    await run(looks)
    return (performance.now() - start) / looks.length
  }
  const rounds = []
  for (let round = 0; round <= ROUNDS; round++) {
    const looks = Array.from({ length: RESIDENTS }, randomLook)
    const bareFirst = round % 2 ? await timed(drawBare, looks) : 0
    const composed = await timed(compose, looks)
    rounds.push({ composed, bare: bareFirst || (await timed(drawBare, looks)) })
    releaseAllSheets()
  }
  return rounds.slice(1)
}

/** A street where somebody is about; `arrive` brings 60 others at once. */
export async function openStreet(): Promise<{ arrive(): Promise<void> }> {
  const scene = new CrowdScene([])
  openStage(document.body.appendChild(document.createElement('div')), scene, 600)
  // The engine compiles a shader for every number of textures that it draws at once: that isn't measured here.
  for (let i = 0; i < 16; i++) {
    await wait(100)
    await scene.welcome([randomLook()])
  }
  await wait(500)
  return { arrive: () => scene.welcome(Array.from({ length: RESIDENTS }, randomLook)) }
}
