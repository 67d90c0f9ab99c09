/*
 * Turns a change in money or percent into a short text with an arrow and a sign. Each input is
 * first made a finite number, then split into a direction, which picks the arrow and sign, and a
 * size without sign, which is formatted.
 */
import { toFiniteNumber } from '@/app/format/arithmetic'
import { marketDirection } from '@/app/format/market-direction'
import { formatCompactMoney } from './price-texts'

const ARROWS = { up: '▲', down: '▼', flat: '■' }
const SIGNS = { up: '+', down: '-', flat: '' }

const directionOf = (value: unknown) => marketDirection(toFiniteNumber(value))
const sizeOf = (value: unknown) => Math.abs(toFiniteNumber(value))

/**
 * The sign goes before the currency symbol, as in `-$12.5k`, which is why the amount is formatted
 * without one.
 */
const formatSignedCompactMoney = (value: unknown): string =>
  SIGNS[directionOf(value)] + formatCompactMoney(sizeOf(value))

/** A value that rounds to 0 has no sign. */
export function formatSignedPercent(value: unknown): string {
  // Rounding comes before the sign is chosen: -0.04 becomes `0.0`, which counts as zero.
  const size = sizeOf(value).toFixed(1)
  return `${Number(size) ? SIGNS[directionOf(value)] : ''}${size}%`
}

const changeArrow = (value: unknown): string => ARROWS[directionOf(value)]

export const formatSignedChangeWithArrow = (value: unknown): string =>
  `${changeArrow(value)} ${formatSignedCompactMoney(value)}`

export const formatPercentChangeWithArrow = (value: unknown): string =>
  `${changeArrow(value)} ${formatSignedPercent(value)}`

export const marketDirectionClass = (change: number) => `is-${marketDirection(change)}` as const
