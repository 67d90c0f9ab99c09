import { formatClock, formatGameDay } from '@/app/format/times'

/** For example "Day 12 20:00 – 22:00". */
export const concertTimeRange = ({ starts_at, closes_at }: { starts_at: string; closes_at: string }): string =>
  `${formatGameDay(starts_at)} – ${formatClock(closes_at)}`
