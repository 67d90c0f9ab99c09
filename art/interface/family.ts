import { drawing, type Family } from '../family'
import { framePicture, frames, grain, tail } from './skin'
import { halo } from './halo'
import type { Canvas } from '../tools/canvas'

const SKIN: Record<string, () => Canvas> = {
  grain,
  halo,
  'tail-paper': () => tail('#f4ead5', ['#dccab9', '#c8ae94']),
  'tail-self': () => tail('#23677b', ['#154050', '#154050'], true),
  ...Object.fromEntries(Object.keys(frames).map((name) => [`frame-${name}`, () => framePicture(name)])),
}

/** Pictures for the client's stylesheets: leather grain, frames, tails of speech bubbles, and a soft glow. */
export const interfacePictures: Family = {
  name: 'interface',
  pictures: () => Object.entries(SKIN).map(([name, draw]) => drawing(`src/ui-kit/assets/skin/${name}.png`, draw)),
}
