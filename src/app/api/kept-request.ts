/** Requests that must take effect once at most, however often the player has to try. */
import { apiErrorOf } from './http'
import { newId } from './new-id'

/** Where unanswered requests wait, by what they are about. A `Map` will do; one over storage outlives the page. */
export interface KeptRequests<Request> {
  get(key: string): Request | undefined
  set(key: string, request: Request): unknown
  delete(key: string): unknown
}

/** Refusals at the door: they say nothing of what became of an earlier try. */
const TURNED_AWAY = new Set([401, 408, 426, 428, 429])

/** The backend has answered for good: the same request need not be kept for another try. */
export function isClientError(error: unknown): boolean {
  const status = apiErrorOf(error)?.status ?? 500
  return status < 500 && !TURNED_AWAY.has(status)
}

/**
 * Sends the request that is kept under `key`, or a new one with a new id. It is kept until the backend has answered for
 * good, so the try after a lost answer is the very same request, which the backend recognises.
 */
export async function sendKeptRequest<Request, Answer>(
  kept: KeptRequests<Request>,
  key: string,
  create: (requestId: string) => Request,
  send: (request: Request) => Promise<Answer>,
): Promise<Answer> {
  const request = kept.get(key) ?? create(newId())
  kept.set(key, request)
  const forget = () => kept.get(key) === request && kept.delete(key) // a late answer leaves a newer request alone
  const answer = await send(request).catch((error: unknown) => {
    if (isClientError(error)) forget()
    throw error
  })
  forget()
  return answer
}
