/** When something happened in the real world, by the backend's clock. It means UTC where it names no zone. */
export function parseServerTime(text: string | null | undefined): Date | null {
  if (!text) return null
  const date = new Date(/(Z|[+-]\d\d:?\d\d)$/.test(text) ? text : `${text}Z`)
  return Number.isNaN(date.getTime()) ? null : date
}

/** For records that say when they were made. */
export const isSince =
  (time: number) =>
  ({ created_at }: { created_at: string }): boolean =>
    (parseServerTime(created_at)?.getTime() ?? 0) >= time
