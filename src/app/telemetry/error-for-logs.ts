/** Text and name of any thrown value, for logs, reports and operators. `http/error-text.ts` has the players' texts. */

export function errorText(value: unknown): string {
  if (value instanceof Error) return value.message
  if (typeof value === 'string') return value
  if (value === undefined || value === null) return 'unknown'
  try {
    return JSON.stringify(value) ?? String(value)
  } catch {
    return String(value)
  }
}

export function errorName(value: unknown): string {
  if (value instanceof Error) return value.name || value.constructor.name
  if (typeof value === 'string') return 'StringError'
  if (value === undefined || value === null) return 'UnknownError'
  return `${typeof value}Error`
}
