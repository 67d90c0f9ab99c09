import { apiErrorMessage, type RealtimeFailure } from './connection-failure'
import type { RealtimeStatusBoard, SnapshotReason } from './connection-status'
import { createSilenceWatch, producerLivenessTimeoutMs } from './silence-watch'
import { type StreamConnection, type StreamConnectionOptions, createSseConnection } from './stream-connection'

export interface WorldLinkOptions {
  isProducerPaused(): boolean
  consumeUpdate(data: string): void
  onRealtimeReconnect?(roleId: string): void
  onAppVersionStale(): void
  setError(message: string): void
  createConnection?(options: StreamConnectionOptions): StreamConnection
}

/** What the link needs from its owner, the session in `realtime-session.ts`. */
interface WorldLinkOwner {
  board: RealtimeStatusBoard
  now(): number
  shows(worldId: string, roleId: string): boolean
  restoreSnapshot(snapshot: unknown, reason: SnapshotReason): void // throws if it can't be applied
  refreshLogs(roleId: string, reason: SnapshotReason): Promise<void>
  onSilenceGivenUp(): void
}

/** One stream, from its opening to its end. After a new link has replaced it, its late events are ignored. */
interface Link {
  stream: StreamConnection | null // null only while it is being created
  hasSnapshot: boolean // a snapshot has landed since the stream last opened
  isReopened: boolean // reopened after a failure, and no snapshot has landed since then
  settle(landed: boolean): void // resolves the promise of `connect`
  fail(error: unknown): void // rejects that promise
}

/** Opens and closes the game's only event stream, and notices when it sends nothing any more. */
export function createWorldLink(options: WorldLinkOptions, owner: WorldLinkOwner) {
  const { createConnection = createSseConnection } = options
  const { state, notice, setStatus } = owner.board
  let link: Link | null = null

  const silence = createSilenceWatch({
    now: owner.now,
    isProducerPaused: options.isProducerPaused,
    onSilent() {
      setStatus('stale')
      notice.raise('server', producerLivenessTimeoutMs)
    },
    onGivenUp: owner.onSilenceGivenUp,
  })

  function noteProducerActivity({ hasSnapshot }: Link): void {
    if (!hasSnapshot) return silence.stop()
    if (state.status === 'stale') setStatus('connected', null)
    silence.heard()
  }

  function awaitSnapshot(mine: Link): void {
    mine.hasSnapshot = false
    silence.stop()
  }

  function tearDown(failure?: unknown): void {
    if (failure) link?.fail(failure)
    else link?.settle(false)
    notice.streamClosed()
    silence.stop()
    link?.stream?.close()
    link = null
  }

  /**
   * Opens a new stream. The promise resolves to true when the first snapshot has landed. It resolves to false if the
   * stream is closed before that, or if the client has no access token. It rejects after a fatal failure, for example
   * if the backend refuses the token because the player was banned. After other failures, the connection retries, and
   * the promise stays pending.
   *
   * With `quiet`, `setError` is called for fatal failures only. With `returnOnPreStreamFailure`, the promise also
   * rejects if the backend can't be reached. The stream opens after `prepared`; if that rejects, so does the promise.
   */
  function connect(
    worldId: string,
    roleId: string,
    { quiet = false, returnOnPreStreamFailure = false, prepared = Promise.resolve() } = {},
  ): Promise<boolean> {
    tearDown()
    setStatus('connecting', null)
    return new Promise((settle, fail) => {
      const mine: Link = { stream: null, hasSnapshot: false, isReopened: false, settle, fail }
      link = mine

      const ifCurrent =
        <Args extends unknown[]>(handle: (...args: Args) => void) =>
        (...args: Args) => {
          if (link === mine && owner.shows(worldId, roleId)) handle(...args)
        }

      const land = (reason: SnapshotReason) =>
        ifCurrent((snapshot: unknown) => {
          owner.restoreSnapshot(snapshot, reason)
          mine.hasSnapshot = true
          noteProducerActivity(mine)
          setStatus('connected', null)
          void owner.refreshLogs(roleId, reason)
          if (mine.isReopened) options.onRealtimeReconnect?.(roleId)
          mine.isReopened = false
          settle(true)
        })

      function failed(failure: RealtimeFailure): void {
        awaitSnapshot(mine)
        const { message } = failure
        if (failure.appVersionStale) {
          options.onAppVersionStale()
          notice.raise('server')
          setStatus('disconnected', message)
        } else if (failure.sessionEnded) {
          setStatus('disconnected', message)
          settle(false)
        } else {
          if (!failure.fatal) notice.raise(failure.disruption)
          if (failure.fatal || !quiet) options.setError(apiErrorMessage(failure))
          else console.warn('SSE 暂不可用，等待自动重连', failure)
          setStatus(failure.fatal ? 'fatal' : 'disconnected', message)
          if (failure.fatal || (returnOnPreStreamFailure && failure.httpSnapshotFallbackAllowed)) fail(failure)
        }
      }

      prepared.catch((error: unknown) => link === mine && tearDown(error))

      mine.stream = createConnection({
        worldId,
        roleId,
        prepared,
        onConnected: land('sse-connected'),
        onResync: land('sse-resync'),
        onUpdate: ifCurrent((data: string) => {
          options.consumeUpdate(data)
          if (link === mine) noteProducerActivity(mine) // the update may have closed this stream
        }),
        onReconnect: ifCurrent(() => {
          mine.isReopened = true
          awaitSnapshot(mine)
          setStatus('connecting', null)
        }),
        onOpen: ifCurrent(notice.streamOpened),
        onError: ifCurrent(failed),
      })
    })
  }

  return { connect, tearDown }
}
