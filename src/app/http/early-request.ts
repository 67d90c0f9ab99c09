/**
 * Sends the game's first request while the game's code is still loading. `request.ts` takes the answer when it is about
 * to send the same request. On a phone's line, returning players see the street 0.15 s earlier.
 */
import { isNativeApp } from '@/app/native/shell'
import { hasAiDataConsent } from '@/app/routes/ai-data-consent'
import { getAccessToken, storedUserId } from '@/app/session/session-keys'
import { protocolHeaders } from './protocol-version'

let early: { request: string; answer: Promise<Response>; stop: AbortController } | null = null

const identityOf = (url: string, { headers, body }: RequestInit): string =>
  JSON.stringify([url, new Headers(headers).get('Authorization'), body])

/** Asks the backend to activate the resident of the page's URL, if a player is signed in and has agreed to the AI. */
export function selectRoleEarly(): void {
  const role_id = new URLSearchParams(location.search).get('role_id')
  const token = getAccessToken()
  if (!role_id || !token || !hasAiDataConsent(storedUserId()) || isNativeApp()) return
  const url = '/api/auth/select-role'
  const headers = { ...protocolHeaders, 'Content-Type': 'application/json', Authorization: `Bearer ${token}` }
  const init = { method: 'POST', headers, body: JSON.stringify({ role_id }) }
  const stop = new AbortController()
  early = { request: identityOf(url, init), answer: fetch(url, { ...init, signal: stop.signal }), stop }
  // After a failure, the game sends its own request: the trouble may be over by then.
  early.answer.then(({ status }) => status >= 500 && dropEarlyAnswer(), dropEarlyAnswer)
}

/** Returns null if this request was not sent early. */
export function takeEarlyAnswer(url: string, init: RequestInit, signal: AbortSignal): Promise<Response> | null {
  if (!early || early.request !== identityOf(url, init)) return null
  const { answer, stop } = early
  early = null
  signal.addEventListener('abort', () => stop.abort())
  return answer
}

/** Called once the first screen is open. If that isn't the game, the answer would be outdated when the game opens. */
export const dropEarlyAnswer = (): void => void (early = null)
