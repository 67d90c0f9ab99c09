/** Anything can be thrown: its text and its name, for logs and reports. What a player reads is `http/error-text.ts`. */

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
