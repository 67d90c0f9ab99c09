/** The strokes that the city map is painted with. `colour` is a CSS variable's name without `--px-map-city-`. */
import type { MapPoint } from '@/game/core/world/city-map-layout'

export interface Brush {
  rect(x: number, y: number, width: number, height: number, colour: string): void
  polygon(points: MapPoint[], colour: string): void
  polyline(points: MapPoint[], width: number, colour: string, dash?: number[]): void
  paving(x: number, y: number, width: number, height: number): void
}

export function canvasBrush(
  context: CanvasRenderingContext2D,
  pavingImage: CanvasImageSource,
  colourOfToken: (token: string) => string,
): Brush {
  const colours = new Map<string, string>()
  const paving = context.createPattern(pavingImage, 'repeat')
  context.imageSmoothingEnabled = false
  context.lineJoin = 'round'

  function dip(name: string): void {
    const colour = colours.get(name) ?? colourOfToken(`--px-map-city-${name}`)
    colours.set(name, colour)
    context.fillStyle = context.strokeStyle = colour
  }

  function trace(points: MapPoint[]): void {
    context.beginPath()
    for (const [x, y] of points) context.lineTo(x, y)
  }

  return {
    rect(x, y, width, height, colour) {
      dip(colour)
      context.fillRect(Math.round(x), Math.round(y), Math.round(width), Math.round(height))
    },
    polygon(points, colour) {
      dip(colour)
      trace(points.map(([x, y]) => [Math.round(x), Math.round(y)]))
      context.fill()
    },
    polyline(points, width, colour, dash = []) {
      const half = (width % 2) / 2 // shifts lines of odd width, whose edges would otherwise be blurred
      dip(colour)
      trace(points.map(([x, y]) => [x + half, y + half]))
      context.lineWidth = width
      context.setLineDash(dash)
      context.stroke()
    },
    paving(x, y, width, height) {
      if (paving) context.fillStyle = paving
      context.fillRect(x, y, width, height)
    },
  }
}
