import { say, type Pair } from './words'

/** An answer other than success. Its detail is shown to the player as it is, so it is written for players. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly detail: Pair | { code: string; message: string },
  ) {
    super('en' in detail ? detail.en : detail.message)
  }
}

export function refuse(status: number, en: string, zh: string): never {
  throw new Refusal(status, say(en, zh))
}
