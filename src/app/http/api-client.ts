/** The way to the backend for everything that a signed-in player does. */
import { nativeClientHeaders } from '@/app/native/shell'
import { type SessionLossReason, sessionRestoreReason } from '@/app/session/login-route'
import {
  clearStoredSession,
  getAccessToken,
  isForbidden,
  isSameSession,
  markSession,
  refreshSession,
  type SessionMark,
  wasEndedElsewhere,
} from '@/app/session/session'
import { LOGIN_REDIRECTS } from '@/app/session/session-keys'
import { markSurveyRequired } from '@/app/session/survey-gate'
import { checkForNewVersion } from '@/app/start/version-reload'
import { markReported } from '@/app/telemetry/crash-reports'
import { PROTOCOL_VERSION } from './protocol-version'
import {
  type Answer,
  ApiError,
  type BodyReader,
  type HttpRequest,
  rawAuthPost,
  reportRequestError,
  type RequestOptions,
  send,
} from './request'

const PROTOCOL_HEADER = 'X-KQR-Protocol-Version'
const MOST_LOGIN_REDIRECTS = 2 // in one tab without a good answer in between

type ApiRequest = Omit<HttpRequest, 'headers'>

/** What only asks. Whatever changes something is a deed and leaves by the road (`app/sending/`). */
export const apiClient = {
  get: <Body>(path: string, options?: RequestOptions) => request<Body>({ ...options, method: 'GET', path }),
  ask: <Body>(path: string, body?: unknown, options?: RequestOptions) =>
    request<Body>({ ...options, method: 'POST', path, body }),
  request,
}

/** What changes something. Only the road has it, and hands it to a deed. */
export const wire = {
  raw: rawAuthPost,
  delete: <Body>(path: string, options?: RequestOptions) => request<Body>({ ...options, method: 'DELETE', path }),
  post: <Body>(path: string, body?: unknown, options?: RequestOptions) =>
    request<Body>({ ...options, method: 'POST', path, body }),
  put: <Body>(path: string, body?: unknown, options?: RequestOptions) =>
    request<Body>({ ...options, method: 'PUT', path, body }),
  patch: <Body>(path: string, body?: unknown, options?: RequestOptions) =>
    request<Body>({ ...options, method: 'PATCH', path, body }),
}

/** Settles with the decoded body, or fails with an `ApiError`. */
async function request<Body>(call: ApiRequest, read?: BodyReader<Body>): Promise<Body> {
  const session = markSession()
  const headers: Record<string, string> = { [PROTOCOL_HEADER]: String(PROTOCOL_VERSION), ...nativeClientHeaders() }
  if (session.token) headers.Authorization = `Bearer ${session.token}`
  let answer: Answer<Body>
  try {
    answer = await send({ ...call, headers }, read)
  } catch (error) {
    if (!(error instanceof ApiError)) throw error
    if (error.status === 426 && codeOf(error) === 'client_version_mismatch') throw await staleVersion(error)
    reportRequestError(error)
    if (error.status === 401 && (await renewSession(call, session, error)))
      return request({ ...call, retried: true }, read)
    if (error.status === 428) handleSurveyRequired()
    throw error
  }
  const version = answer.headers.get(PROTOCOL_HEADER)
  if (version !== null && version !== String(PROTOCOL_VERSION))
    throw await staleVersion(new ApiError('HTTP client protocol mismatch', answer.sent))
  sessionStorage.removeItem(LOGIN_REDIRECTS)
  return answer.body
}

/** This client is older than the backend. Looks for a newer one first, whose loading may end it all here. */
async function staleVersion(error: ApiError): Promise<ApiError> {
  markReported(error)
  error.appVersionStale = true
  await checkForNewVersion()
  return error
}

const codeOf = ({ detail }: ApiError) => (typeof detail === 'object' ? detail.code : undefined)

/**
 * After a 401: whether the request may be sent again with a renewed credential. A session that can't be renewed ends
 * here, unless another one has taken its place since the request was sent.
 */
async function renewSession({ path, retried }: ApiRequest, session: SessionMark, refused: ApiError): Promise<boolean> {
  if (path.includes('/auth/login')) return false
  if (retried || path.includes('/auth/register')) {
    if (session.token === getAccessToken()) handleSessionLost(refused)
    else if (wasEndedElsewhere(session)) signalSessionExpired('expired')
    return false
  }
  const outcome = await refreshSession(session)
  if (outcome.status === 'unreachable') throw outcome.error
  if (outcome.status === 'refused' && isSameSession(session)) handleSessionLost(outcome.error)
  else if (wasEndedElsewhere(session)) signalSessionExpired('expired')
  return outcome.status === 'refreshed'
}

/** Forgets the session and asks the router for the sign-in page; a tab that gets nowhere asks only twice. */
function handleSessionLost(error?: unknown): void {
  const wasSignedIn = getAccessToken() !== null
  clearStoredSession()
  const redirects = Number(sessionStorage.getItem(LOGIN_REDIRECTS) ?? 0)
  if (redirects >= MOST_LOGIN_REDIRECTS) return
  sessionStorage.setItem(LOGIN_REDIRECTS, String(redirects + 1))
  const status = isForbidden(error) ? 'account_unavailable' : 'expired'
  signalSessionExpired(wasSignedIn ? sessionRestoreReason(status) : null)
}

export function signalSessionExpired(reason: SessionLossReason | null = null): void {
  window.dispatchEvent(new CustomEvent('auth:session-expired', { detail: { reason } }))
}

function handleSurveyRequired(): void {
  markSurveyRequired()
  window.dispatchEvent(new Event('survey:required'))
}

declare global {
  interface WindowEventMap {
    'auth:session-expired': CustomEvent<{ reason: SessionLossReason | null }>
    'survey:required': Event
  }
}
