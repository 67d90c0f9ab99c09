import { shallowRef } from 'vue'
import { PROTOCOL_VERSION } from '@/app/http/protocol-version'
import { checkForNewVersion } from '@/app/start/version-reload'
import { reportMessage } from '@/app/telemetry/crash-reports'
import { RealtimeFailure } from '../../stream/connection-failure'

const PATIENCE = 60_000 // ms; a deployment replaces backend and client within this time

/** Looks for a newer client when the page's protocol differs from the backend's. Gives up after a minute. */
export function createVersionWatch(giveUp: (failure: RealtimeFailure) => void) {
  const appVersionOutdated = shallowRef(false)
  let staleSince: number | null = null
  let generation = 0 // incremented by `reset`, so that a check from before it doesn't give up

  return {
    appVersionOutdated,

    async noteStale(): Promise<void> {
      const now = Date.now()
      staleSince ??= now
      const staleFor = now - staleSince
      const mine = generation
      const isReloading = await checkForNewVersion()
      if (mine !== generation || isReloading || staleFor < PATIENCE) return
      if (!appVersionOutdated.value) {
        appVersionOutdated.value = true
        reportMessage('实时协议版本与页面不一致，且没有新版本可刷新', {
          stage: 'realtime_protocol_mismatch',
          errorClass: 'environment',
          fingerprint: ['realtime-protocol-mismatch'],
          extra: { page_protocol_version: PROTOCOL_VERSION, stale_for_ms: staleFor },
        })
      }
      giveUp(new RealtimeFailure('页面版本过旧，换不到与服务端一致的新版本', { fatal: true, appVersionStale: true }))
    },

    reset(): void {
      appVersionOutdated.value = false
      staleSince = null
      generation += 1
    },
  }
}
