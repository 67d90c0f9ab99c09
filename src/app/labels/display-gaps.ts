import { reportMessage } from '@/app/telemetry/crash-reports'

/**
 * Reports a value for which the client has no label, icon or colour. `scope` names the table that lacks the value, such
 * as `feed.record_tone`.
 */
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

/** Throws for a value that this client doesn't know. A reported error is better than a wrong text on the screen. */
export function uncovered(what: string, value: unknown): never {
  throw new Error(`未覆盖的${what}: ${String(value)}`)
}
