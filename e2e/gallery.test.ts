/** The kit as the browser shows it: every component, in both themes and languages. */
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { BrowserContextOptions } from 'playwright-core'
import { afterAll, describe, expect, test } from 'vitest'
import { serveDevPage } from '../dev/serve'
import { findViolations } from './accessibility'
import { openClient, type SIZES } from './client'

const gallery = await serveDevPage('gallery/index.html')
afterAll(() => gallery.close())

async function openGallery(query = '', size: keyof typeof SIZES = 'wide', options?: BrowserContextOptions) {
  const client = await openClient(`${gallery.address}?${query}`, size, options)
  await client.page.waitForSelector('[data-ready]', { state: 'attached' })
  await client.page.evaluate(() => document.fonts.ready)
  return client
}

test('no CSS property loses its value in the build', () => {
  const code = join(gallery.folder, 'code')
  const styles = readdirSync(code).filter((file) => file.endsWith('.css'))
  const lost = styles.flatMap((file) => readFileSync(join(code, file), 'utf8').match(/[{;][a-z-]+:[;}]/g) ?? [])
  expect([styles.length > 0, lost]).toEqual([true, []])
})

test.each([
  ['night', 'en', 'phone'],
  ['base', 'zh', 'wide'],
] as const)('the UI kit has no accessibility violations: theme %s, language %s, %s', async (theme, lang, size) => {
  const views = ['parts', 'long', 'icons', 'items', 'screens', 'entry'].map(async (view) => {
    const { page, shot } = await openGallery(`view=${view}&theme=${theme}&lang=${lang}`, size)
    await shot(`gallery-${view}-${theme}-${lang}-${size}`)
    return findViolations(page)
  })
  expect((await Promise.all(views)).flat()).toEqual([])
})

test.each(['parts', 'long', 'screens'])(
  'on the gallery page "%s", nothing is cut off when the text is twice as large',
  async (view) => {
    const { page, shot } = await openGallery(`view=${view}&text=200`, 'phone')
    const cut = await page.evaluate(() =>
      [...document.querySelectorAll('main *')]
        .filter((element) => !element.closest('.px-tabs__strip, .px-one-line, .px-sr-only'))
        .filter((element) => element.getBoundingClientRect().right > 375)
        .map((element) => element.className),
    )
    expect(cut).toEqual([])
    await shot(`gallery-${view}-text-200`)
  },
)

async function loadedLetters(lang: string): Promise<string[]> {
  const { page } = await openGallery(`view=column&lang=${lang}`, 'phone')
  const files = await page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => name))
  return files.flatMap((file) => /\/pixel-([a-z]+)[^/]*\.woff2$/.exec(file)?.[1] ?? [])
}

test('a page loads only the font files for the letters that it shows', async () => {
  expect(await loadedLetters('en')).toEqual(['latin'])
  expect(await loadedLetters('zh')).toContain('common')
})

test("the page's text uses a web font, whichever fonts the device has", async () => {
  const { page } = await openGallery('view=column')
  const faces = await page.evaluate(
    async () => (await document.fonts.load(getComputedStyle(document.body).font)).length,
  )
  expect(faces).toBeGreaterThan(0)
})

test('pixel art is not smoothed when scaled, except for small icons', async () => {
  const { page } = await openGallery('', 'phone', { deviceScaleFactor: 1.5 })
  const smoothed = await page.evaluate(() =>
    [...document.querySelectorAll('body, body *')]
      .filter((element) => !element.closest('.px-icon.size-sm, .px-icon.size-md'))
      .filter((element) => getComputedStyle(element).imageRendering !== 'pixelated')
      .map((element) => element.className),
  )
  expect(smoothed).toEqual([])
})

test('in forced-colors mode, all chosen controls have one background colour, and no other control has it', async () => {
  const { page } = await openGallery('', 'phone', { forcedColors: 'active' })
  const [chosen, others] = await page.evaluate(() =>
    ['true', 'false'].map((pressed) => {
      const controls = [...document.querySelectorAll(`.px-frame[aria-pressed=${pressed}]`)]
      return [...new Set(controls.map((control) => getComputedStyle(control).backgroundColor))]
    }),
  )
  expect(chosen).toHaveLength(1)
  expect(others).not.toContain(chosen![0])
})

test('rising prices are green in English, and red in Chinese', async () => {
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
  test('a confirm dialog takes the focus, keeps it, and returns it when closed', async () => {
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

  test('a confirm dialog keeps the focus while its buttons are disabled', async () => {
    const { page } = await openGallery()
    await page.clock.install()
    await page.clock.pauseAt(Date.now() + 60_000)
    await page.focus('[data-ask]')
    for (const key of ['Enter', 'Tab', 'Enter', 'Tab', 'Escape']) await page.keyboard.press(key)
    expect(await page.evaluate(() => document.activeElement?.matches('.px-confirm'))).toBe(true)
  })

  test("a select's list opens above or below, where there is room, and is as wide as the select", async () => {
    const { page, shot } = await openGallery('view=entry')
    await page.focus('[role=combobox]')
    await page.keyboard.press('ArrowDown')
    const [select, list] = await Promise.all(
      ['[role=combobox]', '[role=listbox]'].map((name) => page.locator(name).boundingBox()),
    )
    expect(list?.width).toBeCloseTo(select?.width ?? 0, 0)
    expect(list?.y).toBeGreaterThan((select?.y ?? 0) + (select?.height ?? 0))
    await shot('gallery-select')
    expect(await findViolations(page)).toEqual([])

    await page.evaluate(() =>
      document.querySelector('[role=combobox]')?.setAttribute('style', 'position:fixed;bottom:0'),
    )
    await page.keyboard.press('Escape')
    await page.keyboard.press('ArrowDown')
    const above = await page.locator('[role=listbox]').boundingBox()
    expect((above?.y ?? 0) + (above?.height ?? 0)).toBeLessThan(900 - 40)
  })
})

test("a select's list stays open after a click on a disabled option; a tap outside only closes the list", async () => {
  const { page } = await openGallery('', 'wide', { hasTouch: true })
  const [select, list] = [page.getByRole('combobox', { name: 'Street', exact: true }), page.getByRole('listbox')]
  await select.click()
  await page.getByRole('option', { disabled: true }).click({ force: true })
  expect(await list.count()).toBe(1)
  await page.getByRole('option', { name: 'Canal Walk' }).click()
  expect([await list.count(), await select.innerText()]).toEqual([0, expect.stringContaining('Canal Walk')])
  await select.click()
  const outside = page.getByRole('button', { name: 'Never' }).last()
  const isPressed = () => outside.getAttribute('aria-pressed')
  await outside.tap()
  expect([await list.count(), await isPressed()]).toEqual([0, 'false'])
  await outside.tap()
  expect(await isPressed(), 'the next tap counts').toBe('true')
})

test('widening the window turns the entry screen into a card and keeps what was typed', async () => {
  const { page } = await openGallery('view=entry', 'wide', { viewport: { width: 1023, height: 812 } })
  await page.getByLabel('E-mail').fill('finn@example.com')
  expect(await page.locator('.entry-street').count()).toBe(0)
  await page.setViewportSize({ width: 1024, height: 812 })
  await expect.poll(async () => (await page.locator('[data-px-art=panel]').boundingBox())?.width).toBe(680)
  expect(await page.getByLabel('E-mail').inputValue()).toBe('finn@example.com')
})

test('the phone column of a wide window stands at its right edge and fills its height', async () => {
  const { page } = await openGallery('view=column', 'wide', { viewport: { width: 1920, height: 1080 } })
  const box = (await page.locator('.px-phone-frame').boundingBox())!
  expect([box.y, box.x + box.width, box.height, box.width].map(Math.round)).toEqual([0, 1920, 1080, 499])
})

test('the phone frame grows with its window', async () => {
  const { page } = await openGallery('view=entry')
  const measure = () =>
    page.locator('.px-phone-frame').evaluate((frame) => new DOMMatrix(getComputedStyle(frame).transform).a)
  for (const [width, height, scale] of [
    [900, 1000, 1.192],
    [480, 900, 1], // a phone: the frame is its screen
    [481, 900, 1.069],
    [1000, 1800, 2], // never more than twice as large
  ] as const) {
    await page.setViewportSize({ width, height })
    await expect.poll(measure, { message: `${width} × ${height}` }).toBeCloseTo(scale, 3)
  }
})

test('the chosen tab comes into view, unless the player is scrolling', async () => {
  const { page } = await openGallery('', 'phone')
  const strip = page.locator('main .px-tabs__strip').first()
  const isInView = () =>
    strip.evaluate((element) => {
      const item = element.querySelector('[aria-pressed=true]')?.getBoundingClientRect()
      const view = element.getBoundingClientRect()
      return item !== undefined && item.left >= view.left && item.right <= view.right
    })
  const choose = (id: string) => strip.locator(`[data-tab-id=${id}]`).evaluate((tab: HTMLElement) => tab.click())
  await choose('none')
  await expect.poll(isInView).toBe(true)
  // The player counts as scrolling for half a second. A fixed time keeps this from ending too soon on a slow machine.
  await page.clock.setFixedTime(Date.now())
  await strip.dispatchEvent('wheel')
  await choose('today')
  expect(await isInView()).toBe(false)
})
