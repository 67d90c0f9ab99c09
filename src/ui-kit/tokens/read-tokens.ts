/** Reads the design tokens for code that draws without CSS, such as the scene, or that calculates sizes. */

const BODY_FONT =
  '"Fusion Pixel 12px Proportional SC", "Noto Sans SC Variable", "PingFang SC", "Microsoft YaHei", system-ui, sans-serif'
const PROBE_ID = '__px-token-probe__'

export type TokenTextStyle<More extends object = object> = More & {
  fontFamily: string
  fontSize: string // a CSS length
  color: string // computed by the browser, for example "rgb(244, 234, 213)"
}

export function readToken(name: string, fallback = '--px-text', otherwise = ''): string {
  if (typeof document === 'undefined') return otherwise
  const style = getComputedStyle(document.documentElement)
  return style.getPropertyValue(name).trim() || style.getPropertyValue(fallback).trim() || otherwise
}

export function readTokenNumber(name: string, fallback = '--px-size-0', otherwise = 0): number {
  const value = Number.parseFloat(readToken(name, fallback))
  return Number.isFinite(value) ? value : otherwise
}

/** Returns a token's colour as `rgb()` or `rgba()`. The browser converts it, in the style of a hidden element. */
export function resolveTokenColor(name: string, fallback = '--px-text', otherwise = 'rgb(244, 234, 213)'): string {
  if (typeof document === 'undefined' || !document.body) return readToken(name, fallback, otherwise)
  const probe = document.getElementById(PROBE_ID) ?? document.body.appendChild(makeProbe())
  probe.style.color = otherwise
  probe.style.color = `var(${name}, var(${fallback}, ${otherwise}))`
  return getComputedStyle(probe).color || otherwise
}

function makeProbe(): HTMLElement {
  const probe = document.createElement('div')
  probe.id = PROBE_ID
  probe.style.cssText = 'position: fixed; visibility: hidden; pointer-events: none; width: 0; height: 0'
  return probe
}

export const tokenFontFamily = (): string => readToken('--px-font-body', '--px-font-body', BODY_FONT)

/** Converts a hex or `rgb()` colour to 0xRRGGBB for the scene's engine, without alpha. */
export function cssColorToInt(color: string): number {
  const text = color.trim()
  const hex = /^#([\da-f]{3}|[\da-f]{6})$/i.exec(text)?.[1]
  if (hex) return Number.parseInt(hex.length === 3 ? hex.replace(/./g, '$&$&') : hex, 16)
  const [, red, green, blue] = /^rgba?\(\s*(\d+)[\s,]+(\d+)[\s,]+(\d+)/.exec(text) ?? []
  if (blue !== undefined) return Number(red) * 65_536 + Number(green) * 256 + Number(blue)
  return cssColorToInt(resolveTokenColor('--px-text'))
}

export const colorTokenToInt = (name: string, fallback = '--px-border'): number =>
  cssColorToInt(resolveTokenColor(name, fallback))

interface TextTokens {
  sizeToken?: string
  colorToken?: string
}

export function tokenTextStyle<More extends object>(
  tokens: TextTokens & More,
): TokenTextStyle<Omit<More, keyof TextTokens>> {
  const { sizeToken = '--px-text-12', colorToken = '--px-text', ...more } = tokens
  return {
    ...more,
    fontFamily: tokenFontFamily(),
    fontSize: readToken(sizeToken, '--px-text-12', '12px'),
    color: resolveTokenColor(colorToken),
  }
}
