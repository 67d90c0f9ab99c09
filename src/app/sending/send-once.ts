/**
 * The one road by which everything leaves that changes something: a second press, or another tab's, sends nothing twice.
 * It ends in one of three ways: done, refused, or unknown. What is unknown is kept, looked for until it is known, and
 * then told.
 */
import { wire } from '@/app/http/api-client'
import { newId } from '@/app/http/new-id'
import { answerLeft, conclude, type End } from './answers'
import type { Plan } from './deed'
import type { Kept, TraceId } from './kept-requests'
import { endPursuit, pursue, pursued } from './look-again-later'
import { canLook, findEnd, glance } from './outcome'
import { inTurn } from './turns'
import { EarlierFirst, NeverArrived } from './unanswered'
import { isRefusal, mayBeDone } from './what-a-failure-means'

const begun = new Map<string, Kept<unknown[]>>() // by this page, and not over yet

const begunHere = <Args extends unknown[]>(key: string): Kept<Args> | null =>
  begun.has(key) ? Object(begun.get(key)) : null

export async function carryOut<Args extends unknown[], Receipt>(
  plan: Plan<Args, Receipt>,
  args: Args,
): Promise<Receipt> {
  if (plan.isQuiet) return plan.send({ ...wire, id: newId() }, ...args)
  const key = plan.keyOf(args)
  const underWay = begunHere<Args>(key) ?? plan.shelf.read(key, args) ?? pursued<Args>(key)
  const own: Kept<Args> = { id: newId(), args, before: null, at: Date.now() }
  // Another press is a second try of this one. In page storage it lies only once this tab has the turn: until then, what
  // another tab has put there may not have been heard of.
  if (!underWay) begun.set(key, own)
  return inTurn(key, async () => {
    const earlier = plan.shelf.read(key, args)
    if (underWay && earlier?.id !== underWay.id && isAlike(underWay.args, args)) {
      const end = answerLeft<Receipt>(underWay.id) // it was answered while this one waited for its turn
      if (end) return goOnAfter(plan, key, underWay, end)
      if (!earlier) return tryAgain(plan, key, underWay)
    }
    if (!earlier) return setOut(plan, key, own)
    if (isAlike(earlier.args, args)) return tryAgain(plan, key, earlier)
    if (plan.isAlone) {
      if (!pursued(key)) pursue(plan, key, earlier)
      throw new EarlierFirst('An earlier request about the same is still unanswered')
    }
    return canLook(plan) ? setOut(plan, key, own) : tryAgain(plan, key, earlier)
  }).finally(() => begun.get(key) === own && begun.delete(key))
}

const isAlike = (some: unknown[], others: unknown[]): boolean =>
  some.every((one, index) => !(one instanceof Blob) || one === others[index]) &&
  JSON.stringify(some) === JSON.stringify(others)

function receiptOf<Receipt>(end: End<Receipt>): Receipt {
  if ('receipt' in end) return end.receipt
  throw end.refusal
}

/** First it is known what became of the earlier one. */
async function tryAgain<Args extends unknown[], Receipt>(
  plan: Plan<Args, Receipt>,
  key: string,
  earlier: Kept<Args>,
): Promise<Receipt> {
  const end = await findEnd(plan, earlier).catch((error: unknown) => {
    throw pursue(plan, key, earlier, error)
  })
  conclude(plan, key, earlier, end)
  return goOnAfter(plan, key, earlier, end)
}

/** What never arrived sets out again. It keeps its id, so that a third try finds what became of the second. */
async function goOnAfter<Args extends unknown[], Receipt>(
  plan: Plan<Args, Receipt>,
  key: string,
  earlier: Kept<Args>,
  end: End<Receipt>,
): Promise<Receipt> {
  endPursuit(key)
  const neverArrived = 'refusal' in end && end.refusal instanceof NeverArrived
  return neverArrived ? setOut(plan, key, earlier) : receiptOf(end)
}

async function setOut<Args extends unknown[], Receipt>(
  plan: Plan<Args, Receipt>,
  key: string,
  errand: Kept<Args>,
): Promise<Receipt> {
  endPursuit(key)
  const kept = { ...errand, before: await tracesBefore(plan, key, errand), at: Date.now() }
  plan.shelf.write(key, kept)
  const end = await firstTry(plan, kept)
  if ('unknown' in end) {
    const stillOut = { ...kept, at: Date.now() }
    plan.shelf.write(key, stillOut)
    throw pursue(plan, key, stillOut, end.unknown)
  }
  conclude(plan, key, kept, end)
  return receiptOf(end)
}

/** Nothing leaves before this is known: else its trace couldn't be told from an older one. */
async function tracesBefore<Args extends unknown[], Receipt>(
  { traces, shelf }: Plan<Args, Receipt>,
  key: string,
  { args }: Kept<Args>,
): Promise<TraceId[]> {
  try {
    return ((await traces?.(...args)) ?? []).map(({ id }) => id)
  } catch (error) {
    shelf.remove(key)
    throw error
  }
}

async function firstTry<Args extends unknown[], Receipt>(
  plan: Plan<Args, Receipt>,
  kept: Kept<Args>,
): Promise<End<Receipt> | { unknown: unknown }> {
  try {
    return { receipt: await plan.send({ ...wire, id: kept.id }, ...kept.args) }
  } catch (error) {
    const seen = mayBeDone(error) ? await glance(plan, kept) : null
    if (seen) return seen
    const { isNo = isRefusal } = plan
    return isNo(error) && seen === null ? { refusal: error } : { unknown: error }
  }
}
