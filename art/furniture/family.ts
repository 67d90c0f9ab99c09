/*
 * Lists a PNG for each rug and piece of furniture, and the catalogue as JSON beside them. The
 * drawings are kept as functions, so no piece is painted while the module loads.
 */
import { furnitureTemplates } from '@/game/scene/furniture/catalogue'
import { drawing, type Family } from '../family'
import { Canvas } from '../tools/canvas'
import { PIECES, type Piece } from './pieces'
import { RUGS } from './rugs'

function paint({ w, h, draw }: Piece): Canvas {
  const c = new Canvas(w, h)
  draw(c)
  c.outlineOnce()
  return c
}

/**
 * A piece with the same name as a rug would replace it, because the later spread wins.
 */
const DRAWINGS: Record<string, () => Canvas> = {
  ...RUGS,
  ...Object.fromEntries(Object.entries(PIECES).map(([name, piece]) => [name, () => paint(piece)])),
}

const CATALOGUE = 'public/assets/furniture/catalog.json' // the client's `furnitureTemplates`, which the backend reads

/** What residents buy for their homes. */
export const furniture: Family = {
  name: 'furniture',
  pictures: () => [
    ...Object.entries(DRAWINGS).map(([name, draw]) => drawing(`public/assets/furniture/${name}.png`, draw)),
    { files: [CATALOGUE], draw: () => ({ [CATALOGUE]: new TextEncoder().encode(JSON.stringify(furnitureTemplates)) }) },
  ],
}
