/*
 * Supplies the names and number texts for places, routes and travel times on the city page.
 * Figures that were never collected get their own text, distinct from a day on which nobody
 * travelled.
 */
import { clampPercent } from '@/admin/charts/chart-geometry'
import { entityLabel, enumLabel } from '@/app/labels/enum-labels'
import { NOT_COLLECTED, oneDecimal } from '../report/numbers'

type Figure = number | null | undefined

export const placeLabel = (id: string) => entityLabel('Place', id)
export const placeTypeLabel = (type: string) => enumLabel('PlaceType', type)
export const interactionKindLabel = (kind: string) => enumLabel('RoleInteractionKind', kind)

/**
 * Returns 0 instead of dividing by a maximum of zero.
 */
export const barPercent = (value: number, maximum: number): number =>
  maximum > 0 ? clampPercent((value / maximum) * 100) : 0

export const formatMinutes = (minutes: Figure): string =>
  typeof minutes === 'number' ? `${oneDecimal(Math.round(minutes))} 分钟` : NOT_COLLECTED

export function formatMinutesPerTrip(minutes: Figure, trips: Figure): string {
  // Zero trips is a collected figure and gets its own text below; 100 minutes for 3 trips give
  // 33.3.
  if (typeof minutes !== 'number' || typeof trips !== 'number') return NOT_COLLECTED
  return trips ? `${oneDecimal(minutes / trips)} 分钟/次` : '当日无已完成出行'
}

export function travelPairLabel(id: string): string {
  const at = id.indexOf('>')
  // Covers an id without a separator (-1), one without a start (0) and one without an end.
  if (at < 1 || at === id.length - 1) throw new Error(`无效的出行 OD id: ${id}`)
  return `${placeLabel(id.slice(0, at))} → ${placeLabel(id.slice(at + 1))}`
}
