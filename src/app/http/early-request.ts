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

/** Asks the backend to activate the resident of the page's URL, if the player may enter the game. */
export function selectRoleEarly(): void {
  const role_id = new URLSearchParams(location.search).get('role_id')
  const token = getAccessToken()
  if (!role_id || !token || !hasAiDataConsent(storedUserId()) || isNativeApp()) return
  const url = '/api/auth/select-role'
  const headers = { ...protocolHeaders, 'Content-Type': 'application/json', Authorization: `Bearer ${token}` }
  const init = { method: 'POST', headers, body: JSON.stringify({ role_id }) }
  const stop = new AbortController()
  early = { request: identityOf(url, init), answer: fetch(url, { ...init, signal: stop.signal }), stop }
  early.answer.catch(() => {}) // whoever takes the answer handles the failure
}

/** Returns null if no such request was sent early. Another request that changes something makes the answer outdated. */
export function takeEarlyAnswer(url: string, init: RequestInit, signal: AbortSignal): Promise<Response> | null {
  if (!early || init.method === 'GET') return null
  const { request, answer, stop } = early
  early = null
  if (request !== identityOf(url, init)) return null
  signal.addEventListener('abort', () => stop.abort())
  return answer
}
