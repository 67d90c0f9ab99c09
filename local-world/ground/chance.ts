/** Random numbers whose state is stored, so that a repeated run gives the same results. */
export interface Dice {
  chance: number
}

/** Returns a random number from 0 up to, but not including, 1. */
export function roll(dice: Dice): number {
  dice.chance = (dice.chance + 0x6d2b79f5) | 0
  let mixed = Math.imul(dice.chance ^ (dice.chance >>> 15), 1 | dice.chance)
  mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)
  return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
}

export const between = (dice: Dice, least: number, most: number) => least + roll(dice) * (most - least)

export function pick<Choice>(dice: Dice, choices: readonly Choice[]): Choice {
  return choices[Math.floor(roll(dice) * choices.length)]!
}

/** `odds` are whole numbers: a thing with odds 2 is picked twice as often as one with odds 1. */
export const pickByOdds = <Thing>(dice: Dice, things: Thing[], odds: (thing: Thing) => number): Thing =>
  pick(
    dice,
    things.flatMap((thing) => Array.from({ length: odds(thing) }, () => thing)),
  )

/** A number from 0 to 999 that looks random, but is always the same for the same text. */
export const numberOf = (text: string) =>
  Math.floor(roll({ chance: [...text].reduce((sum, sign) => Math.imul(sum, 31) + sign.charCodeAt(0), 0) }) * 1000)
