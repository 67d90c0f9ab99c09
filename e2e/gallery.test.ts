/** The kit as the browser shows it: every component, in both themes and languages. */
import { mkdtempSync, readdirSync, readFileSync, rmSync, symlinkSync } from 'node:fs'
import { createRequire } from 'node:module'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import type { AxeResults, RunOptions } from 'axe-core'
import type { Page } from 'playwright-core'
import { build, preview } from 'vite'
import { afterAll, describe, expect, test } from 'vitest'
import { openClient, type SIZES } from './client'

const folder = mkdtempSync(join(tmpdir(), 'gallery-'))
await build({
  publicDir: false,
  logLevel: 'error',
  build: { outDir: folder, emptyOutDir: true, assetsDir: 'code', rollupOptions: { input: 'dev/gallery/index.html' } },
})
symlinkSync(resolve('public/assets'), join(folder, 'assets'))
const server = await preview({ build: { outDir: folder }, preview: { port: 0, host: '127.0.0.1' }, logLevel: 'error' })
afterAll(async () => {
  await server.close()
  rmSync(folder, { recursive: true })
})

async function openGallery(query = '', size: keyof typeof SIZES = 'wide') {
  const client = await openClient(`${server.resolvedUrls?.local[0]}dev/gallery/?${query}`, size)
  client.expected.push(/status of 404/) // whether every picture is there is for the shipped pages to show
  await client.page.waitForSelector('[data-ready]', { state: 'attached' })
  await client.page.evaluate(() => document.fonts.ready)
  return client
}

test('no style loses its value on the way into the build', () => {
  const code = join(folder, 'code')
  const styles = readdirSync(code).filter((file) => file.endsWith('.css'))
  const lost = styles.flatMap((file) => readFileSync(join(code, file), 'utf8').match(/[{;][a-z-]+:[;}]/g) ?? [])
  expect([styles.length > 0, lost]).toEqual([true, []])
})

declare const axe: { run(context: Document, options: RunOptions): Promise<AxeResults> }
const checker = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8')

async function findViolations(page: Page): Promise<string[]> {
  await page.evaluate(checker)
  return page.evaluate(async () => {
    const { violations } = await axe.run(document, { resultTypes: ['violations'] })
    return violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`))
  })
}

test.each([
  ['night', 'en', 'phone'],
  ['base', 'zh', 'wide'],
] as const)('everyone can use the kit: %s, %s, %s', async (theme, lang, size) => {
  const views = ['parts', 'icons', 'screens', 'entry'].map(async (view) => {
    const { page, shot } = await openGallery(`view=${view}&theme=${theme}&lang=${lang}`, size)
    await shot(`gallery-${view}-${theme}-${lang}-${size}`)
    return findViolations(page)
  })
  expect((await Promise.all(views)).flat()).toEqual([])
})

test('nothing is cut off at the side when the text is twice as large', async () => {
  const { page, shot } = await openGallery('text=200', 'phone')
  const cut = await page.evaluate(() =>
    [...document.querySelectorAll('.gallery__column *')]
      .filter((element) => !element.closest('.px-tabs__strip, .px-one-line, .px-sr-only'))
      .filter((element) => element.getBoundingClientRect().right > innerWidth)
      .map((element) => element.className),
  )
  expect(cut).toEqual([])
  await shot('gallery-text-200')
})

async function loadedLetters(lang: string): Promise<string[]> {
  const { page } = await openGallery(`view=screens&lang=${lang}`, 'phone')
  const files = await page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => name))
  return files.flatMap((file) => /\/pixel-([a-z]+)[^/]*\.woff2$/.exec(file)?.[1] ?? [])
}

test('a page loads only the letters it shows', async () => {
  expect(await loadedLetters('en')).toEqual(['latin'])
  expect(await loadedLetters('zh')).toContain('common')
})

test('prices rise in green in English, and in red in Chinese', async () => {
  const { page } = await openGallery('theme=base')
  const colors = await page.evaluate(() =>
    ['en', 'zh'].map((locale) => {
      document.documentElement.dataset.locale = locale
      return getComputedStyle(document.documentElement).getPropertyValue('--px-market-up')
    }),
  )
  expect(colors).toEqual(['#6fa85f', '#e06a55'])
})

describe('by keyboard', () => {
  test('a question takes the focus, keeps it, and gives it back', async () => {
    const { page } = await openGallery()
    const focused = () => page.evaluate(() => document.activeElement?.textContent?.trim())
    await page.focus('[data-ask]')
    await page.keyboard.press('Enter')
    const heard: (string | undefined)[] = [await focused()]
    for (const key of ['Tab', 'Tab', 'Shift+Tab', 'Escape']) {
      await page.keyboard.press(key)
      heard.push(await focused())
    }
    expect(heard).toEqual(['Cancel', 'Leave', 'Cancel', 'Leave', 'Leave …'])
  })

  test('a list opens where there is room, at the size of its select', async () => {
    const { page, shot } = await openGallery('view=entry')
    await page.focus('[role=combobox]')
    await page.keyboard.press('ArrowDown')
    const [select, list] = await Promise.all(
      ['[role=combobox]', '[role=listbox]'].map((name) => page.locator(name).boundingBox()),
    )
    expect(list?.width).toBeCloseTo(select?.width ?? 0, 0)
    expect(list?.y).toBeGreaterThan((select?.y ?? 0) + (select?.height ?? 0))
    await shot('gallery-select')

    await page.evaluate(() =>
      document.querySelector('[role=combobox]')?.setAttribute('style', 'position:fixed;bottom:0'),
    )
    await page.keyboard.press('Escape')
    await page.keyboard.press('ArrowDown')
    const above = await page.locator('[role=listbox]').boundingBox()
    expect((above?.y ?? 0) + (above?.height ?? 0)).toBeLessThan(900 - 40)
  })
})

test('the phone frame grows with its window', async () => {
  const { page } = await openGallery('view=entry')
  const measure = () =>
    page.locator('.px-phone-frame').evaluate((frame) => new DOMMatrix(getComputedStyle(frame).transform).a)
  for (const [width, height, scale] of [
    [900, 1000, 1.192],
    [430, 900, 1], // a phone: the frame is its screen
    [431, 900, 1.064],
    [1000, 1800, 2], // never more than twice
  ] as const) {
    await page.setViewportSize({ width, height })
    await expect.poll(measure, { message: `${width} × ${height}` }).toBeCloseTo(scale, 3)
  }
})

test('the chosen tab comes into view, unless the player is scrolling', async () => {
  const { page } = await openGallery('', 'phone')
  const strip = page.locator('.gallery__column .px-tabs__strip').first()
  const isInView = () =>
    strip.evaluate((element) => {
      const item = element.querySelector('[aria-pressed=true]')?.getBoundingClientRect()
      const view = element.getBoundingClientRect()
      return item !== undefined && item.left >= view.left && item.right <= view.right
    })
  const choose = (id: string) => strip.locator(`[data-tab-id=${id}]`).evaluate((tab: HTMLElement) => tab.click())
  await choose('none')
  await expect.poll(isInView).toBe(true)
  await strip.dispatchEvent('wheel')
  await choose('today')
  expect(await isInView()).toBe(false)
})
