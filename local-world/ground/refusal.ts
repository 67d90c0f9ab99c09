import { say, type Pair } from './words'

/** A missing or invalid field of a request. Players never read `msg`: the client shows a text of its own. */
interface UnfitField {
  loc: string[]
  msg: string
}

/** Thrown to answer a request with an error. Write its texts for players: the client shows them unchanged. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly detail: Pair | { code: string; message: string } | UnfitField[],
  ) {
    super(JSON.stringify(detail))
  }
}

export function refuse(status: number, en: string, zh: string): never {
  throw new Refusal(status, say(en, zh))
}
