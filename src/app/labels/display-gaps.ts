import { reportMessage } from '@/app/telemetry/crash-reports'

/** Reports a key that is missing in a screen's table. `scope` names the table, such as `feed.record_tone`. */
export function reportDisplayGap(scope: string, key: unknown): void {
  const message = `[display-gap] ${scope} 未登记: ${String(key)}`
  console.error(message)
  reportMessage(message, {
    stage: 'display_gap',
    errorClass: 'bug',
    level: 'warning',
    fingerprint: ['display-gap', scope, String(key)],
    tags: { gap_scope: scope, gap_key: String(key) },
  })
}

/** Throws for a value that this client doesn't know, so that the fault is reported and nothing wrong is shown. */
export function uncovered(what: string, value: unknown): never {
  throw new Error(`未覆盖的${what}: ${String(value)}`)
}
