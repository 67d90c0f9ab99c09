/** One request to the backend and its answer: no session, no retries. */
import { nativeClientHeaders, serverOrigin } from '@/app/native/shell'
import { markReported } from '@/app/telemetry/crash-reports'
import { reportApiFailure } from '@/app/telemetry/failed-requests'
import { templateApiPath } from './api-path'
import { fetchUnlessSent } from './early-request'
import { PROTOCOL_HEADER } from './protocol-version'
import { runningRequests } from './running-requests'

export const DEFAULT_TIMEOUT = 10_000
export const LOAD_TIMEOUT = 20_000 // for answers that may take longer, such as a whole world

export type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'

export interface RequestOptions {
  query?: Record<string, string | number | boolean | null | undefined> // parameters without a value are not sent
  timeout?: number // ms
  signal?: AbortSignal
  acceptNotModified?: boolean // a 304 counts as a success; its body is null
  credentials?: RequestCredentials
}

export interface HttpRequest extends RequestOptions {
  method: Method
  path: string // below /api
  body?: unknown // a form is sent as it is, anything else as JSON
  headers?: Record<string, string>
  retried?: boolean
  isPress?: boolean // a press caused this request; a reload into a newer client waits for its end
}

export interface Answer<Body> {
  sent: SentRequest
  headers: Headers
  body: Body
}

export type BodyReader<Body> = (response: Response) => Promise<Body>

/** What the backend says about a refusal: a text for the player, or a record with a code. */
type ErrorDetail = string | { code?: string; message?: string; [fact: string]: unknown }

interface SentRequest {
  method: Method
  path: string // from `templateApiPath`, because errors end up in logs
  timeout: number
  startedAt: number // by `performance.now()`
  retried: boolean
}

interface FailureFacts {
  status?: number
  detail?: ErrorDetail
  requestId?: string
  retryAfter?: string // seconds or a date, as in the Retry-After header
  code?: string // why no answer came: ERR_NETWORK, ECONNABORTED (timed out) or ERR_CANCELED
  requestSent?: boolean
  wasOffline?: boolean // the device had no connection, so nothing was sent
  isBackends?: boolean
}

/** A failed request. Made for logs: it contains neither the query nor the body that were sent. */
export class ApiError extends Error {
  override name = 'ApiError'
  readonly status?: number
  readonly detail?: ErrorDetail
  readonly requestId?: string
  readonly retryAfter?: string
  readonly code?: string
  readonly requestSent: boolean
  readonly hasLeft: boolean // false: the request never left the device, so it had no effect
  readonly isBackends: boolean // false: answered by a proxy, as during a redeploy
  appVersionStale = false // true: the backend speaks another version of the protocol, usually a newer one

  constructor(
    message: string,
    readonly sent: SentRequest,
    facts: FailureFacts = {},
  ) {
    super(message)
    this.status = facts.status
    this.detail = facts.detail
    this.requestId = facts.requestId
    this.retryAfter = facts.retryAfter
    this.code = facts.code
    this.requestSent = facts.requestSent ?? true
    this.hasLeft = this.requestSent && !facts.wasOffline
    this.isBackends = facts.isBackends ?? true
  }
}

export function apiErrorOf(error: unknown): ApiError | null {
  if (error instanceof ApiError) return error
  return error instanceof Error && error.cause ? apiErrorOf(error.cause) : null
}

const readJson = async <Body>(response: Response): Promise<Body> => JSON.parse((await response.text()) || 'null')

export async function send<Body>(request: HttpRequest, read: BodyReader<Body> = readJson): Promise<Answer<Body>> {
  const sending = exchange(request, read)
  if (request.isPress) runningRequests.add(sending)
  return sending.finally(() => runningRequests.delete(sending))
}

async function exchange<Body>(request: HttpRequest, read: BodyReader<Body>): Promise<Answer<Body>> {
  const { method, path, timeout = DEFAULT_TIMEOUT, signal, retried = false } = request
  const sent = { method, path: templateApiPath(path), timeout, startedAt: performance.now(), retried }
  if (signal?.aborted) throw new ApiError('canceled', sent, { code: 'ERR_CANCELED', requestSent: false })

  const url = address(request)
  const init = payload(request)
  const wasOffline = !navigator.onLine
  const stop = new AbortController()
  const cancel = () => stop.abort()
  let timedOut = false
  const timer = setTimeout(() => {
    timedOut = true
    stop.abort()
  }, timeout)
  signal?.addEventListener('abort', cancel)
  try {
    const response = await fetchUnlessSent(url, { ...init, signal: stop.signal })
    if (!response.ok && !(request.acceptNotModified && response.status === 304)) throw await refusal(response, sent)
    return { sent, headers: response.headers, body: await read(response) }
  } catch (error) {
    if (error instanceof ApiError) throw error
    if (signal?.aborted) throw new ApiError('canceled', sent, { code: 'ERR_CANCELED' })
    if (timedOut) throw new ApiError(`timeout of ${timeout}ms exceeded`, sent, { code: 'ECONNABORTED' })
    // A `SyntaxError` means that the answer isn't JSON: a proxy sent it, not the backend, as during a redeploy.
    if (error instanceof SyntaxError) throw new ApiError('Unreadable answer', sent, { status: 502, isBackends: false })
    throw new ApiError('Network Error', sent, { code: 'ERR_NETWORK', wasOffline })
  } finally {
    clearTimeout(timer)
    signal?.removeEventListener('abort', cancel)
  }
}

function address({ path, query = {} }: HttpRequest): string {
  const parameters = new URLSearchParams()
  for (const [name, value] of Object.entries(query)) {
    if (value !== undefined && value !== null) parameters.set(name, String(value))
  }
  const text = parameters.toString()
  return `${serverOrigin()}/api${path}${text && `?${text}`}`
}

function payload({ method, body, headers, credentials = 'include' }: HttpRequest): RequestInit {
  if (body === undefined || body instanceof FormData) return { method, headers, credentials, body }
  return {
    method,
    headers: { 'Content-Type': 'application/json', ...headers },
    credentials,
    body: JSON.stringify(body),
  }
}

/** Refusals that say something about the player or a record, but only if they come from the backend. */
const BACKENDS_ONLY = [401, 403, 404]

/**
 * The backend answers in JSON, a proxy doesn't. A proxy's 401, 403 or 404 becomes a 502: the backend didn't answer. But
 * an empty 401 counts as the backend's: otherwise, an expired token that is refused without a reason is never renewed.
 */
async function refusal(response: Response, sent: SentRequest): Promise<ApiError> {
  const body = await readJson<{ detail?: ErrorDetail } | null>(response).catch(() => undefined)
  const isEmpty401 = response.status === 401 && body === null
  const isBackends = body instanceof Object || isEmpty401 || response.headers.has(PROTOCOL_HEADER)
  return new ApiError(`Request failed with status ${response.status}`, sent, {
    status: !isBackends && BACKENDS_ONLY.includes(response.status) ? 502 : response.status,
    detail: body?.detail ?? undefined,
    requestId: response.headers.get('x-request-id') ?? undefined,
    retryAfter: response.headers.get('retry-after') ?? undefined,
    isBackends,
  })
}

/** A request without the session's token. Unlike `apiClient`, it doesn't end or renew the session if it fails. */
export async function rawAuthPost<Body>(
  path: string,
  body?: unknown,
  options: Pick<HttpRequest, 'timeout' | 'credentials' | 'isPress'> = {},
): Promise<Body> {
  try {
    const answer = await send<Body>({ method: 'POST', path, body, headers: nativeClientHeaders(), ...options })
    return answer.body
  } catch (error) {
    reportRequestError(error)
    throw error
  }
}

export function reportRequestError(error: unknown): void {
  if (!(error instanceof ApiError)) return
  markReported(error)
  if (error.code === 'ERR_CANCELED') return
  const { detail, sent } = error
  const { code, message } = typeof detail === 'object' ? detail : { message: detail }
  reportApiFailure({
    method: sent.method,
    path: sent.path,
    status: error.status ?? null,
    errorCode: error.code ?? null,
    errorMessage: error.message,
    detailCode: typeof code === 'string' ? code : null,
    playerFacingDetail: isText(message) && detail !== 'Not Found' && detail !== 'Method Not Allowed',
    requestId: error.requestId ?? null,
    durationMs: Math.round(performance.now() - sent.startedAt),
    timeoutMs: sent.timeout,
  })
}

const isText = (value: unknown): boolean => typeof value === 'string' && value.trim() !== ''
