/** Checks a page for accessibility violations, and for elements that large text pushes out of the window. */
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import type { AxeResults, RunOptions } from 'axe-core'
import type { Page } from 'playwright-core'

declare const axe: { run(context: Document, options: RunOptions): Promise<AxeResults> }
const checker = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8')

export async function findViolations(page: Page): Promise<string[]> {
  if (!(await page.evaluate(() => 'axe' in window))) await page.evaluate(checker) // large, so add it only once
  return page.evaluate(async () => {
    const nextFrame = () => new Promise(requestAnimationFrame)
    // a page that has just become scrollable gets its tab stop a frame later
    for (let frame = 0; frame < 3; frame++) await nextFrame()
    const { violations } = await axe.run(document, { resultTypes: ['violations'] })
    return violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`))
  })
}

/** Finds elements that reach beyond the window's right edge when the text is twice as large. */
export const findCutOff = (page: Page): Promise<string[]> =>
  page.evaluate(() => {
    const root = document.documentElement
    const sizes = [12, 13, 14, 15, 16, 18, 20, 22, 24, 28, 32, 36]
    for (const size of sizes) root.style.setProperty(`--px-text-${size}`, `${2 * size}px`)
    const cut = [...document.querySelectorAll('.screen-shell *')]
      .filter((element) => !element.closest('.px-sr-only, .px-one-line, .px-tabs__strip, [aria-hidden=true]'))
      .filter((element) => element.getBoundingClientRect().right > innerWidth)
      .map((element) => element.outerHTML.slice(0, 120))
    for (const size of sizes) root.style.removeProperty(`--px-text-${size}`)
    return cut
  })
