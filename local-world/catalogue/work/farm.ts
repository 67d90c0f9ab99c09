import type { Farm } from '../../memory'

const hens = Array.from(
  { length: 6 },
  (_, slot) => ({ animal_id: `hen_${slot}`, slot, stage: slot < 4 ? 'adult' : 'young' }) as const,
)
const pigs = [0, 1, 3].map((slot) => ({ animal_id: `pig_${slot}`, slot, stage: slot < 3 ? 'adult' : 'young' }) as const)

export const FIRST_FARM: Farm = {
  strips: ['mature', 'dry', 'tilled', 'fallow', 'dead', 'wet', 'dry', 'mature'],
  next: 0,
  pens: [
    { livestock: 'chicken', animals: hens, fed: false, eggs: true },
    { livestock: 'pig', animals: pigs, fed: false, eggs: false },
  ],
}

export const STRIPS = 4 // in each field; a strip is two cells wide
export const PRODUCE_PRICE = 3 // the same for all crops and eggs
