/*
 * Requests a ticket, opens an `EventSource` with it and hands the stream's events to the callbacks
 * in the options. `open` makes one attempt. Its errors, lost streams, missing snapshots and
 * throwing handlers all end in `fail`, which tears the attempt down, reports the failure and,
 * unless it is fatal, schedules `open` again. The attempts share the current source, the ticket
 * request and two timers, which `tearDown` clears. `closed` is final, and is checked again after
 * waiting.
 */
import { getStreamTicket } from '@/app/api/game-state'
import { serverOrigin } from '@/app/native/shell'
import { signalSessionExpired } from '@/app/session/lost-session'
import { getAccessToken } from '@/app/session/session'
import { backoff } from './backoff'
import { RealtimeFailure, handlerFailure, messageOf, openFailure } from './connection-failure'

export interface StreamConnectionOptions {
  worldId: string
  roleId?: string | null // the followed resident
  prepared?: Promise<void> // the stream opens after this; its ticket is requested meanwhile
  onConnected?(snapshot: unknown): void
  onResync?(snapshot: unknown): void
  onUpdate?(data: string): void
  onOpen?(): void
  onReconnect?(): void
  onError?(failure: RealtimeFailure): void
}

export interface StreamConnection {
  close(): void
}

const FIRST_SNAPSHOT_TIMEOUT = 45_000 // ms; long enough for the whole download on a slow phone

/** Keeps one event stream open. After a failure that is not fatal, it reconnects with a new ticket. */
export function createSseConnection(options: StreamConnectionOptions): StreamConnection {
  const { worldId, roleId = null } = options
  let source: EventSource | null = null
  let ticketRequest: AbortController | null = null
  let retryTimer: ReturnType<typeof setTimeout> | undefined
  let snapshotTimer: ReturnType<typeof setTimeout> | undefined
  let attempts = 0 // retries since the last snapshot
  let failed = false // the stream has failed and is not open again yet
  let closed = false

  async function open(): Promise<void> {
    if (closed) return
    let ticket: string
    try {
      ticket = await requestTicket()
      // Later attempts await the same promise. Once it has resolved, it no longer delays them; if
      // it rejects, the attempt fails like one without a ticket.
      await options.prepared
    } catch (error) {
      if (!closed) fail(openFailure(error))
      return
    }
    // `close` may have been called during the waits, when there was no source to close yet. A
    // stream created now would stay open.
    if (closed) return
    const world = encodeURIComponent(worldId)
    listen(new EventSource(`${serverOrigin()}/api/game/stream?world_id=${world}&ticket=${encodeURIComponent(ticket)}`))
  }

  async function requestTicket(): Promise<string> {
    if (!worldId) throw new RealtimeFailure('SSE 连接缺少 worldId', { fatal: true })
    if (!getAccessToken()) {
      signalSessionExpired()
      throw new RealtimeFailure('SSE 连接缺少 token', { fatal: true, sessionEnded: true })
    }
    if (!roleId) throw new RealtimeFailure('SSE 连接缺少 roleId', { fatal: true })
    ticketRequest = new AbortController()
    // oxlint-disable-next-line loaders/reads -- the connection itself tries again
    const answer = await getStreamTicket(worldId, roleId, ticketRequest.signal)
    ticketRequest = null
    if (!answer?.ticket) throw new RealtimeFailure('SSE ticket 响应缺少 ticket', { fatal: true })
    return answer.ticket
  }

  function listen(stream: EventSource): void {
    source = stream
    // Runs from the creation of the stream, not from its `open` event, so it also covers a server
    // that never answers.
    snapshotTimer = setTimeout(() => interrupted('server'), FIRST_SNAPSHOT_TIMEOUT)
    stream.addEventListener('open', () => {
      options.onOpen?.()
      // `failed` stays true through unsuccessful retries, so `onReconnect` runs once when a stream
      // finally opens, and not for the very first one.
      if (!failed) return
      failed = false
      options.onReconnect?.()
    })
    // An `EventSource` may reconnect by itself, but with the same URL and so the old ticket.
    // `fail` closes it, and the next attempt requests a new one.
    stream.addEventListener('error', () => interrupted('network'))
    stream.addEventListener('connected', ({ data }) => takeSnapshot('connected', data, options.onConnected))
    stream.addEventListener('resync', ({ data }) => takeSnapshot('resync', data, options.onResync))
    stream.addEventListener('update', ({ data }) => {
      try {
        options.onUpdate?.(data)
      } catch (error) {
        fail(handlerFailure('SSE update 处理失败', error))
      }
    })
  }

  function takeSnapshot(event: string, data: string, land?: (snapshot: unknown) => void): void {
    let snapshot: unknown
    try {
      snapshot = JSON.parse(data)
    } catch (error) {
      fail(new RealtimeFailure(`SSE ${event} JSON 解析失败: ${messageOf(error)}`, { fatal: true }))
      return
    }
    try {
      land?.(snapshot)
      // Done only after the handler has returned. If it throws, `attempts` is kept, so repeated
      // bad snapshots are retried after growing delays.
      clearTimeout(snapshotTimer)
      attempts = 0
    } catch (error) {
      fail(handlerFailure(`SSE ${event} 处理失败`, error))
    }
  }

  function interrupted(disruption: 'network' | 'server'): void {
    fail(new RealtimeFailure('实时连接暂时中断，正在自动恢复', { snapshotMayBeInFlight: true, disruption }))
  }

  function fail(failure: RealtimeFailure): void {
    if (closed) return
    failed = true
    tearDown()
    // Called after the teardown and before the retry is scheduled, so a callback that calls
    // `close` prevents the retry.
    options.onError?.(failure)
    if (!failure.fatal) retryLater()
  }

  function retryLater(): void {
    // The first retry after a snapshot passes 0 to `backoff`, the next one 1, and so on.
    if (!closed) retryTimer = setTimeout(open, backoff(attempts++))
  }

  function tearDown(): void {
    ticketRequest?.abort()
    ticketRequest = null
    clearTimeout(retryTimer)
    clearTimeout(snapshotTimer)
    source?.close()
    source = null
  }

  // Errors reach `onError` only after the caller has received the connection, because they pass
  // through a rejected promise. Without an access token, however, `signalSessionExpired` runs
  // before this function returns.
  void open()
  return {
    close() {
      closed = true
      tearDown()
    },
  }
}
