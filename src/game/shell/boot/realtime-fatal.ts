import { computed, type ComputedRef, onUnmounted, watch } from 'vue'
import { abortableSleep } from '@/app/http/retry'
import { getAccessToken } from '@/app/session/session'
import { checkForNewVersion, reloadRetryDelays } from '@/app/start/version-reload'
import { errorDimensions, trackEvent } from '@/app/telemetry/analytics'
import { reportMessage } from '@/app/telemetry/crash-reports'
import { errorTemplate } from '@/app/telemetry/fingerprints'
import { useGameStore } from '@/game/core/stores/game-store'
import { useGameAddress } from './game-address'

/**
 * Returns the message of a fatal connection failure, or null. Reports the failure, unless this client is outdated or
 * the session has ended.
 */
export function useRealtimeFatal(): ComputedRef<string | null> {
  const game = useGameStore()
  const { worldId, roleId } = useGameAddress()
  let fatalGeneration = 0
  let hasLeft = false

  const fatalMessage = computed(() => {
    const { status, lastError } = game.realtimeDebugState
    return status === 'fatal' ? game.error || lastError || 'unknown' : null
  })

  async function handleRealtimeFatal(message: string, firstMessage: string): Promise<void> {
    const tags = { world_id: worldId.value || null, role_id: roleId.value || null }
    trackEvent('realtime.fatal', { ...tags, ...errorDimensions(message, 'realtime_fatal') })
    if (game.appVersionOutdated || getAccessToken() === null) return
    const extra = {
      message,
      first_message: firstMessage === message ? null : firstMessage,
      realtime_status: game.realtimeDebugState.status,
      last_snapshot_reason: game.realtimeDebugState.lastSnapshotReason,
    }
    const generation = ++fatalGeneration
    for (const delay of reloadRetryDelays()) {
      if (delay) await abortableSleep(delay)
      if (hasLeft) break // report now: the check below could reload another screen
      if (generation !== fatalGeneration || (await checkForNewVersion())) return
    }
    const template = errorTemplate(message)
    reportMessage(`实时连接致命错误: ${template}`, {
      stage: 'realtime_fatal',
      errorClass: 'bug',
      level: 'error',
      fingerprint: ['realtime-fatal', template],
      tags,
      extra,
    })
  }

  watch(fatalMessage, (first, before) => {
    // Waits for the next task, because the store may still replace the message with a better one.
    if (first && !before) setTimeout(() => handleRealtimeFatal(fatalMessage.value ?? first, first))
  })
  onUnmounted(() => (hasLeft = true))

  return fatalMessage
}
