/** Checks what must hold for every screen: its texts, width and accessibility. Also saves a picture. */
import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { pixelFont } from '../../art/fonts/family'
import { findViolations } from '../accessibility'
import type { Client } from '../client'

/** Defects don't stop the test, so that one run lists all of them. The picture is `.shots/<name>.png`. */
export async function checkScreen(client: Client, name: string): Promise<void> {
  const { page, expected, shot } = client
  const defects = [...(await findWordingDefects(page)), ...(await findTooWide(page)), ...(await findViolations(page))]
  await shot(name)
  const unexpected = defects.filter((defect) => !expected.some((pattern) => pattern.test(defect)))
  expect.soft([name, ...unexpected]).toEqual([name])
}

const SLIPS: [defect: string, found: RegExp][] = [
  ['a key in place of a text', /(?<![\w@./-])[a-z]\w*(\.[a-z_]\w*)+(?![\w@/-])/],
  ['a value that is none', /\b(undefined|null|NaN|Infinity)\b|\[object \w+\]|Invalid Date/],
  ['a placeholder', /\{\w*\}/],
]

interface Wording {
  text: string
  drawn: boolean // in the page's own font; other texts are read aloud, or drawn by the browser
}

export async function findWordingDefects(page: Page): Promise<string[]> {
  const { glyphs } = pixelFont()
  const lacksGlyph = (character: string) => !glyphs.has(character.codePointAt(0)!) && !/[\s\p{Cf}]/u.test(character)
  return (await readWording(page)).flatMap(({ text, drawn }) => [
    ...SLIPS.filter(([, slip]) => slip.test(text)).map(([defect]) => `${defect}: ${text}`),
    ...(drawn ? [...text].filter(lacksGlyph).map((character) => `not in the font: ${character} in ${text}`) : []),
  ])
}

/** All texts and labels of the page, without what players have typed into fields. */
const readWording = (page: Page): Promise<Wording[]> =>
  page.evaluate(() => {
    const shown = [...document.body.querySelectorAll('*')].filter(
      (element) => !element.matches('script, style, noscript') && element.checkVisibility({ visibilityProperty: true }),
    )
    const texts = shown.flatMap((element) =>
      [...element.childNodes].filter((node) => node.nodeType === Node.TEXT_NODE).map((node) => node.nodeValue ?? ''),
    )
    const labels = ['aria-label', 'aria-description', 'aria-valuetext', 'alt', 'title'].flatMap((name) =>
      shown.map((element) => element.getAttribute(name) ?? ''),
    )
    const hints = shown.map((element) => element.getAttribute('placeholder') ?? '')
    return [
      ...[...texts, ...hints].map((text) => ({ text: text.trim(), drawn: true })),
      ...labels.map((text) => ({ text: text.trim(), drawn: false })),
    ].filter(({ text }) => text)
  })

/** Elements that reach beyond the window, except scrolling and decorative ones. Of nested ones, only the outermost. */
export const findTooWide = (page: Page): Promise<string[]> =>
  page.evaluate(() => {
    const scrolls = (element: Element | null): boolean =>
      element !== null && (/auto|scroll/.test(getComputedStyle(element).overflowX) || scrolls(element.parentElement))
    const isTooWide = (element: Element): boolean => {
      const { left, right, width } = element.getBoundingClientRect()
      if (width <= 1 || (left >= -1 && right <= innerWidth + 1)) return false
      if (element.closest('svg, canvas, .px-sr-only, [aria-hidden=true]') || scrolls(element.parentElement))
        return false
      return element.checkVisibility({ visibilityProperty: true })
    }
    return [...document.body.querySelectorAll('*')]
      .filter((element) => isTooWide(element) && !(element.parentElement && isTooWide(element.parentElement)))
      .map((element) => `wider than the window: ${element.outerHTML.slice(0, 160)}`)
  })
