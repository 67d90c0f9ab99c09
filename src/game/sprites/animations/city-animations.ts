/**
 * The animations of residents in the city, except for making music, bathing and swimming: the row on the source sheet,
 * how many frames there are, and how fast they go. The programs in `art/` read this file, too.
 */
export type Direction = 'right' | 'up' | 'left' | 'down'
export const sheetDirections: Direction[] = ['right', 'up', 'left', 'down'] // the order on every sheet

export interface AnimationSpec {
  row: number
  start?: number // column of the first frame
  frames: number
  rate: number // frames per second
  repeat?: 0 // 0: plays once; absent: repeats forever
}

/** The keys are directions, or another name if the animation exists from one side only. */
export type AnimationEntry = Record<string, AnimationSpec>
export interface AnimationGroup {
  animFrames: Record<string, AnimationSpec>
}

type Spec = Omit<AnimationSpec, 'start'>

const nth = (spec: Spec, i: number): AnimationSpec => ({ ...spec, start: i * spec.frames })
const sideways = (spec: Spec) => ({ right: nth(spec, 0), left: nth(spec, 1) })
export const allRound = (spec: Spec): Record<Direction, AnimationSpec> => ({
  right: nth(spec, 0),
  up: nth(spec, 1),
  left: nth(spec, 2),
  down: nth(spec, 3),
})

export const cityCharacterAnims = {
  idle: allRound({ row: 1, frames: 6, rate: 4 }),
  walk: allRound({ row: 2, frames: 6, rate: 8 }),
  sleep: { single: { row: 3, frames: 6, rate: 2 } },
  sit: sideways({ row: 4, frames: 6, rate: 4 }),
  sit2: sideways({ row: 5, frames: 6, rate: 4 }),
  phone: {
    animFrames: {
      phone_out: { row: 6, start: 0, frames: 3, rate: 6, repeat: 0 },
      phone_loop: { row: 6, start: 3, frames: 6, rate: 4 },
      phone_away: { row: 6, start: 9, frames: 3, rate: 6, repeat: 0 },
    },
  },
  read: {
    loop: { row: 7, start: 0, frames: 6, rate: 4 },
    books: { row: 7, start: 14, frames: 6, rate: 4 }, // the book alone, drawn over its reader
  },
  push_cart: allRound({ row: 8, frames: 6, rate: 8 }),
  pick_up: allRound({ row: 9, frames: 12, rate: 12, repeat: 0 }),
  play: allRound({ row: 9, frames: 12, rate: 8 }),
  gift: allRound({ row: 10, frames: 10, rate: 10, repeat: 0 }),
  lift: allRound({ row: 11, frames: 14, rate: 12, repeat: 0 }),
  lift_loop: allRound({ row: 11, frames: 14, rate: 12 }),
  throw: allRound({ row: 12, frames: 14, rate: 10, repeat: 0 }),
  renovation: allRound({ row: 13, frames: 6, rate: 5 }),
  punch: allRound({ row: 14, frames: 6, rate: 8 }),
  stab: allRound({ row: 15, frames: 6, rate: 8 }),
  hurt: allRound({ row: 19, frames: 3, rate: 8, repeat: 0 }),
} satisfies Record<string, AnimationEntry | AnimationGroup>

export type CityAnimation = keyof typeof cityCharacterAnims

export function isAnimGroup(entry: AnimationEntry | AnimationGroup): entry is AnimationGroup {
  return 'animFrames' in entry
}

export function cityAnimationSpecs(animation: CityAnimation): AnimationSpec[] {
  const entry: AnimationEntry | AnimationGroup = cityCharacterAnims[animation]
  return Object.values(isAnimGroup(entry) ? entry.animFrames : entry)
}
