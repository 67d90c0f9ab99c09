/**
 * Sheets that are composed in the browser, layer upon layer. Whoever asks for the same sheet shares one composition,
 * which is dropped when none of them wants it any more. A finished sheet stays until it is released.
 */
import type { MountPriority } from '@/game/core/playback/actor-mounts'
import { endTurn, takeTurn, type Drawing } from './drawing-turns'
import { forgetLayers, withLayers } from './layer-pictures'

/** The engine takes a canvas as it is, and it survives the loss of the graphics card's memory. */
export type Sheet = HTMLCanvasElement

export interface SheetRequester {
  isActive?: () => boolean // whether the sheet is still wanted; always, if left out
  priority?: MountPriority
}

export interface SheetRequest {
  urls: string[] // the lowest layer first
  width: number
  height: number
  draw?(context: CanvasRenderingContext2D, layers: ImageBitmap[]): void // otherwise all at the top left
  largeLayers?: boolean // not kept for the next resident
}

interface Composition {
  requesters: SheetRequester[]
  sheet: Promise<Sheet | null>
}

const underWay = new Map<string, Composition>()
const finished = new Map<string, Sheet>()

const isActive = (requester: SheetRequester) => requester.isActive?.() ?? true

/** Null means that the requester no longer wants the sheet. */
export async function composeSheet(
  key: string,
  request: SheetRequest,
  requester: SheetRequester = {},
): Promise<Sheet | null> {
  do {
    const sheet = finished.get(key) ?? (await join(key, request, requester))
    if (sheet) return sheet
  } while (isActive(requester)) // it joined when the others had just given up, or the sheet was released meanwhile
  return null
}

function join(key: string, request: SheetRequest, requester: SheetRequester): Promise<Sheet | null> {
  const composition = underWay.get(key)
  if (composition) {
    composition.requesters.push(requester)
    return composition.sheet
  }
  const requesters = [requester]
  const sheet = compose(key, request, requesters)
  underWay.set(key, { requesters, sheet })
  return sheet
}

async function compose(key: string, request: SheetRequest, requesters: SheetRequester[]): Promise<Sheet | null> {
  const drawing: Drawing = {
    isWanted: () => requesters.some(isActive),
    urgency: () => (requesters.some((one) => one.priority === 'playback' && isActive(one)) ? 1 : 0),
  }
  const isReleased = () => underWay.get(key)?.requesters !== requesters
  try {
    while (await takeTurn(drawing)) {
      const sheet = await drawLayers(key, request, drawing).finally(endTurn)
      if (sheet === 'page hidden') continue
      if (!sheet || isReleased()) return null
      finished.set(key, sheet)
      return sheet
    }
    return null
  } finally {
    if (!isReleased()) underWay.delete(key)
  }
}

async function drawLayers(
  key: string,
  { urls, width, height, draw = stack, largeLayers = false }: SheetRequest,
  { isWanted }: Drawing,
): Promise<Sheet | null | 'page hidden'> {
  if (!isWanted()) return null
  const sheet = await withLayers(urls, (layers) => {
    if (!isWanted()) return null
    if (document.hidden) return 'page hidden'
    const canvas = document.createElement('canvas')
    canvas.width = width
    canvas.height = height
    const context = canvas.getContext('2d', { willReadFrequently: true }) // in plain memory
    if (!context) throw new Error(`compose sheet canvas unavailable: ${key}`)
    context.imageSmoothingEnabled = false
    draw(context, layers)
    return canvas
  })
  if (sheet === 'page hidden' || largeLayers) forgetLayers(urls)
  return sheet
}

function stack(context: CanvasRenderingContext2D, layers: ImageBitmap[]): void {
  for (const layer of layers) context.drawImage(layer, 0, 0)
}

/** Gives a sheet's memory back. The engine must have let go of it before. */
export function releaseSheet(key: string): void {
  underWay.delete(key)
  const sheet = finished.get(key)
  if (!sheet) return
  finished.delete(key)
  sheet.width = 0
  sheet.height = 0
}

/** For when the engine has gone, and with it everything that showed a sheet. */
export function releaseAllSheets(): void {
  for (const key of [...underWay.keys(), ...finished.keys()]) releaseSheet(key)
}
