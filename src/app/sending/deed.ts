/**
 * A deed is a request that changes something; `app/api/` declares each once. It is sent in the session of the user who
 * pressed. If no answer comes, the client reads from the backend whether it took effect. Until that is known, another
 * press with the same arguments checks first, or reuses the request's id if the backend applies an id only once.
 */
import { capitalized } from '@/app/format/capitalized'
import { wireOf } from '@/app/http/api-client'
import { backendTime } from '@/app/http/backend-clock'
import { apiErrorText } from '@/app/http/error-text'
import { newId } from '@/app/http/new-id'
import { apiErrorOf } from '@/app/http/request'
import { abortableSleep } from '@/app/http/retry'
import { forOperator, hasText, translate } from '@/app/messages/catalogue'
import { isSameSession, markSession, type SessionMark, storedUserId } from '@/app/session/session'
import { isHanging, meaningOf } from './failure'
import { inSight } from './news'
import { forgetOpen, noteOpen, type OpenPress } from './open-presses'
import { BEHIND_MS, BUSY_MS, findOut, glance, keepLooking, STRAGGLING_MS } from './outcome'
import { type LateEnd, NeverArrived, PerhapsEcho, Unanswered } from './unanswered'

/** What `send` gets: the only client for requests that change something, and the request's id. */
type Hands = ReturnType<typeof wireOf> & { id: string; isRepeat: boolean }

interface Marks<Args extends unknown[], Receipt> {
  countsOnce?: boolean // the backend applies it once, however often it is sent with the same id
  secretFrom?: number // index of the first argument that must never be stored
  before?(...args: Args): string | number | undefined // for `look`: the newest earlier record's id, or how many exist
  look?(press: OpenPress<Args>, ...args: Args): Promise<Receipt | null> // finds the request's effect; null: none yet
  naming?(...args: Args): string // the request's object, for a late message to the player: "#7", "“Hello?”"
  ended?(receipt: Receipt): unknown // runs once the request has taken effect, whichever screen is open
  truth?(receipt: Receipt): string // text for a late success, where "it went through" would claim too much
}

const TELLING_MS = 1000 // a page that ends sooner may not have shown the failure: the next page does

interface Deed {
  (...args: never): Promise<unknown>
  lose(press: OpenPress<never>): Unanswered
  inItsLanguage(say: () => string): string
}

export const deeds = new Map<string, Deed>()

const canBeCalledOff = (arg: unknown): boolean =>
  arg instanceof AbortSignal || Object(arg).signal instanceof AbortSignal

/**
 * Declares a deed, and returns the function that sends it. `called` is the key of its name for the player; the console
 * passes the name itself. It is empty for requests that the client sends on its own: after a reload, the player isn't
 * told of these.
 */
export function deed<Args extends unknown[], Receipt>(
  name: string,
  called: string,
  send: (hands: Hands, ...args: Args) => Promise<Receipt>,
  { countsOnce = false, secretFrom, before, look, naming, ended, truth }: Marks<Args, Receipt> = {},
) {
  const underWay = new Map<string, Promise<Receipt>>()
  const unsure = new Map<string, OpenPress<Args>>() // not known yet whether they took effect
  let latest: OpenPress<Args> | undefined

  const inItsLanguage = (say: () => string): string => (hasText(called) ? say() : forOperator(say))
  const keyOf = (args: Args, { number, userId } = markSession()) => `${number}:${userId}:${JSON.stringify(args)}`

  /** Sends the request. Pressing again while it is under way sends nothing, and gets the same answer. */
  function press(...args: Args): Promise<Receipt> {
    if (args.some(canBeCalledOff)) return carryOut(markSession(), args) // not shared: an abort is for one caller only
    const key = keyOf(args)
    const sending = underWay.get(key) ?? carryOut(markSession(), args).finally(() => underWay.delete(key))
    underWay.set(key, sending)
    return sending
  }

  async function carryOut(by: SessionMark, args: Args): Promise<Receipt> {
    const known = unsure.get(keyOf(args))
    const earlier = look || known?.place === location.href ? known : undefined
    const own = { ...(earlier ?? opened(args)) }
    latest = own
    unsure.set(keyOf(args), own) // this also ends the search for the earlier request's effect
    try {
      const seen = earlier && look && !countsOnce ? await findOut(() => look(own, ...args), own.arrivesBy) : null
      const receipt = seen ?? (await leave(own, args, by, Boolean(earlier)))
      close(own, receipt)
      return receipt
    } catch (error) {
      const meaning = meaningOf(error, Boolean(earlier))
      const mayBeSeen = isSameSession(by) && (meaning === 'nothing' || (meaning === 'echo' && !countsOnce))
      const seen = look && mayBeSeen ? await glance(() => look(own, ...args)) : null
      if (!isSameSession(by)) throw error // signed out meanwhile: ask, show and store nothing more
      if (seen === null && meaning === 'nothing') throw lose(own, error)
      close(own, seen)
      if (seen !== null) return seen
      // The page reloads into a newer client, which tells the player that the request had no effect.
      if (apiErrorOf(error)?.appVersionStale) note({ ...own, leftAt: 0, arrivesBy: 0 })
      if (!look || meaning !== 'echo' || countsOnce || !(error instanceof Error)) throw error
      const isWanted = () => latest === own && isSameSession(by)
      throw new PerhapsEcho(
        error,
        lookOnceMore(() => look(own, ...args), isWanted).then((late) => tellEnd(own, late)),
      )
    }
  }

  function opened(args: Args): OpenPress<Args> {
    const what = `${capitalized(hasText(called) ? translate(called) : called)} ${naming?.(...args) ?? ''}`.trim()
    const times = { since: backendTime(), leftAt: 0, arrivesBy: 0 }
    const by = storedUserId()
    return { name, by, what, args, id: newId(), place: location.href, before: before?.(...args), ...times }
  }

  async function leave(own: OpenPress<Args>, args: Args, by: SessionMark, isRepeat: boolean): Promise<Receipt> {
    own.leftAt = Date.now()
    own.arrivesBy = own.leftAt + BUSY_MS
    if (isSameSession(by)) note(own)
    try {
      return await send({ ...wireOf(by, called !== ''), id: own.id, isRepeat }, ...args)
    } catch (error) {
      if (!isHanging(error)) own.arrivesBy = Date.now() + STRAGGLING_MS
      throw error
    }
  }

  /** Looks after a short wait: what the backend lets us read may lag behind the data that made it refuse. */
  async function lookOnceMore(look: () => Promise<Receipt | null>, isWanted: () => boolean): Promise<Receipt> {
    await abortableSleep(BEHIND_MS)
    const seen = isWanted() ? await glance(look) : null
    return seen !== null && isWanted() ? seen : new Promise(() => {})
  }

  const note = (own: OpenPress<Args>): unknown => called && noteOpen({ ...own, args: own.args.slice(0, secretFrom) })

  function close(own: OpenPress<Args>, receipt: Receipt | null): void {
    unsure.delete(keyOf(own.args))
    forgetOpen(own)
    if (receipt !== null) ended?.(receipt)
  }

  /** For a request with an unknown outcome: starts looking for its effect, if the deed can, and returns the error. */
  function lose(own: OpenPress<Args>, cause?: unknown): Unanswered<Receipt> {
    const { args, what } = own
    const key = keyOf(args)
    const isWanted = () => keyOf(args) === key && unsure.get(key) === own
    const canLook = look && (() => look(own, ...args))
    if (canLook || countsOnce) unsure.set(key, own)
    else {
      unsure.delete(key)
      setTimeout(() => forgetOpen(own), TELLING_MS)
    }
    const end = canLook && keepLooking(canLook, own.leftAt, isWanted).then((receipt) => tellEnd(own, receipt))
    return new Unanswered(cause, what, countsOnce, end || null)
  }

  function tellEnd(own: OpenPress<Args>, receipt: Receipt | null): LateEnd<Receipt> {
    if (receipt !== null || !countsOnce) close(own, receipt)
    else forgetOpen(own) // `unsure` keeps its id for the next press, since this one may still take effect
    const text = () =>
      receipt === null ? apiErrorText(new NeverArrived()) : (truth?.(receipt) ?? translate('common.done_after_all'))
    const isShown = receipt !== null && inSight.has(name)
    const news = () => (isShown ? '' : translate('common.news', { action: own.what, text: text() }))
    return { receipt, news: inItsLanguage(news) }
  }

  deeds.set(name, Object.assign(press, { lose, inItsLanguage }))
  return press
}
