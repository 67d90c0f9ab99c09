/**
 * The errors for requests with an unknown outcome. This file imports nothing, so every other file can import it without
 * an import cycle.
 */

/**
 * What a screen does after its request. If the outcome is unknown, `failed` runs at once. When the outcome becomes
 * known, its steps follow: `done` and `next`, or `failed` again.
 */
export interface OutcomeSteps<Receipt> {
  done(receipt: Receipt): unknown // after every success, even a late one: clears the sent text, reloads lists
  next?(receipt: Receipt): unknown // then opens the next page; skipped if the player has used the screen meanwhile
  failed(error: unknown): unknown
}

export interface LateOutcome<Receipt> {
  receipt: Receipt | null // null: the request had no effect
  news: string // shown if the player has used the screen meanwhile; empty if the success is visible anyway
}

/** It is unknown whether the request took effect: no answer came, or one that doesn't tell. */
export class Unanswered<Receipt = unknown> extends Error {
  override name = 'Unanswered'
  constructor(
    cause: unknown,
    readonly what: string, // the request's name for the player: "Send message “Hello?”"
    readonly countsOnce: boolean, // sending the request again has no further effect
    readonly lateOutcome: Promise<LateOutcome<Receipt>> | null, // null: the client can't find out
  ) {
    super('No answer came', { cause })
  }
}

/** The request was refused. Perhaps the browser had sent it twice, and the first copy had already taken effect. */
export class MaybeAlreadyDone<Receipt = unknown> extends Error {
  override name = 'MaybeAlreadyDone'
  constructor(
    cause: Error,
    readonly lateOutcome: Promise<LateOutcome<Receipt>>, // settles only if the request did take effect
  ) {
    super(cause.message, { cause })
  }
}

/** The request had no effect, as far as the client can tell. */
export class NeverArrived extends Error {
  override name = 'NeverArrived'
}
