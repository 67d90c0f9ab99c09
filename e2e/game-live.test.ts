/** The live view inside the game's frame. */
import type * as Phaser from 'phaser'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { SceneCanvasElement } from '../dev/scene/city-view-of'
import { findViolations } from './accessibility'
import { startServer } from './client'
import { button, newcomer, shownScreen } from './game-screen'
import { SMALL_WINDOW } from './left-open/long-visit'
import { hurryScenes, placeOfActor, sceneDefects, sceneShown } from './scene-watch'

const server = await startServer()
const { controls } = server.city

test('on a phone, the live scene loads after the story; tapping the resident opens their card', async () => {
  const { page, address, role, name, shot } = await newcomer(server, 'phone', 'en', { deviceScaleFactor: 1 })
  const { job } = controls.memory.worlds.willow_quay!.residents[role]!
  Object.assign(job!, {
    posting: 'job:service.waiter',
    from: 0,
    to: 23,
    days: 'every_day',
    firstDay: 0,
    hoursToday: 14,
  })
  await hurryScenes(page, 8)
  const storyWasDrawn = page.waitForRequest(/SceneCanvas.*\.js/).then(() => page.locator('[data-group-id]').count())
  await page.goto(`${address}&surface=log`)
  expect(await storyWasDrawn).toBeGreaterThan(0)
  await expect.poll(() => sceneShown(page)).not.toBeNull()
  await expect.poll(() => sceneDefects(page)).toEqual([])
  controls.step(3000)
  await expect.poll(() => sceneDefects(page)).toEqual([])

  for (const words of ['Live', 'View controls', 'Full']) await button(page, words).tap()
  await page.getByRole('log', { name: 'Scene' }).getByText(`${name} thinks`).waitFor()
  expect(await page.getByRole('progressbar').getAttribute('aria-valuenow')).toBe('61')
  await shot('game-live-full')
  await button(page, 'Compact').tap()
  await page.keyboard.press('Escape')

  // Taps until the card opens, because the camera may still be moving to the resident.
  await expect
    .poll(async () => {
      const { x, y } = await placeOfActor(page, role)
      if (!(await page.locator('.peek').count())) await page.touchscreen.tap(x, y)
      return page.locator('.peek').allInnerTexts()
    })
    .toEqual([expect.stringContaining(name)])
  await shot('game-live-peek')
  expect(await findViolations(page)).toEqual([])
  await button(page, /View Character/).tap()
  await expect.poll(() => shownScreen(page)).toBe('surface.role')
  await page.goBack()
  await expect.poll(() => shownScreen(page)).toBe('surface.fishtank')
  expect(await page.locator('.peek').count()).toBe(0)
})

test("on an upright tablet, the arrow of a resident's card points at the resident", async () => {
  const tablet = { viewport: { width: 820, height: 1180 }, deviceScaleFactor: 1 }
  const { page, address, role } = await newcomer(server, 'phone', 'en', tablet)
  await page.goto(`${address}&surface=fishtank`)
  await expect.poll(() => sceneShown(page)).not.toBeNull()
  await expect
    .poll(async () => {
      await page.keyboard.press('Escape')
      const { x, y } = await placeOfActor(page, role)
      await page.touchscreen.tap(x, y)
      const arrow = await page.evaluate(() => document.querySelector('.peek__arrow')?.getBoundingClientRect())
      return arrow && Math.abs(arrow.x + arrow.width / 2 - x)
    })
    .toBeLessThan(4)
})

test('a panel that covers the resident fades until it is hovered or focused', async () => {
  const { page, address, role, name } = await newcomer(server, 'wide', 'en', SMALL_WINDOW)
  await page.goto(address)
  await expect.poll(() => sceneShown(page)).not.toBeNull()
  controls.begin(role, 'nap', { there: true }) // the bed stands in the corner where the panels are
  controls.step(5000)
  const faded = page.locator('.resident[data-faded]')
  await faded.waitFor()
  expect(await findViolations(page)).toEqual([])
  await page.locator('.resident').hover()
  expect(await faded.count()).toBe(0)
  await page.locator('.top-bar').hover()
  await faded.waitFor()

  controls.begin(role, 'groceries', { there: true }) // the shelves are behind the stream panel
  controls.step(5000)
  const fadedWords = page.locator('.stream__lines[data-faded]')
  await fadedWords.waitFor()
  expect(await page.locator('[data-faded] input').count()).toBe(0)
  await page.getByPlaceholder(`Text ${name}`).focus()
  expect(await fadedWords.count()).toBe(0)
})

/** Counts the pixels of the place's pictures that are different on the graphics card than in the files. */
const strangePixels = (page: Page) =>
  page.evaluate(() => {
    const scene = document.querySelector<SceneCanvasElement>('.scene-canvas')!.cityView.getActiveScene()!
    const { gl } = scene.game.renderer as Phaser.Renderer.WebGL.WebGLRenderer
    const [bound, frame] = [gl.getParameter(gl.FRAMEBUFFER_BINDING), gl.createFramebuffer()]
    let strange = 0
    for (const picture of ['bg', 'objects']) {
      const { image, glTexture, width, height } = scene.textures.get(`${scene.assetKey}_${picture}`).source[0]!
      gl.bindFramebuffer(gl.FRAMEBUFFER, frame)
      gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT0, gl.TEXTURE_2D, glTexture!.webGLTexture, 0)
      const held = new Uint8Array(width * height * 4)
      gl.readPixels(0, 0, width, height, gl.RGBA, gl.UNSIGNED_BYTE, held)
      const canvas = new OffscreenCanvas(width, height).getContext('2d')!
      canvas.setTransform(1, 0, 0, -1, 0, height) // the graphics card has its first row at the bottom
      canvas.drawImage(image as HTMLImageElement, 0, 0)
      const { data: painted } = canvas.getImageData(0, 0, width, height)
      for (let at = 0; at < painted.length; at += 4) {
        const alpha = painted[at + 3]!
        if (Math.abs(held[at]! - (painted[at]! * alpha) / 255) > 2 || Math.abs(held[at + 3]! - alpha) > 2) strange++
      }
    }
    gl.bindFramebuffer(gl.FRAMEBUFFER, bound)
    return strange
  })

test('the scene shows its pictures unchanged, also after a lost WebGL context', async () => {
  const { page, address } = await newcomer(server, 'wide', 'en', { deviceScaleFactor: 1 })
  await page.goto(address)
  await expect.poll(() => sceneShown(page)).not.toBeNull()
  expect(await strangePixels(page)).toBe(0)

  const gpu = await page.evaluateHandle(() =>
    document
      .querySelector<HTMLCanvasElement>('.scene-canvas canvas')!
      .getContext('webgl')!
      .getExtension('WEBGL_lose_context')!,
  )
  await gpu.evaluate((context) => context.loseContext())
  await gpu.evaluate((context) => context.restoreContext())
  await expect.poll(() => strangePixels(page)).toBe(0)
})
