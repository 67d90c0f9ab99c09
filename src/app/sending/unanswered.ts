/** What a sender gets when nobody knows. Imports nothing, so that anything may put it into words. */

/** What a room does with the end of what was pressed there, however late that is known. */
export interface Steps<Receipt> {
  done(receipt: Receipt): unknown // what is true from now on: sent words leave their field, lists are read anew
  next?(receipt: Receipt): unknown // what the player sees next, while the screen still stands as the press has left it
  failed(error: unknown): unknown
}

export interface LateEnd<Receipt> {
  receipt: Receipt | null // null: it never arrived
  news: string // for whoever has gone on; empty where the screen shows it
}

/** Nobody knows whether it took effect: no answer came, or one that doesn't tell. */
export class Unanswered<Receipt = unknown> extends Error {
  override name = 'Unanswered'
  constructor(
    cause: unknown,
    readonly what: string, // "Send message “Hello?”"
    readonly countsOnce: boolean, // however often it is pressed
    readonly end: Promise<LateEnd<Receipt>> | null, // null: nobody can look
  ) {
    super('No answer came', { cause })
  }
}

/** Refused, but perhaps only because it had been done a moment before: the browser may have sent it twice. */
export class PerhapsEcho<Receipt = unknown> extends Error {
  override name = 'PerhapsEcho'
  constructor(
    cause: Error,
    readonly end: Promise<LateEnd<Receipt>>, // only if it was done
  ) {
    super(cause.message, { cause })
  }
}

/** By now it is known that the request never took effect. */
export class NeverArrived extends Error {
  override name = 'NeverArrived'
}
