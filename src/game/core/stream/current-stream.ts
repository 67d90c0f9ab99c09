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

/** What the link needs of the session that brings it back. */
interface WorldLinkOwner {
  board: RealtimeStatusBoard
  now(): number
  shows(worldId: string, roleId: string): boolean
  restoreSnapshot(snapshot: unknown, reason: SnapshotReason): void // whole, or throws
  refreshLogs(roleId: string, reason: SnapshotReason): Promise<void>
  onSilenceGivenUp(): void
}

/** One stream, from its opening to its end. Another one replaces it whole, and what it still says then does nothing. */
interface Link {
  stream: StreamConnection | null // null only while it is being made
  hasSnapshot: boolean // one has landed since it was last open
  isReopened: boolean // by itself, after a failure; until a snapshot lands
  settle(landed: boolean): void // ends the connect that opened it; only the first answer counts
  fail(error: unknown): void // does so too
}

/** Holds the one event stream of a world and its viewer, and notices when that says nothing any more. */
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

  /** Whoever waits for the stream to connect gets the failure, or learns that it came to nothing. */
  function tearDown(failure?: RealtimeFailure): void {
    if (failure) link?.fail(failure)
    else link?.settle(false)
    notice.streamClosed()
    silence.stop()
    link?.stream?.close()
    link = null
  }

  /**
   * Opens a new stream. True once a snapshot has landed, false when something newer took over or the session ended.
   * While the stream keeps failing without being fatal this waits, as the connection retries by itself. `quiet`: the
   * player is told of fatal failures only. `returnOnPreStreamFailure`: fails at once for lack of network, too.
   */
  function connect(
    worldId: string,
    roleId: string,
    { quiet = false, returnOnPreStreamFailure = false } = {},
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

      mine.stream = createConnection({
        worldId,
        roleId,
        onConnected: land('sse-connected'),
        onResync: land('sse-resync'),
        onUpdate: ifCurrent((data: string) => {
          options.consumeUpdate(data)
          if (link === mine) noteProducerActivity(mine) // the update may have been its last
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
