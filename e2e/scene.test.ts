/** Tests the scene engine on the developers' page: every place, changing to another place, and failures. */
import type { Page } from 'playwright-core'
import { afterAll, expect, test } from 'vitest'
import type { Studio } from '../dev/scene/studio'
import { serveDevPage } from '../dev/serve'
import { openClient } from './client'

declare const studio: Studio

const served = await serveDevPage('scene/index.html')
afterAll(() => served.close())

const SMALL = { viewport: { width: 480, height: 360 } } // without a GPU, more pixels would be slow
const PARK_PICTURE = '**/maps/park/background.png'

async function openScene(query = 'place=restaurant&people=2&doing=stand', options = {}) {
  const client = await openClient('about:blank', 'wide', { ...SMALL, ...options })
  await client.page.goto(`${served.address}?bare&${query}`)
  await client.page.waitForSelector('html[data-ready]', { state: 'attached' })
  return client
}

/** Returns the place, and the ids of all actors that are drawn in it. */
const shown = (page: Page) =>
  page.evaluate(() => {
    const scene = studio.view().getActiveScene()
    const actors = scene?.actors().filter(({ sprite }) => sprite?.active && sprite.frame.source) ?? []
    return [scene?.mapKey, ...actors.map(({ actorId }) => actorId).sort()]
  })

/** Returns how many colours the next frame has: one if nothing is drawn. */
const colours = (page: Page) =>
  page.evaluate(async () => {
    const { game } = studio.scene()
    const copy = new OffscreenCanvas(64, 64).getContext('2d')!
    await new Promise<void>((drawn) =>
      game.events.once('postrender', () => drawn(copy.drawImage(game.canvas, 0, 0, 64, 64))),
    )
    return new Set(new Uint32Array(copy.getImageData(0, 0, 64, 64).data.buffer)).size
  })

test('every place is drawn with a resident at every pose, and its resources are freed afterwards', async () => {
  const { page } = await openScene()
  for (const place of await page.evaluate(() => studio.places)) {
    await page.evaluate((key) => studio.show(key).then(() => studio.crowd('pose')), place)
    expect(await colours(page), place).toBeGreaterThan(3)
  }
  await page.evaluate(() => studio.show('restaurant'))
  const sheets = () =>
    page.evaluate(() =>
      studio
        .scene()
        .textures.getTextureKeys()
        .filter((key) => key.startsWith('char_')),
    )
  await expect.poll(sheets).toHaveLength(1)
  const animations = await page.evaluate(() => {
    const { anims } = studio.scene()
    return { known: anims.toJSON().anims.length, held: anims.listenerCount('pauseall') }
  })
  expect(animations.held).toBe(animations.known)
  const held = await page.evaluate(() => studio.view().diagnostics())
  expect(held).toMatchObject({ registered_scenes: 2, framebuffer_count: 1, total_step_failures: 0 })
  expect(held.texture_mb).toBeLessThan(30)
})

test('the transition card stays until the next place has loaded, even if the window gets the focus', async () => {
  const { page } = await openScene()
  let letThrough = () => {}
  const isHeld = new Promise<void>((resolve) => (letThrough = resolve))
  await page.route(PARK_PICTURE, (route) => isHeld.then(() => route.continue()))
  const card = await page.evaluateHandle(() => studio.scene().game.scene.getScene('__transition_overlay__'))
  const arrived = page.evaluate(() => studio.travel('park'))
  await page.waitForFunction((scene) => scene.time.now - scene.time.startTime > 3000 && scene.sys.isActive(), card)
  await page.evaluate(() => window.dispatchEvent(new Event('focus')))
  await page.waitForFunction((scene) => scene.time.now - scene.time.startTime > 5000, card)
  expect(await card.evaluate((scene) => scene.children.list.map((root) => 'alpha' in root && root.alpha))).toEqual([1])
  letThrough()
  await arrived
  expect([await shown(page), await card.evaluate((scene) => scene.sys.isActive())]).toEqual([['park', 'viewer'], false])
})

test('the transition card waits for a place whose map data loads late', async () => {
  const { page } = await openClient('about:blank', 'wide', SMALL)
  let letThrough = () => {}
  const isHeld = new Promise<void>((resolve) => (letThrough = resolve))
  await page.route('**/maps/park/layers.json', (route) => isHeld.then(() => route.continue()))
  await page.goto(`${served.address}?bare&place=restaurant&people=0`)
  await page.waitForSelector('html[data-ready]', { state: 'attached' })
  const arrived = page.evaluate(() => studio.travel('park'))
  await expect.poll(() => page.evaluate(() => studio.view().getActiveScene())).toBe(null)
  letThrough()
  await arrived
  expect(await shown(page)).toEqual(['park', 'viewer'])
})

test('a place whose image fails to load is shown once the server responds again', async () => {
  const { page, expected } = await openScene()
  expected.push(/502|场景资源/)
  let refusals = 0
  await page.route(PARK_PICTURE, (route) => (refusals++ < 3 ? route.fulfill({ status: 502 }) : route.continue()))
  await page.evaluate(() => studio.travel('park'))
  await expect.poll(() => shown(page)).toEqual(['park', 'viewer'])
})

test.each([
  ['the server does not have', 'gym'],
  ['this client does not know', 'rooftop'],
])('a place that %s shows a Retry button until the resident moves on', async (_, place) => {
  const { page, expected } = await openScene('place=restaurant&people=0')
  expected.push(/404|场景资源|未注册/)
  await page.route('**/maps/gym/background.png', (route) => route.fulfill({ status: 404 }))
  await page.evaluate((key) => {
    Object.assign(studio.source, { tolerateUnknownScene: false })
    void studio.travel(key)
  }, place)
  const retry = page.getByRole('button', { name: 'Retry' })
  await retry.waitFor()
  await page.evaluate(() => void studio.travel('park'))
  await expect.poll(() => shown(page)).toEqual(['park', 'viewer'])
  expect(await retry.count()).toBe(0)
})

test.each(['background.png', 'layers.json'])(
  'a place whose %s never loads does not block the next place',
  async (file) => {
    const { page, expected } = await openClient('about:blank', 'wide', SMALL)
    expected.push(/503|场景资源|load failed/)
    await page.route(`**/maps/park/${file}`, (route) => route.fulfill({ status: 503 }))
    await page.goto(`${served.address}?bare&place=restaurant&people=0`)
    await page.waitForSelector('html[data-ready]', { state: 'attached' })
    const copy = () => page.evaluate(() => [studio.source.committedScene, studio.source.hardResetRevision])
    const [, revision] = await copy()
    await page.evaluate(() => void studio.travel('park'))
    await expect.poll(copy).toEqual(['park', Number(revision) + 1]) // the world is loaded again
    await page.evaluate(() => void studio.travel('gym'))
    await expect.poll(() => shown(page)).toEqual(['gym', 'viewer'])
  },
)

test('a place that was left while it loaded is never shown', async () => {
  const { page } = await openScene()
  const asked = page.waitForRequest(PARK_PICTURE)
  await page.route(PARK_PICTURE, () => {})
  await page.evaluate(() => void studio.show('park'))
  const dropped = page.waitForEvent('requestfailed', (request) => request.url().endsWith('park/background.png'))
  await asked
  await page.evaluate(() => studio.show('gym'))
  await dropped
  expect(await page.evaluate(() => studio.scene().game.scene.getScenes(false).length)).toBe(2)
  expect(await shown(page)).toEqual(['gym', 'viewer'])
})

test.each([
  ['a resident whose texture was freed', () => void studio.scene().textures.remove(studio.actor('r1')!.sheetKey)],
  [
    'a resident whose texture was freed and replaced',
    () => {
      const { textures } = studio.scene()
      const { sheetKey } = studio.actor('r1')!
      const sheet = textures.get(sheetKey)
      const [image, { width, height }] = [sheet.getSourceImage(), sheet.get(0)]
      textures.remove(sheetKey)
      textures.addSpriteSheet(sheetKey, image as HTMLImageElement, { frameWidth: width, frameHeight: height })
    },
  ],
  ['a map whose texture was freed', () => void studio.scene().textures.remove('restaurant_bg')],
])('%s is drawn again', async (_, harm) => {
  const { page, expected } = await openScene()
  // The second error occurs only if a scene repair begins before the next frame is drawn.
  expected.push(/engine_step|scene_actor_sync.*'sourceSize'/)
  await page.evaluate(harm)
  await page.waitForFunction(() => studio.view().diagnostics().total_step_failures)
  await expect.poll(() => shown(page)).toEqual(['restaurant', 'r1', 'r2', 'viewer'])
  expect(await colours(page)).toBeGreaterThan(50)
  expect(await page.evaluate(() => studio.view().diagnostics().consecutive_step_failures)).toBe(0)
})

test('after a lost WebGL context, the scene is drawn again at the current window size', async () => {
  const { page, expected } = await openScene(undefined, { deviceScaleFactor: 1.5 })
  expected.push(/WebGL/)
  const gpu = await page.evaluateHandle(() =>
    studio.scene().game.canvas.getContext('webgl')!.getExtension('WEBGL_lose_context')!,
  )
  const health = () => page.evaluate(() => studio.view().diagnostics())
  await gpu.evaluate((context) => context.loseContext())
  await expect.poll(health).toMatchObject({ context_lost: true, canvas_size: '720x540' })
  await page.setViewportSize({ width: 400, height: 300 })
  await gpu.evaluate((context) => context.restoreContext())
  await expect.poll(health).toMatchObject({ context_lost: false, canvas_size: '600x450' })
  expect(await colours(page)).toBeGreaterThan(50)
  await expect.poll(() => shown(page)).toEqual(['restaurant', 'r1', 'r2', 'viewer'])
})

test('an engine that cannot create its first textures offers a reload and frees its WebGL context', async () => {
  const { page, expected } = await openClient('about:blank', 'wide', SMALL)
  expected.push(/engine_boot/)
  await page.addInitScript(() => {
    const src = Object.getOwnPropertyDescriptor(HTMLImageElement.prototype, 'src')!
    Object.defineProperty(HTMLImageElement.prototype, 'src', {
      set(address: string) {
        const canvas = document.querySelector('canvas')
        if (canvas) Object.assign(window, { gl: canvas.getContext('webgl') })
        src.set!.call(this, canvas && address.startsWith('data:') ? 'data:image/png;base64,AAAA' : address)
      },
    })
  })
  await page.goto(`${served.address}?bare`)
  await page.getByRole('button', { name: 'Reload' }).waitFor()
  expect([await page.locator('canvas').count(), await page.evaluate('gl.isContextLost()')]).toEqual([0, true])
})

test('the scene does not wait for a slow font, and redraws the names once it has loaded', async () => {
  const query = 'place=restaurant&people=3&doing=stand'
  const labelOf = (page: Page) => page.evaluate(() => studio.actor('r3')?.nameLabel?.canvas.toDataURL())
  const inTime = await openScene(query)
  await inTime.page.evaluate(() => document.fonts.ready)
  const { page } = await openClient('about:blank', 'wide', SMALL)
  let letThrough = () => {}
  const isHeld = new Promise<void>((resolve) => (letThrough = resolve))
  await page.route('**/*.woff2', (route) => isHeld.then(() => route.continue()))
  await page.goto(`${served.address}?bare&${query}`, { waitUntil: 'commit' })
  await page.waitForSelector('html[data-ready]', { state: 'attached' })
  const isAsInTime = async () => (await labelOf(page)) === (await labelOf(inTime.page))
  expect(await isAsInTime()).toBe(false)
  letThrough()
  await expect.poll(isAsInTime).toBe(true)
})

test('a hidden canvas draws nothing, and its residents still get where they go', async () => {
  const { page } = await openScene()
  await page.addStyleTag({ content: '.stage { display: none }' })
  const frames = await page.evaluate(async () => {
    await new Promise((next) => requestAnimationFrame(() => requestAnimationFrame(next)))
    let drawn = 0
    studio.scene().events.on('render', () => drawn++)
    await studio.walk('r1', { kind: 'point', x: studio.actor('r2')!.sprite!.x, y: studio.actor('r2')!.sprite!.y })
    return drawn
  })
  expect([frames, await page.evaluate(() => studio.failures)]).toEqual([0, []])
})

test('residents outside the view are not rendered, but those partly inside are', async () => {
  const { page } = await openScene('place=commercial_street&people=30&doing=stand')
  const { left, missed } = await page.evaluate(async () => {
    const scene = studio.scene()
    scene.cameraDirector.changeZoom(2.5)
    await new Promise((drawn) => scene.game.events.once('postrender', drawn))
    const { renderList, worldView: view } = scene.cameras.main
    const boxes = scene.actors().flatMap(({ sprite }) => (renderList.includes(sprite!) ? [] : sprite!.getBounds()))
    const seen = boxes.filter(
      (box) => box.right > view.x && box.x < view.right && box.bottom > view.y && box.y < view.bottom,
    )
    return { left: boxes.length, missed: seen.length }
  })
  expect([left > 0, missed]).toEqual([true, 0])
})

test('tapping a resident opens its card, tapping the ground closes it, and a cat can be tapped, too', async () => {
  const { page } = await openScene('place=restaurant&people=0')
  const tap = async (actorId: string) => {
    const { x, y } = await page.evaluate((id) => {
      const { x, y } = studio.actor(id)!.sprite!
      return studio.scene().cameraDirector.worldToScreen(x, y - 8)
    }, actorId)
    await page.mouse.click(x, y)
  }
  const opened = () => page.evaluate(() => [studio.state.peekRoleId, studio.state.petId])
  await tap('viewer')
  await expect.poll(opened).toEqual(['viewer', null])
  await page.mouse.click(5, 5)
  await expect.poll(opened).toEqual([null, null])

  await page.evaluate(() => {
    const { x, y } = studio.actor()!.sprite!
    const at = { kind: 'point', x: x + 60, y } as const
    studio.addActor('cat', { action: 'idle', at }, { actor_kind: 'pet', sprite_kind: 'cat', sprite_variant: 'balu' })
  })
  await page.waitForFunction(() => studio.actor('cat')?.sprite)
  // A new actor can be tapped only from the engine's next frame on.
  await page.evaluate(() => new Promise((resolve) => studio.scene().events.once('postupdate', () => resolve(null))))
  await tap('cat')
  await expect.poll(opened).toEqual([null, 'cat'])
})
