/** Parses a real-world time that the backend has sent. A time without a zone is UTC. */
export function parseServerTime(text: string | null | undefined): Date | null {
  if (!text) return null
  const date = new Date(/(Z|[+-]\d\d:?\d\d)$/.test(text) ? text : `${text}Z`)
  return Number.isNaN(date.getTime()) ? null : date
}

export const isSince =
  (time: number) =>
  ({ created_at }: { created_at: string }): boolean =>
    (parseServerTime(created_at)?.getTime() ?? 0) >= time
