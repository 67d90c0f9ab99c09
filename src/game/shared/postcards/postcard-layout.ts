/** The layout of an exported postcard, in pixels. The finished picture is twice as large. */

type Measure = (text: string) => number

export const CARD_WIDTH = 212
export const PHOTO = { at: 10, size: 192 }
export const TEXT = { left: 12, width: 188, lineHeight: 20 }
export const SCENE_TOP = 212
export const TEXT_TOP = 232

/**
 * Breaks between any two characters, not only at spaces. An empty paragraph yields no line.
 */
function wrapPostcardText(text: string, width: number, measure: Measure): string[] {
  return text.split(/\r\n|[\r\n]/).flatMap((paragraph) => {
    const lines: string[] = []
    let line = ''
    for (const character of paragraph) {
      // The check for a non-empty `line` lets a character wider than the card stand alone instead
      // of pushing an empty line.
      if (line && measure(line + character) > width) {
        lines.push(line)
        line = ''
      }
      line += character
    }
    return line ? [...lines, line] : lines
  })
}

/**
 * With 10 pixels a character and a width of 50, "abcdefgh" becomes "abcd…". An ellipsis already at
 * the end isn't doubled.
 */
export function fitWithEllipsis(text: string, width: number, measure: Measure): string {
  if (measure(text) <= width) return text
  const rest = Array.from(text.replace(/…$/, ''))
  while (rest.length && measure(`${rest.join('')}…`) > width) rest.pop()
  return `${rest.join('')}…`
}

export function postcardLayout(text: string, measure: Measure) {
  const lines = wrapPostcardText(text, TEXT.width, measure)
  // Two lines put the signature at 232 + 40 + 6 = 278, and the height is 306.
  const signatureTop = TEXT_TOP + (lines.length ? TEXT.lineHeight * lines.length + 6 : 0)
  return { lines, signatureTop, height: signatureTop + 28 }
}
