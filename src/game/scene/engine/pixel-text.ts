/** Keeps texts in a pixel font sharp: rounds their baseline, width and height up to whole pixels. */

interface FontMetrics {
  ascent: number
  descent: number
  fontSize: number // the engine uses it as the line height
}

interface SizedText {
  width: number
  height: number
  setFixedSize(width: number, height: number): unknown
  setText(text: string): unknown
}

/** The highest and the lowest letters. None is Chinese: those are no higher, and would load other parts of the font. */
export const fontMetricsSample = '|MÉqgy'
const measured = new Map<string, FontMetrics>()

/** Measures a font, for the `metrics` of a text style. */
export function pixelTextMetrics(fontFamily: string, sizePx: number): FontMetrics {
  const font = `${sizePx}px ${fontFamily}`
  const metrics = measured.get(font) ?? measure(font)
  measured.set(font, metrics)
  return { ...metrics } // a copy, so that callers can't change the stored object
}

function measure(font: string): FontMetrics {
  const context = document.createElement('canvas').getContext('2d')
  if (!context) throw new Error('[pixelTextStyle] 无法创建 2d canvas context 量字体')
  context.font = font
  const box = context.measureText(fontMetricsSample)
  const ascent = Math.ceil(box.actualBoundingBoxAscent)
  const descent = Math.ceil(box.actualBoundingBoxDescent)
  return { ascent, descent, fontSize: ascent + descent }
}

export const forgetFontMetrics = (): void => measured.clear()

export function fixTextSize<Text extends SizedText>(text: Text): Text {
  const { width, height } = text
  if (!Number.isInteger(width) || !Number.isInteger(height)) text.setFixedSize(Math.ceil(width), Math.ceil(height))
  return text
}

export function replaceTextFixed<Text extends SizedText>(text: Text, content: string): Text {
  text.setFixedSize(0, 0)
  text.setText(content)
  return fixTextSize(text)
}
