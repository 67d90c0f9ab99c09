/** Finding out what became of a request without an answer. */
import { wire } from '@/app/http/api-client'
import { abortableSleep } from '@/app/http/retry'
import type { End } from './answers'
import type { Plan } from './deed'
import type { Kept } from './kept-requests'
import { NeverArrived } from './unanswered'
import { isFinal } from './what-a-failure-means'

const GLANCE_MS = 3000 // so long a sender waits for a look
const STRAGGLING_MS = 5000 // so long after it was given up, a request may still arrive

export const canLook = ({ traces, isSo }: Pick<Plan<never, unknown>, 'traces' | 'isSo'>): boolean =>
  Boolean(traces ?? isSo)

/** What is seen of it now; null when there is no trace. Fails when nobody can look. */
async function look<Args extends unknown[], Receipt>(
  { traces, isSo }: Plan<Args, Receipt>,
  { args, before }: Kept<Args>,
): Promise<{ receipt: Receipt } | null> {
  if (traces) return (await traces(...args)).find(({ id }) => !before?.includes(id)) ?? null
  const receipt = (await isSo?.(...args)) ?? null
  return receipt === null ? null : { receipt }
}

/** A short look. Undefined when nobody can see. */
export async function glance<Args extends unknown[], Receipt>(
  plan: Plan<Args, Receipt>,
  kept: Kept<Args>,
): Promise<{ receipt: Receipt } | null | undefined> {
  const patience = new AbortController()
  const limit = abortableSleep(GLANCE_MS, patience.signal).then(() => undefined)
  const seen = await Promise.race([look(plan, kept), limit]).catch(() => undefined)
  patience.abort()
  return seen
}

/** Looks for it, or sends the very same request again. Fails as long as the truth can't be had. */
export async function findEnd<Args extends unknown[], Receipt>(
  plan: Plan<Args, Receipt>,
  kept: Kept<Args>,
): Promise<End<Receipt>> {
  if (!canLook(plan)) return repeat(plan, kept)
  if (!kept.before) return { refusal: new NeverArrived('It never left') }
  try {
    return await seek(plan, kept)
  } catch (refusal) {
    if (isFinal(refusal)) return { refusal } // the resident is gone, say: nobody will ever be able to look
    throw refusal
  }
}

async function seek<Args extends unknown[], Receipt>(
  plan: Plan<Args, Receipt>,
  kept: Kept<Args>,
): Promise<End<Receipt>> {
  const seen = await look(plan, kept)
  if (seen) return seen
  const mayArriveFor = kept.at + STRAGGLING_MS - Date.now()
  if (mayArriveFor > 0) await abortableSleep(Math.min(mayArriveFor, STRAGGLING_MS))
  return (mayArriveFor > 0 && (await look(plan, kept))) || { refusal: new NeverArrived('It never arrived') }
}

async function repeat<Args extends unknown[], Receipt>(
  { send, isNo = isFinal }: Plan<Args, Receipt>,
  { id, args }: Kept<Args>,
): Promise<End<Receipt>> {
  try {
    return { receipt: await send({ ...wire, id }, ...args) }
  } catch (refusal) {
    if (isNo(refusal)) return { refusal }
    throw refusal
  }
}
