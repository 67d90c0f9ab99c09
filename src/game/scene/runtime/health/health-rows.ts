/** The rows of the developers' panel about connection and playback. Their texts aren't translated. */
import { isRecentTimestamp, realtimeDebugCounters } from '@/game/core/stores/game/health-counters'

interface HealthRow {
  text: string
  isBad: boolean
}

const seconds = (ms: number): number => Math.round(ms / 1000)

export function healthRows(
  now: number,
  logsUpdatedAt: number | null,
  backlog: { pending: number; oldestAgeMs: number },
): HealthRow[] {
  const {
    reconnects,
    seqGaps,
    hardResets,
    lastHardResetReason: reason,
    invisibleRoles,
    ...more
  } = realtimeDebugCounters
  const failure = more.lastPlaybackFailureMsg.slice(0, 44)
  const logAge = logsUpdatedAt ? now - logsUpdatedAt : null
  return [
    {
      text: `流 ${reconnects}重连 ${seqGaps}漏号 ${hardResets}重置${reason && ` (${reason})`}`,
      isBad: isRecentTimestamp(more.lastSeqGapAt) || (reconnects > 1 && isRecentTimestamp(more.lastReconnectAt)),
    },
    {
      text: `演出失败 ${more.playbackFailures}${failure && `：${failure}`}`,
      isBad: isRecentTimestamp(more.lastPlaybackFailureAt),
    },
    ...(invisibleRoles.length > 0 ? [{ text: `隐身人 ${invisibleRoles.join('、')}`, isBad: true }] : []),
    {
      text: `包 ${more.packets} · 日志 ${logAge === null ? '未刷新' : `${seconds(logAge)}s前`}`,
      isBad: isRecentTimestamp(more.lastPacketAt, 30_000) && logAge !== null && logAge > 60_000,
    },
    { text: `积压 ${backlog.pending}段 · 最老 ${seconds(backlog.oldestAgeMs)}s`, isBad: backlog.oldestAgeMs > 30_000 },
  ]
}
