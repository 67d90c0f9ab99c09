/** What a sender gets when nobody knows. Imports nothing, so that anything may put it into words. */

/** No answer came: the request may have taken effect or not. `later` tells, once that is known. */
export class Unanswered<Receipt = unknown> extends Error {
  override name = 'Unanswered'
  isFollowed = false // somebody waits for `later`, and will tell the player
  constructor(
    cause: unknown,
    readonly later: Promise<Receipt>,
  ) {
    super('No answer came', { cause })
  }
}

/** By now it is known that the request never took effect. */
export class NeverArrived extends Error {
  override name = 'NeverArrived'
}

/** Another request about the same thing is still unanswered; this one was not sent. */
export class EarlierFirst extends Error {
  override name = 'EarlierFirst'
}
