/** What a sender gets when nobody knows. Imports nothing, so that anything may put it into words. */

/** Takes what came of a request. Where the answer got lost, the late end is a step, too, if the screen is untouched. */
export interface Steps<Receipt> {
  done(receipt: Receipt): unknown
  failed(error: unknown): unknown
}

/** No answer came: the request may have taken effect or not. */
export class Unanswered<Receipt = unknown> extends Error {
  override name = 'Unanswered'
  steps: Steps<Receipt> | null = null
  constructor(
    cause: unknown,
    readonly countsOnce: boolean, // however often it is pressed
  ) {
    super('No answer came', { cause })
  }
}

/** By now it is known that the request never took effect. */
export class NeverArrived extends Error {
  override name = 'NeverArrived'
}
