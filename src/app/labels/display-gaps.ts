import { reportMessage } from '@/app/telemetry/crash-reports'

/** Notes that a screen met a key its table lacks. `scope` names the table, such as `feed.record_tone`. */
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

/** Nothing is guessed: a kind that this client does not know is a fault to report. */
export function uncovered(what: string, value: unknown): never {
  throw new Error(`未覆盖的${what}: ${String(value)}`)
}
