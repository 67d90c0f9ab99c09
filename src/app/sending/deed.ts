/**
 * Every request that changes something is declared once, in `app/api/`. It leaves because somebody has pressed, and in the
 * name of whoever pressed. When its answer gets lost, only another press sends it again:
 *
 * - Where the backend applies one id once, that press carries the same id (`ids`).
 * - Where the truth can be read, the client looks: by itself, and before it sends a second time (`look`).
 * - Everything else is simply sent anew.
 */
import { capitalized } from '@/app/format/capitalized'
import { wireOf } from '@/app/http/api-client'
import { isClientError } from '@/app/http/error-text'
import { newId } from '@/app/http/new-id'
import { apiErrorOf } from '@/app/http/request'
import { backendTime } from '@/app/http/backend-clock'
import { forOperator, hasText, translate } from '@/app/messages/catalogue'
import { isSameSession, markSession, type SessionMark } from '@/app/session/session'
import { markReported } from '@/app/telemetry/crash-reports'
import type { Ids } from './kept-ids'
import { announce } from './news'
import { findOut, glance, keepLooking } from './outcome'
import { NeverArrived, Unanswered } from './unanswered'
import { watchScreen } from './untouched-screen'

/** The only hands that may change something. `id` is the same for every press, until an answer has ended it. */
type Hands = ReturnType<typeof wireOf> & { id: string }

interface Marks<Args extends unknown[], Receipt> {
  about?(...args: Args): string // the matter, where it is less than all that is said: another press on it is a second try
  ids?(): Ids<Args>
  isOver?(refusal: unknown): boolean // whether this answer ends the id
  look?(since: number, ...args: Args): Promise<Receipt | null> // null: it has not taken effect since then
  naming?(...args: Args): string // whom or what it is for, should it be told late: "#7", "“Hello?”"
  truth?(receipt: Receipt): string // what to tell late, where "it went through" would say too much
}

/** Sent, and nobody knows what became of it. */
interface Lost {
  since: number // when it first left, by the backend's clock
  at: number // when its answer was given up
  stopLooking(): void
}

/** All there are, by name. */
export const deeds = new Map<string, (...args: never) => Promise<unknown>>()

/** Refusals at the door: they say nothing of what became of an earlier press. */
const TURNED_AWAY = [401, 408, 426, 428, 429]

/** There is one already, or none any more, or the code is spent: perhaps the echo of a request that the browser sent twice. */
const ECHOES = [400, 404, 409, 410]

const isOneOf = (statuses: number[], error: unknown): boolean => statuses.includes(apiErrorOf(error)?.status ?? 0)

const isAnswer = (error: unknown): boolean => isClientError(error) && !isOneOf(TURNED_AWAY, error)

function mayBeDone(error: unknown): boolean {
  const failed = apiErrorOf(error)
  return Boolean(failed?.requestSent && !failed.wasOffline && !isClientError(error))
}

/** `called` is the key of the text that names it to the player; the console's words are their own key. */
export function deed<Args extends unknown[], Receipt>(
  name: string,
  called: string,
  send: (hands: Hands, ...args: Args) => Promise<Receipt>,
  marks: Marks<Args, Receipt> = {},
): (...args: Args) => Promise<Receipt> {
  const { about = (...args) => JSON.stringify(args), isOver = isAnswer, look, naming, truth } = marks
  const ids = marks.ids?.()
  const underWay = new Map<string, Promise<Receipt>>()
  const lost = new Map<string, Lost>()

  /** Whoever presses again while it is on its way gets the same answer. */
  function press(...args: Args): Promise<Receipt> {
    const by = markSession()
    const key = `${by.number}:${by.userId}:${about(...args)}`
    const sending = underWay.get(key) ?? setOut(by, key, args).finally(() => underWay.delete(key))
    underWay.set(key, sending)
    return sending
  }

  async function setOut(by: SessionMark, key: string, args: Args): Promise<Receipt> {
    const isUntouched = watchScreen()
    const earlier = lost.get(key)
    earlier?.stopLooking()
    const since = earlier?.since ?? ids?.read(about(...args), args)?.since ?? backendTime()
    const lookNow = look && (() => look(since, ...args))

    try {
      const seen = earlier && lookNow && !ids ? await findOut(lookNow, earlier.at) : null // the same id does no harm
      const receipt = seen ?? (await sendWithId(by, args))
      lost.delete(key)
      return receipt
    } catch (error) {
      if (!isSameSession(by)) throw error // nothing more is asked or told in another's name
      const isOpen = earlier ? !isAnswer(error) : mayBeDone(error)
      const seen = lookNow && (isOpen || isOneOf(ECHOES, error)) ? await glance(lookNow) : null
      if (seen === null && isOpen) throw remember(error)
      lost.delete(key)
      if (seen !== null) return seen
      throw error
    }

    function remember(cause: unknown): Unanswered<Receipt> {
      const unanswered = new Unanswered<Receipt>(cause, Boolean(ids))
      markReported(unanswered) // the request has told of itself
      const stopLooking = lookNow ? keepLooking(lookNow, by, (end) => tellLate(end, unanswered)) : () => {}
      if (lookNow || ids) lost.set(key, { since, at: Date.now(), stopLooking }) // else nothing joins the next press to it
      return unanswered
    }

    /** On the screen, if that still stands as the press has left it; else as news. */
    function tellLate(end: Receipt | null, { steps }: Unanswered<Receipt>): void {
      lost.delete(key)
      if (steps && isUntouched()) return void (end === null ? steps.failed(new NeverArrived()) : steps.done(end))
      function say(): string {
        const text = end === null ? translate('common.error_never_arrived') : truth?.(end)
        const action = [capitalized(translate(called)), naming?.(...args)].filter(Boolean).join(' ')
        return translate('common.news', { action, text: text ?? translate('common.done_after_all') })
      }
      announce({ text: hasText(called) ? say() : forOperator(say), isGood: end !== null })
    }
  }

  async function sendWithId(by: SessionMark, args: Args): Promise<Receipt> {
    const matter = about(...args)
    const kept = ids?.read(matter, args) ?? { id: newId(), args, since: backendTime() }
    ids?.write(matter, kept)
    try {
      const receipt = await send({ ...wireOf(by), id: kept.id }, ...kept.args)
      ids?.forget(matter, kept.id)
      return receipt
    } catch (error) {
      if (isOver(error)) ids?.forget(matter, kept.id)
      throw error
    }
  }

  deeds.set(name, press)
  return press
}
