/**
 * A deed is a request that changes something. Each deed is declared once, in `app/api/`. It is sent only in the
 * session of the user who caused it.
 *
 * If no answer comes, a deed with a `look` function reads from the backend whether the request took effect. If the
 * player repeats the request before that is known, the client looks for the effect first, and sends the request only if
 * there is none. If the deed `countsOnce`, such a repetition is sent without looking first, with the same id.
 */
import { capitalized } from '@/app/format/capitalized'
import { clientFor } from '@/app/http/api-client'
import { backendTime } from '@/app/http/backend-clock'
import { apiErrorText } from '@/app/http/error-text'
import { newId } from '@/app/http/new-id'
import { apiErrorOf } from '@/app/http/request'
import { abortableSleep } from '@/app/http/retry'
import { forOperator, hasText, translate } from '@/app/messages/catalogue'
import { isSameSession, markSession, type SessionMark, storedUserId } from '@/app/session/session'
import { isHanging, outcomeOf } from './failure'
import { selfEvidentDeeds } from './news'
import { forgetOpenPress, type OpenPress, storeOpenPress } from './open-presses'
import {
  keepLooking,
  lookBeforeRepeat,
  lookBriefly,
  MAX_LATE_ARRIVAL_MS,
  MAX_PROCESSING_MS,
  MAX_READ_LAG_MS,
} from './outcome'
import { type LateOutcome, NeverArrived, MaybeAlreadyDone, Unanswered } from './unanswered'

/** The HTTP client for a deed's `request`. `isRepeat` is true if an earlier try with the same `id` got no answer. */
type DeedClient = ReturnType<typeof clientFor> & { id: string; isRepeat: boolean }

interface DeedOptions<Args extends unknown[], Receipt> {
  countsOnce?: boolean // if a request is sent again with the same id, the backend doesn't apply it again
  secrets?: readonly (keyof Args[0] & string)[] // fields of the first argument that must never be stored
  /** Returns the id of the newest record that the page has loaded. `look` searches only newer ones. */
  before?(...args: Args): string | number | undefined
  look?(press: OpenPress<Args>, ...args: Args): Promise<Receipt | null> // finds the request's effect; null: none yet
  /** Names what the request is about, such as "#7". Messages about a late or missing result contain this name. */
  objectName?(...args: Args): string
  onSuccess?(receipt: Receipt): unknown // runs after the request has taken effect, even if another screen is open
  lateSuccessText?(receipt: Receipt): string // what the player reads; default: "It went through after all."
}

/**
 * How long the player needs to notice the message that a request got no answer. If the page reloads earlier, the
 * message is shown again after the reload.
 */
const UNTIL_SHOWN_MS = 1000

interface Deed {
  (...args: never): Promise<unknown>
  trackUnknownOutcome(press: OpenPress<never>): Unanswered
  inReadersLanguage(say: () => string): string
}

export const deeds = new Map<string, Deed>()

const isAbortable = (arg: unknown): boolean => arg instanceof AbortSignal || Object(arg).signal instanceof AbortSignal

/** Makes `JSON.stringify` tell files apart: by default, it writes each of them as `{}`. */
const describeFile = (_key: string, value: unknown): unknown =>
  value instanceof File ? `${value.name} ${value.size} ${value.lastModified}` : value

/**
 * Declares a deed, and returns the function that sends it. `label` is the text key of the deed's name in messages to
 * the player. For deeds of the operators' console, `label` is the name itself. For requests that the client sends by
 * itself, `label` is empty: after a reload, the player isn't told how these ended.
 *
 * If you change the arguments of a deed, change its `name`, too. Otherwise the client would misread requests that an
 * older version has stored.
 */
export function deed<Args extends unknown[], Receipt>(
  name: string,
  label: string,
  request: (client: DeedClient, ...args: Args) => Promise<Receipt>,
  {
    countsOnce = false,
    secrets = [],
    before,
    look,
    objectName,
    onSuccess,
    lateSuccessText,
  }: DeedOptions<Args, Receipt> = {},
) {
  const secretNames = new Set<string>(secrets)
  const underWay = new Map<string, Promise<Receipt>>()
  const openPresses = new Map<string, OpenPress<Args>>() // not known yet whether they took effect
  let latestPress: OpenPress<Args> | undefined

  const inReadersLanguage = (say: () => string): string => (hasText(label) ? say() : forOperator(say))
  const keyOf = (args: Args, { number, userId } = markSession()) =>
    `${number}:${userId}:${JSON.stringify(args, describeFile)}`

  /** Sends the request. While it is under way, the same call again sends nothing, and gets the same answer. */
  function send(...args: Args): Promise<Receipt> {
    if (args.some(isAbortable)) return carryOut(markSession(), args) // not shared: one caller may abort it
    const key = keyOf(args)
    const sending = underWay.get(key) ?? carryOut(markSession(), args).finally(() => underWay.delete(key))
    underWay.set(key, sending)
    return sending
  }

  async function carryOut(sender: SessionMark, args: Args): Promise<Receipt> {
    const known = openPresses.get(keyOf(args))
    // `earlier` is the press that this one repeats. Without `look`, it must come from the same page.
    const earlier = look || known?.place === location.href ? known : undefined
    const press = { ...(earlier ?? newPress(args)) }
    const findEffect = look && (() => look(press, ...args))
    latestPress = press
    // Replaces the earlier press. If `keepLooking` is still running for that press, it notices this and stops.
    openPresses.set(keyOf(args), press)
    try {
      const found = earlier && findEffect && !countsOnce ? await lookBeforeRepeat(findEffect, press.arrivesBy) : null
      const receipt = found ?? (await sendRequest(press, args, sender, Boolean(earlier)))
      closePress(press, receipt)
      return receipt
    } catch (error) {
      const outcome = outcomeOf(error, Boolean(earlier))
      const mayHaveWorked = outcome === 'unknown' || (outcome === 'maybeAlreadyDone' && !countsOnce)
      const found = findEffect && mayHaveWorked && isSameSession(sender) ? await lookBriefly(findEffect) : null
      // After a sign-out, the client doesn't look for the request's effect any further, and stores nothing more.
      if (!isSameSession(sender)) throw error
      if (found === null && outcome === 'unknown') throw trackUnknownOutcome(press, error)
      closePress(press, found)
      if (found !== null) return found
      // If the backend has refused this client as outdated, the page reloads with a newer client. That client finds the
      // stored press, and tells the player that the request had no effect.
      if (apiErrorOf(error)?.appVersionStale) storePress({ ...press, leftAt: 0, arrivesBy: 0 })
      if (!findEffect || outcome !== 'maybeAlreadyDone' || countsOnce || !(error instanceof Error)) throw error
      const isWanted = () => latestPress === press && isSameSession(sender)
      throw new MaybeAlreadyDone(
        error,
        lookOnceMore(findEffect, isWanted).then((receipt) => settleLate(press, receipt)),
      )
    }
  }

  function newPress(args: Args): OpenPress<Args> {
    const what = `${capitalized(hasText(label) ? translate(label) : label)} ${objectName?.(...args) ?? ''}`.trim()
    const times = { since: backendTime(), leftAt: 0, arrivesBy: 0 }
    const by = storedUserId()
    return { name, by, what, args, id: newId(), place: location.href, before: before?.(...args), ...times }
  }

  async function sendRequest(
    press: OpenPress<Args>,
    args: Args,
    sender: SessionMark,
    isRepeat: boolean,
  ): Promise<Receipt> {
    press.leftAt = Date.now()
    press.arrivesBy = press.leftAt + MAX_PROCESSING_MS
    if (isSameSession(sender)) storePress(press)
    try {
      return await request({ ...clientFor(sender, label !== ''), id: press.id, isRepeat }, ...args)
    } catch (error) {
      if (!isHanging(error)) press.arrivesBy = Date.now() + MAX_LATE_ARRIVAL_MS
      throw error
    }
  }

  /** Looks again a little later, because the data that the backend returns may be slightly old. */
  async function lookOnceMore(findEffect: () => Promise<Receipt | null>, isWanted: () => boolean): Promise<Receipt> {
    await abortableSleep(MAX_READ_LAG_MS)
    const found = isWanted() ? await lookBriefly(findEffect) : null
    return found !== null && isWanted() ? found : new Promise(() => {})
  }

  /** Stores the press without its secrets, for the page after a reload. */
  function storePress(press: OpenPress<Args>): void {
    if (!label) return
    const withoutSecrets = (key: string, value: unknown) => (secretNames.has(key) ? undefined : value)
    storeOpenPress({ ...press, args: JSON.parse(JSON.stringify(press.args, withoutSecrets)) })
  }

  function closePress(press: OpenPress<Args>, receipt: Receipt | null): void {
    openPresses.delete(keyOf(press.args))
    forgetOpenPress(press)
    if (receipt !== null) onSuccess?.(receipt)
  }

  /** Returns the error for a request without an answer. If the deed has `look`, starts looking for the effect. */
  function trackUnknownOutcome(press: OpenPress<Args>, cause?: unknown): Unanswered<Receipt> {
    const { args, what, leftAt } = press
    const key = keyOf(args)
    const isWanted = () => keyOf(args) === key && openPresses.get(key) === press
    const findEffect = look && (() => look(press, ...args))
    if (findEffect || countsOnce) openPresses.set(key, press)
    else {
      openPresses.delete(key)
      setTimeout(() => forgetOpenPress(press), UNTIL_SHOWN_MS)
    }
    const late = findEffect && keepLooking(findEffect, leftAt, isWanted).then((receipt) => settleLate(press, receipt))
    return new Unanswered(cause, what, countsOnce, late || null)
  }

  /** Ends a press whose outcome became known late. Returns its receipt, and a message for the player. */
  function settleLate(press: OpenPress<Args>, receipt: Receipt | null): LateOutcome<Receipt> {
    if (receipt !== null || !countsOnce) closePress(press, receipt)
    // Deletes only the stored copy. The press stays in `openPresses`, because the request may still take effect: if the
    // player repeats the request, the repetition must have the same id.
    else forgetOpenPress(press)
    const text = () =>
      receipt === null
        ? apiErrorText(new NeverArrived())
        : (lateSuccessText?.(receipt) ?? translate('common.done_after_all'))
    const isShown = receipt !== null && selfEvidentDeeds.has(name)
    const news = () => (isShown ? '' : translate('common.news', { action: press.what, text: text() }))
    return { receipt, news: inReadersLanguage(news) }
  }

  deeds.set(name, Object.assign(send, { trackUnknownOutcome, inReadersLanguage }))
  return send
}
