/**
 * Sends the game's first request while the game's code is still loading. When `request.ts` is about to send the same
 * request, it takes this one's answer, and limits the time for it. On a phone's line, returning players see the street
 * 0.15 s earlier.
 */
import { isNativeApp } from '@/app/native/shell'
import { hasAiDataConsent } from '@/app/routes/ai-data-consent'
import { getAccessToken, storedUserId } from '@/app/session/session-keys'
import { readSurveyGate } from '@/app/session/survey-gate'
import { protocolHeaders } from './protocol-version'

let early: { request: string; answer: Promise<Response>; stop: AbortController } | null = null

const identityOf = (url: string, { headers, body }: RequestInit): string =>
  JSON.stringify([url, new Headers(headers).get('Authorization'), body])

/** Asks the backend to activate the resident of the page's URL, unless the router will show another screen first. */
export function selectRoleEarly(): void {
  const role_id = new URLSearchParams(location.search).get('role_id')
  const token = getAccessToken()
  if (!role_id || !token || isNativeApp()) return
  if (!hasAiDataConsent(storedUserId()) || readSurveyGate()?.status === 'required') return
  const url = '/api/auth/select-role'
  const headers = { ...protocolHeaders, 'Content-Type': 'application/json', Authorization: `Bearer ${token}` }
  const init = { method: 'POST', headers, body: JSON.stringify({ role_id }) }
  const stop = new AbortController()
  early = { request: identityOf(url, init), answer: fetch(url, { ...init, signal: stop.signal }), stop }
  // After a failure, the game sends its own request: the trouble may be over by then.
  const forget = () => void (early = null)
  early.answer.then(({ status }) => status >= 500 && forget(), forget)
}

/** Returns null if this request was not sent early. */
export function takeEarlyAnswer(url: string, init: RequestInit, signal: AbortSignal): Promise<Response> | null {
  if (!early || early.request !== identityOf(url, init)) return null
  const { answer, stop } = early
  early = null
  signal.addEventListener('abort', () => stop.abort())
  return answer
}
