/** Reads a request, runs its operation, and writes the response. */
import type { IncomingMessage, ServerResponse } from 'node:http'
import { setTimeout as wait } from 'node:timers/promises'
import { PROTOCOL_VERSION } from '@/app/http/protocol-version'
import type { Backend } from '../backend'
import { Refusal, refuse } from '../ground/refusal'
import { isRecord, readFields } from '../ground/request-fields'
import { LOCALES, say, type Locale } from '../ground/words'
import type { Call, WholeAnswer } from '../requests/operation'
import { bearerOf } from '../sign-in/sessions'
import { takeRequestFault } from './faults'
import { operate } from './routing'
import { readUpload } from './uploads'
import { fromWire, toWire } from './wire'

const MOST_BODY = 64 * 1024
// `JSON.parse` accepts nesting so deep that `JSON.stringify` fails on it: such a body could not be saved.
const MOST_DEPTH = 8
const COOKIE_LIFE = 30 * 24 * 3600 // seconds

export async function answer(backend: Backend, request: IncomingMessage, response: ServerResponse) {
  const url = URL.parse(fromWire(request.url ?? '/'), 'http://city')
  if (!url) return reply(response, 400, { detail: 'This address is not valid.' })
  const path = url.pathname.replace(/^\/api(?=\/)/, '')
  const { method = 'GET' } = request
  let locale: Locale | undefined = path.startsWith('/admin/') ? 'zh' : undefined // the console speaks only Chinese
  try {
    const fault = takeRequestFault(backend.faults, path)
    const isForm = method === 'PUT' && path.endsWith('/community-group-qr')
    // A test can delay this request. A JSON body is read before the delay, so that the operation runs even if the
    // client gives up meanwhile.
    const sent = isForm ? {} : await readBody(request)
    if (fault?.delayMs) await wait(fault.delayMs)
    if (fault?.status) return reply(response, fault.status, fault.body ?? { detail: 'Fault' }, fault.headers)
    checkOrigin(request)
    checkVersion(request, path)
    if (!path.startsWith('/auth/') && !needsNoPast(method, path)) await backend.pastSimulated
    const file = isForm ? await readUpload(request, bearerIn(backend, request)?.account.operator ?? false) : null
    const asked = Object.fromEntries(url.searchParams)
    const bearer = bearerIn(backend, request) // read late, because the session may end while the body arrives
    // For `/world/create`, the field `locale` is the language of the new city, not of the answer.
    const wanted = path === '/world/create' ? undefined : (sent.locale ?? asked.locale)
    locale ??= LOCALES.find((known) => known === wanted) ?? bearer?.account.locale
    const fields = { query: readFields(asked), body: readFields(sent) }
    const seen = needsNoPast(method, path) ? withWorldsToCome(backend) : backend
    const call = { backend: seen, file, ...fields, ...credential(request, response, sent) }
    const result = await operate(method, path, call, bearer)
    if (method !== 'GET') await backend.save() // what a client was told must survive a crash
    if (fault?.lost) return void response.destroy()
    response.setHeader('X-KQR-Protocol-Version', PROTOCOL_VERSION) // the client checks it only in successful answers
    if (fault?.body !== undefined) return reply(response, 200, fault.body)
    if (isWhole(result)) result(response)
    else reply(response, 200, result, {}, path)
  } catch (error) {
    replyFailure(response, error, locale)
  }
}

/**
 * Whether a player needs the answer to choose a city or to design a resident. Such requests are answered even while a
 * new city's past is being simulated.
 */
const needsNoPast = (method: string, path: string) =>
  method === 'GET' && /^\/(world\/(list|[^/]+\/info)$|role\/)/.test(path)

const withWorldsToCome = (backend: Backend): Backend => ({
  ...backend,
  memory: { ...backend.memory, worlds: { ...backend.placeholderWorlds, ...backend.memory.worlds } },
})

const isWhole = (result: unknown): result is WholeAnswer => typeof result === 'function'

function reply(response: ServerResponse, status: number, body: unknown, headers = {}, path?: string) {
  response.writeHead(status, { 'Content-Type': 'application/json', 'Cache-Control': 'no-store', ...headers })
  response.end(toWire(body ?? {}, path))
}

function replyFailure(response: ServerResponse, error: unknown, locale: Locale = 'en') {
  if (response.headersSent || response.destroyed) return void response.destroy()
  if (!(error instanceof Refusal)) console.error(error)
  const { status, detail } =
    error instanceof Refusal ? error : new Refusal(500, say('The city stumbled.', '城市出了点问题。'))
  reply(response, status, { detail: 'en' in detail ? detail[locale] : detail })
}

/** Refuses requests from other sites: forged ones with the player's cookie (CSRF), and DNS rebinding. */
function checkOrigin({ headers: { host = '', origin } }: IncomingMessage) {
  const isHere = /^(localhost|127\.\d+\.\d+\.\d+|\[::1\])(:\d+)?$/.test(host)
  const isOwnPage = origin === undefined || /^https?:\/\/(.+)$/.exec(origin)?.[1] === host
  if (!isHere || !isOwnPage) refuse(403, 'Only the game itself is answered here.', '这里只接受游戏本身的请求。')
}

/**
 * Paths that need no version header. Browsers can't add a header when they load a picture, a page or an event stream.
 * The client sends no version to these `auth` paths, so that they work even if it is outdated.
 */
const ANY_VERSION =
  /^\/(game\/stream|game\/phone-media\/\d+\/asset|checkout\/.+|community-pictures\/.+|auth\/(refresh|logout|guest|guest\/probe|complete-signup|(forgot|reset)-password))$/

function checkVersion({ headers }: IncomingMessage, path: string) {
  const version = headers['x-kqr-protocol-version']
  if (version === undefined ? !ANY_VERSION.test(path) : version !== String(PROTOCOL_VERSION)) {
    throw new Refusal(426, { code: 'client_version_mismatch', message: 'A newer version of the game is out.' })
  }
}

function bearerIn({ memory, tokenSeries }: Backend, { headers }: IncomingMessage) {
  const token = headers.authorization?.match(/^Bearer (.+)$/)?.[1]
  return token ? bearerOf(memory, token, tokenSeries) : null
}

/**
 * Reads the refresh token: from the body for the phone app, from a cookie for browsers. The app's cookies are ignored:
 * otherwise a script in a web page could pretend to be the app, and read the refresh token in the response.
 */
function credential(
  { headers }: IncomingMessage,
  response: ServerResponse,
  { refresh_token }: Record<string, unknown>,
): Pick<Call, 'app' | 'refreshToken' | 'setCookie'> {
  if (headers['x-kqr-client'] !== undefined) {
    return { app: true, refreshToken: typeof refresh_token === 'string' ? refresh_token : null, setCookie() {} }
  }
  // Browsers share cookies between all ports of a host. The port in the name keeps two local cities apart.
  const name = `city_session_${headers.host?.match(/:(\d+)$/)?.[1] ?? ''}`
  return {
    app: false,
    refreshToken: headers.cookie?.match(new RegExp(`(?:^|; )${name}=([\\w-]+)`))?.[1] ?? null,
    setCookie(token) {
      const life = token ? COOKIE_LIFE : 0
      response.setHeader('Set-Cookie', `${name}=${token ?? ''}; Path=/api; HttpOnly; SameSite=Strict; Max-Age=${life}`)
    },
  }
}

async function readBody(request: IncomingMessage): Promise<Record<string, unknown>> {
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of request) {
    size += chunk.length
    if (size <= MOST_BODY) chunks.push(chunk) // the rest is read and dropped, or the refusal would never arrive
  }
  if (size > MOST_BODY) refuse(413, 'That is too much at once.', '一次发送的内容太多了。')
  if (!size) return {}
  try {
    const body: unknown = JSON.parse(Buffer.concat(chunks).toString())
    if (isRecord(body) && isShallow(body, MOST_DEPTH)) return body
  } catch {
    // refused below
  }
  return refuse(400, 'The request is not valid.', '请求内容有误。')
}

const isShallow = (value: unknown, depth: number): boolean =>
  typeof value !== 'object' || (depth > 0 && Object.values(value ?? {}).every((inner) => isShallow(inner, depth - 1)))
