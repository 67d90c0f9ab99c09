/** What only a real engine shows of a place: still pixels, fingers and wheel, the night on every layer, a broken map. */
import type { Page } from 'playwright-core'
import { afterAll, expect, test } from 'vitest'
import type { Studio } from '../dev/scene/studio'
import { serveDevPage } from '../dev/serve'
import { openClient } from './client'

declare const studio: Studio

const served = await serveDevPage('scene/index.html')
afterAll(() => served.close())

async function openScene(query: string, deviceScaleFactor = 1): Promise<Page> {
  const options = { viewport: { width: 301, height: 403 }, deviceScaleFactor }
  const { page } = await openClient(`${served.address}?bare&${query}`, 'phone', options)
  await page.waitForSelector('html[data-ready]', { state: 'attached' })
  return page
}

test.each([2, 2.625])(
  'at a pixel ratio of %d the street moves by whole pixels under a walker who holds still',
  async (ratio) => {
    const page = await openScene('place=residential_street', ratio)
    const frames = await page.evaluate(async () => {
      const { game, pathfinder, cameraDirector: camera } = studio.scene()
      const walker = studio.actor()!
      await studio.pose(walker.actorId, { action: 'idle', at: { kind: 'point', x: 420, y: 330 } })
      game.loop.sleep()
      camera.resumeFollowCamera()
      pathfinder.findPathAndWalk(walker, 900, 330, () => {})
      const copy = new OffscreenCanvas(game.canvas.width, game.canvas.height).getContext('2d')!
      return Array.from({ length: 8 }, (_, frame) => {
        game.step(game.loop.now + frame * 17, 17)
        copy.drawImage(game.canvas, 0, 0)
        const hedge = camera.worldToScreen(380, 560)
        const { data } = copy.getImageData(Math.round(hedge.x), Math.round(hedge.y), 80, 60)
        const walkerX = game.scene.getScene(walker.scene!.mapKey).cameras.main.matrixCombined.getX(walker.sprite!.x, 0)
        return { hedgeX: hedge.x, walkerX: walkerX.toFixed(2), picture: data.join() }
      })
    })
    const kinds = (of: keyof (typeof frames)[0]) => new Set(frames.map((frame) => frame[of])).size
    expect([kinds('hedgeX'), kinds('walkerX'), kinds('picture')]).toEqual([8, 1, 1])
  },
)

test('one finger drags, two zoom, and so does the wheel; each leaves the map where it was touched', async () => {
  const page = await openScene('place=commercial_street', 2)
  const screen = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...xs: number[]) =>
    screen.send('Input.dispatchTouchEvent', { type, touchPoints: xs.map((x, id) => ({ id, x, y: 100 })) })
  /** The point of the map under a point of the page, as the engine draws it. */
  const under = (x: number) =>
    page.evaluate(async (pageX) => {
      const { game, cameras } = studio.scene()
      await new Promise((drawn) => game.events.once('postrender', drawn))
      return { x: cameras.main.getWorldPoint(pageX * 2, 200).x, zoom: cameras.main.zoom }
    }, x)
  const near = (x: number) => expect.toSatisfy((found: number) => Math.abs(found - x) < 2)

  const { x, zoom } = await under(100)
  await touch('touchStart', 100)
  await touch('touchMove', 160)
  await touch('touchEnd')
  await expect.poll(() => under(160)).toEqual({ x: near(x), zoom })

  await touch('touchStart', 160, 200)
  await touch('touchMove', 160, 240)
  await touch('touchEnd')
  await expect.poll(() => under(160)).toEqual({ x: near(x), zoom: expect.closeTo(2 * zoom) })

  await page.mouse.move(160, 100)
  await page.mouse.wheel(0, -100)
  await expect.poll(() => under(160)).toEqual({ x: near(x), zoom: expect.toSatisfy((now: number) => now > 2.1 * zoom) })
})

test('night falls on all of a map, and rain only outdoors', async () => {
  const page = await openScene('place=garden&time=23:00&weather=rainy')
  const sky = (place: string) =>
    page.evaluate(async (key) => {
      await studio.show(key)
      const { children } = studio.scene()
      children.depthSort()
      const drawn = children.list.map(({ type }) => type)
      const overNight = children.list.slice(drawn.indexOf('Rectangle')).filter(({ type }) => type === 'Image')
      return { shining: overNight.length, rains: drawn.includes('ParticleEmitter') }
    }, place)
  expect([await sky('garden'), await sky('residential_street'), await sky('restaurant')]).toEqual([
    { shining: 0, rains: true },
    { shining: 0, rains: true },
    { shining: 0, rains: false },
  ])
})

test('a map that cannot be built is given up aloud; a bar without its lamps is shown without them', async () => {
  const { page, expected } = await openClient('about:blank', 'wide', { viewport: { width: 480, height: 360 } })
  await page.route('**/maps/park/interactions.json', (route) =>
    route.fulfill({ json: [1, 2].map((x) => ({ class: 'spawn', x, y: 1 })) }),
  )
  await page.route('**/maps/bar/objects.json', (route) => route.fulfill({ json: [] }))
  expected.push(/missing map object/, /2 个 spawn/)
  await page.goto(`${served.address}?bare&place=bar`)
  await page.waitForSelector('html[data-ready]', { state: 'attached' })
  expect(await page.evaluate(() => studio.scene().actors().length)).toBe(1)
  await page.evaluate(() => void studio.show('park'))
  await expect.poll(() => page.evaluate(() => studio.view().status.value)).toBe('failed')
})
