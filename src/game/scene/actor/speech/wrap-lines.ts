/** Breaks speech into the few lines of a bubble: between words, or in Chinese between characters. */

const MOST_LINES = 3

// What a reader sees as one character: a flag, or a letter or emoji with everything that is joined to it.
const CHARACTER = /\p{RI}{2}|[^](?:\p{M}|\p{Emoji_Modifier}|[\u{e0020}-\u{e007f}]|\u200d[^])*/gu
const STANDS_ALONE =
  /^[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}\p{Extended_Pictographic}\p{RI}，。、！？；：）》」』…]/u
const NEVER_FIRST = /^[，。、！？；：）》」』”’…～—,.!?;:)%~]/
const NEVER_LAST = /^[（《「『“‘(]/

const charactersOf = (text: string): string[] => text.match(CHARACTER) ?? []

function mayBreakBetween(before: string, after: string): boolean {
  if (before === ' ') return true
  if (after === ' ' || NEVER_FIRST.test(after) || NEVER_LAST.test(before)) return false
  return STANDS_ALONE.test(before) || STANDS_ALONE.test(after)
}

/** Splits a paragraph wherever a line may break. Each part includes the space after it. */
function wordsOf(paragraph: string): string[] {
  const words: string[] = []
  charactersOf(paragraph).forEach((character, i, all) => {
    if (i === 0 || mayBreakBetween(all[i - 1]!, character)) words.push(character)
    else words[words.length - 1] += character
  })
  return words
}

function* linesOf(text: string, fits: (line: string) => boolean): Generator<string> {
  for (const paragraph of text.trim().split(/\s*\n\s*/)) {
    let line = ''
    const whole = paragraph.replace(/\s+/g, ' ')
    // Tries the whole paragraph first: most are short, and measuring is the slow part.
    for (const word of fits(whole) ? [whole] : wordsOf(whole)) {
      for (const piece of fits(word.trimEnd()) ? [word] : charactersOf(word)) {
        if (line && !fits((line + piece).trimEnd())) {
          yield line.trimEnd()
          line = ''
        }
        line += piece
      }
    }
    yield line.trimEnd()
  }
}

export function wrapLines(text: string, fits: (line: string) => boolean): string[] {
  const lines: string[] = []
  for (const line of linesOf(text, fits)) {
    if (lines.length === MOST_LINES) return [...lines.slice(0, -1), trailOff(lines.at(-1)!, fits)]
    lines.push(line)
  }
  return lines
}

function trailOff(line: string, fits: (line: string) => boolean): string {
  const characters = charactersOf(line)
  const cut = () => `${characters.join('').trimEnd()}…`
  while (characters.length > 0 && !fits(cut())) characters.pop()
  return cut()
}
