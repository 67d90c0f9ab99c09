export interface Point {
  x: number
  y: number
}

const COIN_WIDTH = 32
const ENOUGH = 0.55

/** Reads the colours and the font from the element's style, because a canvas can't paint with CSS variables. */
export function paintCoating(context: CanvasRenderingContext2D, watermark: string): void {
  const { width, height } = context.canvas
  const style = getComputedStyle(context.canvas)
  const token = (name: string, fallback: string) => style.getPropertyValue(name).trim() || fallback
  context.globalCompositeOperation = 'source-over'
  context.fillStyle = token('--px-panel-hi', style.color)
  context.fillRect(0, 0, width, height)

  // Diagonal stripes, like the shine of foil.
  context.fillStyle = token('--px-highlight-subtle', 'transparent')
  for (let y = 0; y < height; y += 4) for (let x = -y; x < width; x += 48) context.fillRect(x, y, 16, 4)

  context.fillStyle = token('--px-text-dim', style.color)
  context.font = `${token('--px-feed-text-label', style.fontSize)} ${token('--px-font-reader', 'sans-serif')}`
  context.textAlign = 'center'
  for (let y = 18; y < height; y += 34) for (let x = 24; x < width; x += 64) context.fillText(watermark, x, y)
}

export function scratch(context: CanvasRenderingContext2D, from: Point, to: Point): void {
  context.globalCompositeOperation = 'destination-out'
  context.lineWidth = COIN_WIDTH
  context.fillStyle = context.strokeStyle // opaque black: a translucent colour would not remove the coating completely
  context.beginPath()
  context.moveTo(from.x, from.y)
  context.lineTo(to.x, to.y)
  context.stroke()
  context.beginPath()
  context.arc(to.x, to.y, COIN_WIDTH / 2, 0, 2 * Math.PI)
  context.fill()
}

/** Whether enough of the coating is gone, judged by the alpha of every fourth pixel. */
export function isScratchedOpen(pixels: Uint8ClampedArray): boolean {
  let seen = 0
  let clear = 0
  for (let alpha = 3; alpha < pixels.length; alpha += 16) {
    seen++
    if (pixels[alpha] === 0) clear++
  }
  return clear / seen > ENOUGH
}
