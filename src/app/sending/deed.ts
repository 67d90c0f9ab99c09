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
import { type Ids, idsOfThisTab, type Kept } from './kept-ids'
import { announce } from './news'
import { findOut, glance, keepLooking } from './outcome'
import { NeverArrived, Unanswered } from './unanswered'

/** The only hands that may change something. `id` is the same for every press, until an end is known. */
type Hands = ReturnType<typeof wireOf> & { id: string; isRepeat: boolean }

interface Marks<Args extends unknown[], Receipt> {
  about?(...args: Args): string // the matter, where it is less than all that is said; it is stored, so without secrets
  ids?(name: string): Ids<Args>
  isOver?(refusal: unknown): boolean // whether this answer ends the id
  look?(since: number, ...args: Args): Promise<Receipt | null> // null: it has not taken effect since then
  naming?(...args: Args): string // whom or what it is for, should it be told late: "#7", "“Hello?”"
  truth?(receipt: Receipt): string // what to tell late, where "it went through" would say too much
}

export const deeds = new Map<string, (...args: never) => Promise<unknown>>() // all there are, by name

const SECOND_TRY_MS = 5 * 60_000 // so long the same again is a second try, where no id tells

/** Refusals at the door: they say nothing of what became of an earlier press. */
const TURNED_AWAY = [401, 408, 426, 428, 429]

/** There is one already, or none any more, or the code is spent: perhaps the browser has sent it twice. */
const ECHOES = [400, 404, 409, 410]

const isOneOf = (statuses: number[], error: unknown): boolean => statuses.includes(apiErrorOf(error)?.status ?? 0)

const isAnswer = (error: unknown): boolean => isClientError(error) && !isOneOf(TURNED_AWAY, error)

/** `called` is the key of the text that names it to the player; the console's words are their own key. */
export function deed<Args extends unknown[], Receipt>(
  name: string,
  called: string,
  send: (hands: Hands, ...args: Args) => Promise<Receipt>,
  marks: Marks<Args, Receipt> = {},
) {
  const { about = (...args) => JSON.stringify(args), isOver = isAnswer, look, naming, truth } = marks
  const countsOnce = Boolean(marks.ids)
  const open = (marks.ids ?? (look && idsOfThisTab<Args>))?.(name)
  const underWay = new Map<string, Promise<Receipt>>()
  const looking = new Map<string, () => void>() // what ends it

  /** Whoever presses again while it is on its way gets the same answer. */
  function begin(args: Args, mayLeave: boolean): Promise<Receipt> {
    const by = markSession()
    const key = `${by.number}:${by.userId}:${about(...args)}`
    const sending = underWay.get(key) ?? setOut(by, key, args, mayLeave).finally(() => underWay.delete(key))
    underWay.set(key, sending)
    return sending
  }

  async function setOut(by: SessionMark, key: string, args: Args, mayLeave: boolean): Promise<Receipt> {
    const matter = about(...args)
    const kept = open?.read(matter) ?? null
    const earlier = kept && (countsOnce || Date.now() - (kept.at ?? 0) < SECOND_TRY_MS) ? kept : null
    const { id = newId(), since = backendTime(), at = 0, args: said = args }: Partial<Kept<Args>> = earlier ?? {}
    const lookNow = look && (() => look(since, ...args))
    const keep = () =>
      isSameSession(by) && open?.write(matter, { id, since, at: Date.now(), ...(countsOnce && { args: said }) })
    const end = () => open?.forget(matter, id)
    const what = `${capitalized(hasText(called) ? translate(called) : called)} ${naming?.(...args) ?? ''}`.trim()
    if (!mayLeave) throw earlier && !looking.has(key) ? remember(null) : new NeverArrived()
    looking.get(key)?.()

    try {
      const seen = earlier && lookNow && !countsOnce ? await findOut(lookNow, at) : null // the same id does no harm
      if (seen === null) keep()
      const receipt = seen ?? (await send({ ...wireOf(by), id, isRepeat: earlier !== null }, ...said))
      end()
      return receipt
    } catch (error) {
      if (!isSameSession(by)) throw error // nothing more is asked or told in another's name
      const hasLeft = earlier !== null || apiErrorOf(error)?.hasLeft === true
      const mayBeDone = hasLeft && !(earlier ? isAnswer(error) : isClientError(error))
      const seen = lookNow && (mayBeDone || (!countsOnce && isOneOf(ECHOES, error))) ? await glance(lookNow) : null
      if (seen === null && mayBeDone) throw remember(error)
      if (seen !== null || !countsOnce || isOver(error) || !hasLeft) end()
      if (seen !== null) return seen
      throw error
    }

    function remember(cause: unknown): Unanswered<Receipt> {
      const unanswered = new Unanswered<Receipt>(cause, countsOnce, what)
      keep()
      const stop = lookNow && keepLooking(lookNow, by, (found) => tellLate(found, unanswered))
      if (stop) looking.set(key, stop)
      return unanswered
    }

    /** Whoever has gone on since hears from the house that it is done. */
    function tellLate(found: Receipt | null, unanswered: Unanswered<Receipt>): void {
      looking.delete(key)
      if (found !== null || !countsOnce) end()
      if (found === null && !earlier && apiErrorOf(unanswered)?.detail) return // the backend has said why
      if (unanswered.take(found) || found === null) return
      const say = () =>
        translate('common.news', { action: what, text: truth?.(found) ?? translate('common.done_after_all') })
      announce({ text: hasText(called) ? say() : forOperator(say), isGood: true })
    }
  }

  const press = (...args: Args) => begin(args, true)
  deeds.set(name, press)
  return Object.assign(press, { resume: (...args: Args) => begin(args, false) }) // only looks for what a reload has cut off
}
