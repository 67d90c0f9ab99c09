/**
 * Sends the game's first two requests while the game's code is still loading. When `request.ts` is about to send the
 * same request, it takes the early one's answer, and limits the time for it. On a phone's line, returning players see
 * the street 0.2 s earlier.
 */
import { isNativeApp } from '@/app/native/shell'
import { hasAiDataConsent } from '@/app/routes/ai-data-consent'
import { getAccessToken, storedUserId } from '@/app/session/session-keys'
import { readSurveyGate } from '@/app/session/survey-gate'
import { protocolHeaders } from './protocol-version'

const TICKET_LIFE = 5000 // ms; the backend accepts tickets only for a short time

/** Each promise resolves to null if the game should send the request itself: the trouble may be over by then. */
const early = new Map<string, { content: string; answer: Promise<Response | null>; stop: AbortController }>()

const contentOf = ({ headers, body }: RequestInit): string =>
  JSON.stringify([new Headers(headers).get('Authorization'), body])

/** Begins to enter the world with the resident of the page's URL, unless the router will show another screen first. */
export function enterWorldEarly(world_id: string): void {
  const role_id = new URLSearchParams(location.search).get('role_id')
  const token = getAccessToken()
  if (!role_id || !token || isNativeApp()) return
  if (!hasAiDataConsent(storedUserId()) || readSurveyGate()?.status === 'required') return
  const headers = { ...protocolHeaders, Authorization: `Bearer ${token}` }
  const activation = { headers: { ...headers, 'Content-Type': 'application/json' }, body: JSON.stringify({ role_id }) }
  sendEarly('/api/auth/select-role', activation, ({ status }) => status < 500)
  // The backend may not have a ticket until it has activated the resident.
  const ticket = `/api/game/stream-ticket?${new URLSearchParams({ world_id, role_id })}`
  sendEarly(ticket, { headers }, async (answer) => answer.ok && !!(await answer.clone().json()).ticket)
  setTimeout(forget, TICKET_LIFE, ticket)
}

function sendEarly(url: string, init: RequestInit, isUseful: (answer: Response) => boolean | Promise<boolean>): void {
  const stop = new AbortController()
  const answer = fetch(url, { ...init, method: 'POST', signal: stop.signal })
    .then(async (response) => ((await isUseful(response)) ? response : null))
    .catch(() => null)
  early.set(url, { content: contentOf(init), answer, stop })
}

function forget(url: string): void {
  early.get(url)?.stop.abort()
  early.delete(url)
}

/** Does the same as `fetch`, but returns the early request's answer if there is one. */
export async function fetchUnlessSent(url: string, init: RequestInit): Promise<Response> {
  const sent = early.get(url)
  if (!sent || sent.content !== contentOf(init)) return fetch(url, init)
  early.delete(url)
  init.signal?.addEventListener('abort', () => sent.stop.abort())
  const answer = await sent.answer
  if (answer) return answer
  for (const other of early.keys()) forget(other) // it may never get an answer, because of the same trouble
  return fetch(url, init)
}
