/**
 * Every request that changes something is declared once, in `app/api/`. It leaves because somebody has pressed, and in the
 * name of whoever pressed. Without an answer, the client looks what became of it; until that is known, another press of the
 * same looks first, or carries the same id, where the backend applies one id once. Whatever says something else is new.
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

/** The only hands that may change something. */
type Hands = ReturnType<typeof wireOf> & { id: string; isRepeat: boolean }

interface Marks<Args extends unknown[], Receipt> {
  countsOnce?: boolean // however often it leaves with the same id
  secretFrom?: number // from this part on, what it says is never stored
  before?(...args: Args): string | number | undefined // the newest of its kind, or how many there are
  look?(press: OpenPress<Args>, ...args: Args): Promise<Receipt | null> // null: it has not taken effect since then
  naming?(...args: Args): string // whom or what it is for, should it be told late: "#7", "“Hello?”"
  ended?(receipt: Receipt): unknown // wherever its player is by then
  truth?(receipt: Receipt): string // what to tell late, where "it went through" would say too much
}

const TELLING_MS = 1000 // a page that ends here has told nobody: the next one does

interface Deed {
  (...args: never): Promise<unknown>
  lose(press: OpenPress<never>): Unanswered
  inItsLanguage(say: () => string): string
}

export const deeds = new Map<string, Deed>() // all there are, by name

const canBeCalledOff = (arg: unknown): boolean =>
  arg instanceof AbortSignal || Object(arg).signal instanceof AbortSignal

/**
 * `called` is the key of the text that names it to the player; the console's words are their own key. What the client sends
 * by itself has none, and a reload tells nobody of it.
 */
export function deed<Args extends unknown[], Receipt>(
  name: string,
  called: string,
  send: (hands: Hands, ...args: Args) => Promise<Receipt>,
  { countsOnce = false, secretFrom, before, look, naming, ended, truth }: Marks<Args, Receipt> = {},
) {
  const underWay = new Map<string, Promise<Receipt>>()
  const unsure = new Map<string, OpenPress<Args>>() // of which nobody can tell yet
  let latest: OpenPress<Args> | undefined

  const inItsLanguage = (say: () => string): string => (hasText(called) ? say() : forOperator(say))
  const keyOf = (args: Args, { number, userId } = markSession()) => `${number}:${userId}:${JSON.stringify(args)}`

  /** Whoever presses again while it is on its way gets the same answer. */
  function press(...args: Args): Promise<Receipt> {
    if (args.some(canBeCalledOff)) return carryOut(markSession(), args) // whose end is no answer for the next one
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
    unsure.set(keyOf(args), own) // nobody looks for the earlier one any more
    try {
      const seen = earlier && look && !countsOnce ? await findOut(() => look(own, ...args), own.arrivesBy) : null
      const receipt = seen ?? (await leave(own, args, by, Boolean(earlier)))
      close(own, receipt)
      return receipt
    } catch (error) {
      const meaning = meaningOf(error, Boolean(earlier))
      const mayBeSeen = isSameSession(by) && (meaning === 'nothing' || (meaning === 'echo' && !countsOnce))
      const seen = look && mayBeSeen ? await glance(() => look(own, ...args)) : null
      if (!isSameSession(by)) throw error // nothing more is asked, told or kept in another's name
      if (seen === null && meaning === 'nothing') throw lose(own, error)
      close(own, seen)
      if (seen !== null) return seen
      if (apiErrorOf(error)?.appVersionStale) note({ ...own, leftAt: 0, arrivesBy: 0 }) // a newer client tells it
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

  /** What the backend reads may be a little older than what it refuses by. */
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

  /** Nobody knows what became of it. The client looks for it, if it can. */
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
    else forgetOpen(own) // another press keeps its id, since the first may show late
    const text = () =>
      receipt === null ? apiErrorText(new NeverArrived()) : (truth?.(receipt) ?? translate('common.done_after_all'))
    const isShown = receipt !== null && inSight.has(name)
    const news = () => (isShown ? '' : translate('common.news', { action: own.what, text: text() }))
    return { receipt, news: inItsLanguage(news) }
  }

  deeds.set(name, Object.assign(press, { lose, inItsLanguage }))
  return press
}
