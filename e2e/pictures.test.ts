/** The page /dev/pictures/: every group of pictures is complete, and animations run. */
import type { Page } from 'playwright-core'
import { afterAll, expect, test } from 'vitest'
import { serveDevPage } from '../dev/serve'
import { openClient } from './client'

const server = await serveDevPage('pictures/index.html')
afterAll(() => server.close())

/** Finds parts whose first frame is empty: a file is missing, or is cut in the wrong place. */
const emptyParts = (page: Page) =>
  page.evaluate(async () => {
    const context = new OffscreenCanvas(1, 1).getContext('2d', { willReadFrequently: true })!
    const empty: string[] = []
    for (const part of document.querySelectorAll<HTMLElement>('.part')) {
      const { backgroundImage, backgroundPosition, width, height } = part.style
      const [x = 0, y = 0, w = 0, h = 0] = [...backgroundPosition.split(' '), width, height].map(parseFloat)
      Object.assign(context.canvas, { width: w, height: h })
      for (const [, src] of backgroundImage.matchAll(/url\("(.*?)"\)/g)) {
        const image = Object.assign(new Image(), { src })
        await image.decode()
        context.drawImage(image, x, y)
      }
      if (!context.getImageData(0, 0, w, h).data.some(Boolean)) empty.push(part.closest('li')!.title)
    }
    return empty
  })

test.each([
  ['residents', true],
  ['wardrobe', true],
  ['portraits', false],
  ['animals', true],
  ['farm', true],
  ['scene', true],
  ['furniture', false],
  ['city-map', false],
  ['cards', false],
  ['icons', false],
  ['entrance', true],
])('the contact sheet of %s shows every picture and animation', async (view, moves) => {
  const { page, shot } = await openClient(`${server.address}?view=${view}`, 'wide')
  await page.waitForSelector('.part')
  expect(await page.evaluate(() => document.getAnimations().length > 0)).toBe(moves)
  await page.evaluate(() => document.getAnimations().forEach((animation) => animation.pause()))
  expect(await emptyParts(page)).toEqual([])
  await shot(`pictures-${view}`)
})

test('the contact sheet of places shows every map, with moving objects', async () => {
  const { page, shot } = await openClient(`${server.address}?view=cards&scale=1`, 'wide')
  await page.getByText('places').click()
  await expect.poll(() => page.locator('.place__picture').count()).toBe(31)
  await page.waitForFunction(() => [...document.images].every(({ naturalWidth }) => naturalWidth))
  const objects = () => page.locator('.place__object').evaluateAll((all) => all.map((each) => each.outerHTML).join())
  const before = await objects()
  await expect.poll(async () => (await objects()) === before).toBe(false)
  await shot('pictures-places')
})
