/**
 * JavaScript engines and processors differ in the last digit of these functions, and that digit can decide whether a
 * pixel is drawn. So the results are rounded to fewer digits, and every machine draws the same pictures.
 */
const STEPS = 0x1000_0000
const steady = (value: number): number => Math.round(value * STEPS) / STEPS

export const sin = (angle: number): number => steady(Math.sin(angle))
export const cos = (angle: number): number => steady(Math.cos(angle))
export const atan2 = (y: number, x: number): number => steady(Math.atan2(y, x))
export const power = (base: number, exponent: number): number => steady(Math.pow(base, exponent))
/** A square root is exact to the last digit on every machine; Math.hypot is not. */
export const hypot = (x: number, y: number): number => Math.sqrt(x * x + y * y)
