/**
 * Sends the game's first two requests while the game's code is still loading. When `request.ts` is about to send the
 * same request, it takes the early one's answer, and limits the time for it. On a phone's line, returning players see
 * the street 0.3 s earlier.
 */
import { isNativeApp } from '@/app/native/shell'
import { hasAiDataConsent } from '@/app/routes/ai-data-consent'
import { getAccessToken, storedUserId } from '@/app/session/session-keys'
import { readSurveyGate } from '@/app/session/survey-gate'
import { protocolHeaders } from './protocol-version'

const TICKET_LIFE = 5000 // ms; the backend accepts tickets only for a short time

/** Each promise resolves to null if the game should send the request itself: the trouble may be over by then. */
const early = new Map<string, { answer: Promise<Response | null>; stop: AbortController }>()

const identityOf = (url: string, { headers, body }: RequestInit): string =>
  JSON.stringify([url, new Headers(headers).get('Authorization'), body])

/** Begins to enter the world with the resident of the page's URL, unless the router will show another screen first. */
export function enterWorldEarly(world_id: string): void {
  const role_id = new URLSearchParams(location.search).get('role_id')
  const token = getAccessToken()
  if (!role_id || !token || isNativeApp()) return
  if (!hasAiDataConsent(storedUserId()) || readSurveyGate()?.status === 'required') return
  const headers = { ...protocolHeaders, Authorization: `Bearer ${token}` }
  const activation = { headers: { ...headers, 'Content-Type': 'application/json' }, body: JSON.stringify({ role_id }) }
  sendEarly('/api/auth/select-role', activation, ({ status }) => status < 500)
  // The backend may refuse a ticket until it has activated the resident.
  const ticket = `/api/game/stream-ticket?${new URLSearchParams({ world_id, role_id })}`
  sendEarly(ticket, { headers }, ({ ok }) => ok)
  setTimeout(() => early.delete(identityOf(ticket, { headers })), TICKET_LIFE)
}

function sendEarly(url: string, init: RequestInit, isUseful: (answer: Response) => boolean): void {
  const stop = new AbortController()
  const answer = fetch(url, { ...init, method: 'POST', signal: stop.signal })
    .then((response) => (isUseful(response) ? response : null))
    .catch(() => null)
  early.set(identityOf(url, init), { answer, stop })
}

/** Does the same as `fetch`, but returns the early request's answer if there is one. */
export async function fetchUnlessSent(url: string, init: RequestInit): Promise<Response> {
  const identity = identityOf(url, init)
  const sent = early.get(identity)
  early.delete(identity)
  init.signal?.addEventListener('abort', () => sent?.stop.abort())
  return (sent && (await sent.answer)) ?? fetch(url, init)
}
