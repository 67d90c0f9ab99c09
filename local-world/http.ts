/** Takes requests to operations and their outcome back. */
import type { IncomingMessage, ServerResponse } from 'node:http'
import { setTimeout as wait } from 'node:timers/promises'
import { PROTOCOL_VERSION } from '@/app/api/protocol-version'
import { takeRequestFault } from './faults'
import { isRecord, readFields } from './fields'
import type { Account } from './memory'
import type { Call, Operations, SignedCall, WholeAnswer } from './operations/operation'
import { refuse, Refusal } from './refusal'
import { findOperation } from './routing'
import { accountOf } from './sign-in'
import type { Town } from './town'

export interface Desk {
  town: Town
  open: Operations<Call> // work without an account
  signed: Operations
  save(): Promise<void>
  failed(error: unknown): void
}

/**
 * In bytes as received, not in characters: a Chinese character takes three in UTF-8.
 */
const MOST_BODY = 64 * 1024
const MOST_DEPTH = 8 // what is nested deep enough can be read but never written to the file again

/**
 * Takes a request through a fixed order: planned fault, origin, version, account, body, operation,
 * save, reply. A refusal thrown on the way lands in the catch block, which sends its status and
 * text; any other error is reported through `desk.failed` and answered with 500.
 */
export async function answer(desk: Desk, request: IncomingMessage, response: ServerResponse) {
  const url = URL.parse(request.url ?? '/', 'http://city')
  if (!url) return reply(response, 400, { detail: 'This address is not valid.' })
  // '/api/survey/start' becomes '/survey/start'. The lookahead demands a slash, so '/apiary' stays
  // as it is.
  const path = url.pathname.replace(/^\/api(?=\/)/, '')
  // These two stand outside `try` because the catch block chooses the language of an error by
  // them. An error thrown before they are set is answered in English.
  let account: Account | null = null
  let locale: string | null = null
  try {
    const fault = takeRequestFault(desk.town.faults, path)
    if (fault?.delayMs) await wait(fault.delayMs)
    if (fault?.status) return reply(response, fault.status, fault.body ?? { detail: 'Fault' }, fault.headers)
    checkOrigin(request)
    checkVersion(request)
    account = signedIn(desk.town, request)
    const sent = await readBody(request)
    // The body's locale wins over the query's. If neither is 'en' or 'zh', an error text falls
    // back on the account's locale.
    locale = [sent.locale, url.searchParams.get('locale')].find((value) => value === 'en' || value === 'zh') ?? null
    const result = await operate(desk, request, response, { path, url, sent, account })
    // Awaited before the reply, so if saving fails the player gets an error and not a success.
    if (request.method !== 'GET') await desk.save() // what was answered must survive
    // These two faults strike after the operation has run and its changes were saved: the client
    // gets no answer, or another one, although the change was made.
    if (fault?.lost) return void response.destroy()
    if (fault?.body !== undefined) return reply(response, 200, fault.body)
    if (isWhole(result)) result(response)
    else reply(response, 200, result)
  } catch (error) {
    // Once the headers are out, a second `writeHead` would throw, so cutting the connection is the
    // only way left to signal the error.
    if (response.headersSent || response.destroyed) return void response.destroy()
    if (!(error instanceof Refusal)) desk.failed(error)
    const { status, detail } =
      error instanceof Refusal ? error : { status: 500, detail: { en: 'The city stumbled.', zh: '城市出了点问题。' } }
    const language = (locale ?? account?.locale) === 'zh' ? 'zh' : 'en'
    // A `Pair` is told by its `en` key and cut down to one language. Field lists and details with
    // a `code` go out unchanged.
    reply(response, status, { detail: 'en' in detail ? detail[language] : detail })
  }
}

const isWhole = (result: unknown): result is WholeAnswer => typeof result === 'function'

function reply(response: ServerResponse, status: number, body: unknown, headers = {}) {
  response.writeHead(status, { 'Content-Type': 'application/json', 'Cache-Control': 'no-store', ...headers })
  response.end(JSON.stringify(body ?? {}))
}

/** A page of another site could otherwise write here with the player's cookie, or under a name of its own. */
function checkOrigin({ method, headers }: IncomingMessage) {
  if (method === 'GET' || method === 'HEAD') return
  const host = headers.host ?? ''
  const isHere = /^(localhost|127\.\d+\.\d+\.\d+|\[::1\])(:\d+)?$/.test(host)
  // A request without an Origin header passes. Otherwise host and port must both match: a page on
  // 'localhost:3000' can't write to 'localhost:4000'.
  const isOwnPage = headers.origin === undefined || /^https?:\/\/(.+)$/.exec(headers.origin)?.[1] === host
  if (!isHere || !isOwnPage) refuse(403, 'Only the game itself may write here.', '只有游戏本身可以写入。')
}

function checkVersion({ headers }: IncomingMessage) {
  const version = headers['x-kqr-protocol-version']
  // A client that names no version is let through.
  if (version !== undefined && version !== String(PROTOCOL_VERSION)) {
    throw new Refusal(426, { code: 'client_version_mismatch', message: 'A newer version of the game is out.' })
  }
}

/**
 * A missing token is no error here, since open operations need no account; `operate` refuses the
 * others with 401.
 */
function signedIn({ memory, tokenSeries }: Town, { headers }: IncomingMessage): Account | null {
  const token = headers.authorization?.match(/^Bearer (.+)$/)?.[1]
  return token ? accountOf(memory, token, tokenSeries) : null
}

async function readBody(request: IncomingMessage): Promise<Record<string, unknown>> {
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of request) {
    size += chunk.length
    if (size <= MOST_BODY) chunks.push(chunk) // the rest is read all the same, or the refusal would never arrive
  }
  if (size > MOST_BODY) refuse(413, 'That is too much at once.', '一次发送的内容太多了。')
  // A request without a body counts as one without fields, so it isn't given to `JSON.parse`,
  // which would throw on empty text.
  if (!size) return {}
  try {
    const body: unknown = JSON.parse(Buffer.concat(chunks).toString())
    if (isRecord(body) && isShallow(body, MOST_DEPTH)) return body
  } catch {
    // refused below
  }
  return refuse(400, 'The request is not valid.', '请求内容有误。')
}

/**
 * Each object or array uses up one level. With a depth of 8 the body may hold seven further levels
 * inside it; an object, array or null below those makes the result false.
 */
const isShallow = (value: unknown, depth: number): boolean =>
  typeof value !== 'object' || (depth > 0 && Object.values(value ?? {}).every((inner) => isShallow(inner, depth - 1)))

interface Asked {
  path: string
  url: URL
  sent: Record<string, unknown>
  account: Account | null
}

async function operate(desk: Desk, request: IncomingMessage, response: ServerResponse, asked: Asked) {
  const { town } = desk
  const { path, url, sent, account } = asked
  const app = request.headers['x-kqr-client'] !== undefined
  // On port 8080 the cookie is called `city_session_8080`. Reading and setting it must go by the
  // same name.
  const name = `city_session_${request.headers.host?.match(/:(\d+)$/)?.[1] ?? ''}` // ports of one machine share their cookies
  const cookie = request.headers.cookie?.match(new RegExp(`(?:^|; )${name}=([\\w-]+)`))?.[1] ?? null
  const call = (place: Record<string, string>): Call => ({
    town,
    path: place,
    query: readFields(Object.fromEntries(url.searchParams)),
    body: readFields(sent),
    app,
    session: app && typeof sent.refresh_token === 'string' ? sent.refresh_token : cookie,
    // A token is kept for 30 days. Without one, `Max-Age=0` makes the browser drop the cookie.
    keepSession(token) {
      const life = token ? `Max-Age=${30 * 24 * 3600}` : 'Max-Age=0'
      response.setHeader('Set-Cookie', `${name}=${token ?? ''}; Path=/api; HttpOnly; SameSite=Strict; ${life}`)
    },
  })
  // Open operations are looked up first, so they work without an account and before the survey.
  // Among the signed ones, an unknown path gets its 404 before anybody is asked to sign in.
  const open = findOperation(desk.open, request.method, path)
  if (open) return open.operation(call(open.place))
  const signed = findOperation(desk.signed, request.method, path)
  if (!signed) return refuse(404, 'Not Found', 'Not Found')
  if (!account) return refuse(401, 'Please sign in.', '请先登录。')
  if (isGated(town, account, path)) return refuse(428, 'A short survey comes first.', '请先完成问卷。')
  const given: SignedCall = { ...call(signed.place), account }
  return signed.operation(given)
}

/** Guests are not asked, and operators must be able to open the gate again. */
const isGated = ({ memory }: Town, { email, operator, surveyAnswers }: Account, path: string) =>
  memory.surveyRequired &&
  email !== null &&
  !operator &&
  !surveyAnswers &&
  !/^\/(survey\/|auth\/(?!select-role))/.test(path)
