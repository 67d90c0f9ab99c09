/**
 * Composes sheets in the browser, layer upon layer. All requesters of the same sheet share one composition, which is
 * cancelled when none of them wants it any more. A finished sheet stays in memory until it is released.
 */
import type { MountPriority } from '@/game/core/playback/actor-mounts'
import { takeTurn, type Drawing } from './drawing-turns'
import { drawInTime, putOnLater } from './late-hair-and-hats'
import { forgetLayerUrls, withLayers } from './layer-pictures'

/** The engine can use a canvas as a texture, and a canvas keeps its picture when the GPU context is lost. */
export type Sheet = HTMLCanvasElement
export type Drawn = Sheet | null | 'page hidden' // null: nobody wants it any more

export interface ComposeInterest {
  isActive?: () => boolean // whether the sheet is still wanted; always, if left out
  priority?: MountPriority
}

interface ComposeRequest {
  urls: string[] // in the order that `draw` expects; by default, the lowest layer first
  width: number
  height: number
  draw?(context: CanvasRenderingContext2D, layers: ImageBitmap[]): void // default: draws every layer at the top left
  largeLayers?: boolean // frees the layers after use: they are too large to keep
}

interface Composition {
  requesters: ComposeInterest[]
  sheet: Promise<Sheet | null>
}

const underWay = new Map<string, Composition>()
const finished = new Map<string, Sheet>()

const isActive = (requester: ComposeInterest) => requester.isActive?.() ?? true

/**
 * Returns the sheet, and composes it if necessary. The result can be null if the requester no longer wants the sheet. A
 * requester without `isActive` gets null if the sheet was released meanwhile.
 */
export async function composeSheet(
  key: string,
  request: ComposeRequest,
  requester: ComposeInterest = {},
): Promise<Sheet | null> {
  for (;;) {
    const known = finished.get(key)
    if (known) return known
    const composition = join(key, requester) ?? begin(key, request, requester)
    const sheet = await composition.sheet
    // The sheet is null if its composition was cancelled, for example because all earlier requesters had given up. If
    // this requester still wants the sheet, it is composed again.
    if (sheet || !requester.isActive?.()) return sheet
  }
}

function join(key: string, requester: ComposeInterest): Composition | undefined {
  const composition = underWay.get(key)
  composition?.requesters.push(requester)
  return composition
}

function begin(key: string, request: ComposeRequest, requester: ComposeInterest): Composition {
  const composition: Composition = { requesters: [requester], sheet: Promise.resolve(null) }
  underWay.set(key, composition)
  composition.sheet = compose(key, request, composition)
  return composition
}

async function compose(key: string, request: ComposeRequest, composition: Composition): Promise<Sheet | null> {
  const { requesters } = composition
  const isReleased = () => underWay.get(key) !== composition
  const drawing: Drawing = {
    isWanted: () => !isReleased() && requesters.some(isActive),
    urgency: () => (requesters.some((one) => one.priority === 'playback' && isActive(one)) ? 1 : 0),
  }
  try {
    for (let endTurn = await takeTurn(drawing); endTurn; endTurn = await takeTurn(drawing)) {
      const draw = (urls: string[]) => drawLayers(key, { ...request, urls }, drawing)
      const { sheet, isWhole } = await drawInTime(request.urls, draw).finally(endTurn)
      if (sheet === 'page hidden') continue
      if (!sheet || isReleased()) return null
      finished.set(key, sheet)
      if (!isWhole) void finishLater(key, request, sheet)
      return sheet
    }
    return null
  } finally {
    if (!isReleased()) underWay.delete(key)
  }
}

function finishLater(key: string, request: ComposeRequest, sheet: Sheet): Promise<void> {
  const isWanted = () => finished.get(key) === sheet
  return putOnLater(key, sheet, isWanted, () => drawLayers(key, request, { isWanted }))
}

async function drawLayers(
  key: string,
  { urls, width, height, draw = stack, largeLayers = false }: ComposeRequest,
  { isWanted }: Pick<Drawing, 'isWanted'>,
): Promise<Drawn> {
  if (!isWanted()) return null
  const sheet = await withLayers(urls, (layers) => {
    if (!isWanted()) return null
    if (document.hidden) return 'page hidden'
    const canvas = document.createElement('canvas')
    canvas.width = width
    canvas.height = height
    const context = canvas.getContext('2d', { willReadFrequently: true }) // keeps the canvas out of GPU memory
    if (!context) throw new Error(`compose sheet canvas unavailable: ${key}`)
    context.imageSmoothingEnabled = false
    draw(context, layers)
    return canvas
  }).finally(() => largeLayers && forgetLayerUrls(urls))
  if (sheet === 'page hidden') forgetLayerUrls(urls)
  return sheet
}

function stack(context: CanvasRenderingContext2D, layers: ImageBitmap[]): void {
  for (const layer of layers) context.drawImage(layer, 0, 0)
}

/** Frees a sheet's memory. Remove its texture from the engine first. */
export function releaseSheet(key: string): void {
  underWay.delete(key)
  const sheet = finished.get(key)
  if (!sheet) return
  finished.delete(key)
  sheet.width = 0
  sheet.height = 0
}

/** Call this after the engine was destroyed: nothing shows a sheet then. */
export function releaseAllSheets(): void {
  for (const key of [...underWay.keys(), ...finished.keys()]) releaseSheet(key)
}
