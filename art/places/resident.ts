// Draws residents for the pictures of places, from the same layers as the game's characters.
import { FRAMES } from '../residents/animations'
import { layersOf, type Look } from '../residents/residents'
import { HEIGHT, WIDTH } from '../residents/shape'
import { Canvas } from '../tools/canvas'
import type { Colour } from '../tools/palette'
import type { Facing } from './place'

const sides: Record<Facing, string> = { right: 'side', up: 'back', left: 'side left', down: 'front' }

/** Draws one frame of an animation, or of standing, if the animation doesn't exist in this direction. */
export function resident(look: Look, does = 'idle', face: Facing = 'down', frame = 0): Canvas {
  const seen = (name: string) =>
    FRAMES.filter((f) => f.name === name && f.figure.view + (f.figure.mirrored ? ' left' : '') === sides[face])
  const frames = seen(does).length ? seen(does) : seen('idle')
  const c = new Canvas(WIDTH, HEIGHT)
  const lay = (figure: (typeof frames)[0]['figure'], layers: ReturnType<typeof layersOf>): void => {
    for (const { draw, colours } of layers) {
      const palette = colours.map(colour)
      draw(figure).forEach((tone, i) => {
        const [x, y] = [i % WIDTH, Math.floor(i / WIDTH)]
        if (tone) c.dot(x, y, over(palette[tone]!, c.get(x, y)))
      })
    }
  }
  lay(frames[frame % frames.length]!.figure, layersOf(look))
  if (does === 'read' && seen('book').length)
    lay(seen('book')[frame % frames.length]!.figure, layersOf(look).slice(0, 1))
  return c
}

const colour = (hex: string): Colour => Buffer.from(hex.slice(1).padEnd(8, 'f'), 'hex').readUInt32LE()

/** Blends a colour with the one below: the shadows of hair and clothes are partly transparent. */
function over(top: Colour, below: Colour): Colour {
  const share = (top >>> 24) / 255
  if (share === 1 || !below) return share === 1 ? top : 0
  const part = (shift: number): number =>
    Math.round(((top >> shift) & 255) * share + ((below >> shift) & 255) * (1 - share)) << shift
  return (0xff000000 | part(16) | part(8) | part(0)) >>> 0
}
