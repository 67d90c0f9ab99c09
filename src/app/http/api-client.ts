/** The HTTP client for the backend's API. Sends the session's token, if there is one, and renews it after a 401. */
import { nativeClientHeaders } from '@/app/native/shell'
import { handleSessionLost, signalSessionExpired } from '@/app/session/lost-session'
import {
  getAccessToken,
  isSameSession,
  markSession,
  refreshSession,
  type SessionMark,
  wasEndedElsewhere,
} from '@/app/session/session'
import { LOGIN_REDIRECTS } from '@/app/session/session-keys'
import { handleSurveyRequired } from '@/app/session/survey-gate'
import { noteBackendTime } from './backend-clock'
import { protocolHeaders } from './protocol-version'
import {
  type Answer,
  ApiError,
  type BodyReader,
  type HttpRequest,
  type Method,
  rawAuthPost,
  reportRequestError,
  type RequestOptions,
  send,
} from './request'
import { checkAnswerVersion, isVersionRefusal, staleVersion } from './version-check'

interface ApiRequest extends Omit<HttpRequest, 'headers'> {
  by?: SessionMark // the sender's session: the request is never sent for another user, not even as a retry
}

/** For signing in, and for requests that only read. Requests that change something are sent by `app/sending/`. */
export const apiClient = {
  get: <Body>(path: string, options?: RequestOptions) => request<Body>({ ...options, method: 'GET', path }),
  readByPost: <Body>(path: string, body?: unknown, options?: RequestOptions) =>
    request<Body>({ ...options, method: 'POST', path, body }),
  request,
}

/** Returns the client for requests that change something. Only `app/sending/` uses it. `by` is the sender's session. */
export function clientFor(by: SessionMark, isPress = true) {
  const sends =
    (method: Method) =>
    <Body>(path: string, body?: unknown, options?: RequestOptions) =>
      request<Body>({ ...options, method, path, body, by, isPress })
  return {
    /** Sends no session token, so the body must identify the user. */
    raw: <Body>(path: string, body?: unknown, options?: { timeout: number }) =>
      rawAuthPost<Body>(path, body, { ...options, isPress }),
    post: sends('POST'),
    put: sends('PUT'),
    patch: sends('PATCH'),
    delete: sends('DELETE'),
  }
}

function checkSender(by?: SessionMark): void {
  if (by && !isSameSession(by)) throw new Error('The user who sent this request is no longer signed in')
}

/** Resolves with the decoded body. Rejects with an `ApiError`, or another `Error` if the sender has signed out. */
async function request<Body>(call: ApiRequest, read?: BodyReader<Body>): Promise<Body> {
  checkSender(call.by)
  const session = markSession()
  const headers: Record<string, string> = { ...protocolHeaders, ...nativeClientHeaders() }
  if (session.token) headers.Authorization = `Bearer ${session.token}`
  let answer: Answer<Body>
  try {
    answer = await send({ ...call, headers }, read)
  } catch (error) {
    if (!(error instanceof ApiError)) throw error
    if (isVersionRefusal(error)) throw await staleVersion(error)
    reportRequestError(error)
    if (error.status === 401 && (await renewSession(call, session, error)))
      return request({ ...call, retried: true }, read)
    if (error.status === 428) handleSurveyRequired()
    throw error
  }
  noteBackendTime(answer.headers)
  await checkAnswerVersion(answer)
  sessionStorage.removeItem(LOGIN_REDIRECTS)
  return answer.body
}

/**
 * Renews the session after a 401, and returns whether to send the request again. Ends the session if that doesn't help.
 * But if the player has caused the request by pressing a button, a second 401 only means that the request's content is
 * wrong, such as a mistyped password. The session then goes on.
 */
async function renewSession(call: ApiRequest, session: SessionMark, refused: ApiError): Promise<boolean> {
  const { path, retried, isPress } = call
  if (path.includes('/auth/login') || (retried && isPress)) return false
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
