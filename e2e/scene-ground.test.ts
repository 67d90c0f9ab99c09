/** The scene in the real engine: camera, night lights, labels, and the things that the world state adds to a map. */
import { setTimeout as pause } from 'node:timers/promises'
import type * as Phaser from 'phaser'
import type { Page, Route } from 'playwright-core'
import { afterAll, expect, test } from 'vitest'
import type { WorldPlace } from '@/game/core/world/records'
import { depths } from '@/game/scene/engine/depths'
import type { Studio } from '../dev/scene/studio'
import { serveDevPage } from '../dev/serve'
import { openClient } from './client'

declare const studio: Studio

const served = await serveDevPage('scene/index.html')
afterAll(() => served.close())

async function openScene(query: string, deviceScaleFactor = 1): Promise<Page> {
  const options = { viewport: { width: 301, height: 403 }, deviceScaleFactor }
  const { page } = await openClient('about:blank', 'phone', options)
  await page.goto(`${served.address}?bare&${query}`)
  await page.waitForSelector('html[data-ready]', { state: 'attached' })
  return page
}

test.each([2, 2.625])(
  'at a pixel ratio of %d, the camera follows a walker in whole pixels, without jitter',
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

test('dragging, pinching and the mouse wheel keep the touched point of the map under the pointer', async () => {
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

test('at night, a map is dark except for its lamps and windows; rain falls only outdoors', async () => {
  const page = await openScene('place=garden&time=23:00&weather=rainy')
  const sky = () =>
    page.evaluate(() => {
      const { children, nightPictures } = studio.scene()
      children.depthSort()
      const images = children.getAll('type', 'Image') as Phaser.GameObjects.Image[]
      const veil = images.findIndex(({ texture }) => texture.key === '__WHITE')
      const rains = Boolean(children.getFirst('type', 'ParticleEmitter'))
      return { shining: images.length - veil - 1, windows: nightPictures.map(({ alpha }) => alpha), rains }
    })
  await page.route('**/lights.png', async (route) => {
    await pause(1000) // so that the picture loads after the place
    await route.continue()
  })
  for (const [place, seen] of [
    ['garden', { shining: 1, windows: [], rains: true }],
    ['residential_street', { shining: 1, windows: [], rains: true }],
    ['restaurant', { shining: 1, windows: [1], rains: false }],
  ] as const) {
    await page.evaluate((key) => studio.show(key), place)
    await expect.poll(sky).toEqual(seen)
  }
})

test('areas lit by lamps stay bright at night, also after a lost WebGL context', async () => {
  const address = `${served.address}?bare&place=commercial_street`
  const { page, expected } = await openClient(address, 'wide', { viewport: { width: 308, height: 224 } })
  await page.waitForSelector('html[data-ready]', { state: 'attached' })
  /** Sums up the red in the next frame: `lit` where the map's lights are brightest, `dark` where there are none. */
  const red = () =>
    page.evaluate(async () => {
      const { game, textures, cameraDirector: camera, mapWidth, mapHeight } = studio.scene()
      const [{ width, height }, corner] = [game.canvas, camera.worldToScreen(0, 0)]
      const pixels = (picture: CanvasImageSource, ...where: [number, number, number, number]) => {
        const copy = new OffscreenCanvas(width, height).getContext('2d')!
        copy.drawImage(picture, ...where)
        return copy.getImageData(0, 0, width, height).data
      }
      const image = textures.get('commercial_street_lights').source[0]!.image
      if (!(image instanceof HTMLImageElement)) throw new Error('The street has no lights')
      const lights = pixels(image, corner.x, corner.y, mapWidth * camera.zoom, mapHeight * camera.zoom)
      const frame = await new Promise<Uint8ClampedArray>((drawn) =>
        game.events.once('postrender', () => drawn(pixels(game.canvas, 0, 0, width, height))),
      )
      const under = (light: number) =>
        frame.reduce((sum, value, at) => (at % 4 === 0 && lights[at + 3] === light ? sum + value : sum), 0)
      return { lit: under(255), dark: under(0) }
    })
  const day = await red()
  async function night() {
    const { lit, dark } = await red()
    return { isDark: dark / day.dark < 0.55, isLit: lit / day.lit > 0.85 }
  }
  await page.evaluate(() => void (studio.state.time = '23:00'))
  await expect.poll(night).toEqual({ isDark: true, isLit: true })

  expected.push(/WebGL/)
  const gpu = await page.evaluateHandle(() =>
    studio.scene().game.canvas.getContext('webgl')!.getExtension('WEBGL_lose_context')!,
  )
  const isLost = () => page.evaluate(() => studio.view().diagnostics().context_lost)
  await gpu.evaluate((context) => context.loseContext())
  await expect.poll(isLost).toBe(true)
  await gpu.evaluate((context) => {
    // while the page is hidden, the client must not restore its scene
    Object.defineProperty(document, 'hidden', { value: true, configurable: true })
    context.restoreContext()
    return new Promise<void>((back) =>
      studio.scene().game.canvas.addEventListener('webglcontextrestored', () => back(), { once: true }),
    )
  })
  expect(await isLost()).toBe(true)
  await page.evaluate(() => {
    Reflect.deleteProperty(document, 'hidden')
    document.dispatchEvent(new Event('visibilitychange'))
  })
  await expect.poll(isLost).toBe(false)
  await expect.poll(night).toEqual({ isDark: true, isLit: true })
})

test('a rainy night looks the same with and without WebGL', async () => {
  /** Returns a frame reduced to 12 × 9 pixels. */
  async function lookOfNight(hasWebGL: boolean) {
    const { page } = await openClient('about:blank', 'wide', { viewport: { width: 480, height: 360 } })
    if (!hasWebGL)
      await page.addInitScript(() => {
        const { getContext } = HTMLCanvasElement.prototype
        Object.assign(HTMLCanvasElement.prototype, {
          getContext(this: HTMLCanvasElement, kind: string, options?: object) {
            return kind.includes('webgl') ? null : getContext.call(this, kind, options)
          },
        })
      })
    await page.goto(`${served.address}?bare&place=commercial_street&people=0&time=22:00&weather=rainy`)
    await page.waitForSelector('html[data-ready]', { state: 'attached' })
    const areLampsOn = (depth: number) => Boolean(studio.scene().children.getFirst('depth', depth))
    await page.waitForFunction(areLampsOn, depths.lamps) // their picture may load after the place
    return page.evaluate(async () => {
      const { game } = studio.scene()
      const copy = new OffscreenCanvas(12, 9).getContext('2d')!
      copy.imageSmoothingQuality = 'high'
      await new Promise<void>((drawn) =>
        game.events.once('postrender', () => drawn(copy.drawImage(game.canvas, 0, 0, 12, 9))),
      )
      return { renderer: studio.view().diagnostics().renderer, pixels: [...copy.getImageData(0, 0, 12, 9).data] }
    })
  }
  const [wanted, plain] = [await lookOfNight(true), await lookOfNight(false)]
  expect([wanted.renderer, plain.renderer]).toEqual(['webgl', 'canvas'])
  const differences = plain.pixels.map((value, at) => Math.abs(value - wanted.pixels[at]!))
  expect(Math.max(...differences)).toBeLessThan(10)
})

test('stalls, machines and beds in the scene match the world state', async () => {
  const page = await openScene('place=garden')
  await page.route('**/street_stall.png', async (route) => {
    await pause(1000) // so that the picture loads after the place
    await route.continue()
  })
  await page.evaluate(() => {
    studio.scene().textures.remove('street_stall')
    return studio.show('workshop')
  })
  const change = (id: string, changes: Partial<WorldPlace>) =>
    page.evaluate(
      ([key, more]) =>
        void (studio.state.places = { ...studio.state.places, [key]: { ...studio.state.places[key]!, ...more } }),
      [id, changes] as const,
    )
  const standing = () =>
    page.evaluate(() => {
      const { children, animatedObjects, textures } = studio.scene()
      const stall = textures.exists('street_stall') && textures.get('street_stall')
      const mills = [...animatedObjects].filter(([, { obj, sprite }]) => obj.requires_workstation && sprite.visible)
      return [
        stall && children.getAll('texture', stall).length,
        ...mills.map(([, { obj }]) => obj.requires_workstation),
      ]
    })
  const stalls = (...xs: number[]) => xs.map((x) => ({ x, y: 200 }))
  await change('workshop', { active_workstations: ['mill_2'], street_stalls: stalls(100, 200) })
  await expect.poll(standing).toEqual([2, 'mill_2'])
  await change('workshop', { active_workstations: [], street_stalls: stalls(300) })
  await expect.poll(standing).toEqual([1])

  await change('bedroom', { bed_capacity: 1 })
  await page.evaluate(() => studio.show('bedroom'))
  const bed = await page.evaluate(() => studio.scene().anchors.resolvePose('bed'))
  expect(bed).toMatchObject({ swap: null, sleep_overlay: 'bed_single_blanket' })
})

test('furniture blocks the way, farm animals match the world state, and an occupied stage is lit', async () => {
  const page = await openScene('place=unit_one_bedroom')
  const isFree = () => page.evaluate(() => studio.scene().pathfinder.ground.isWalkablePoint(316, 439))
  expect(await isFree()).toBe(true)
  await page.evaluate(() => {
    const { unit_one_bedroom: home, ...places } = studio.state.places
    const furniture = [{ id: 'tree', template_id: 'tpl:furniture.bonsai', position: { x: 300, y: 400 } }]
    studio.state.places = { ...places, unit_one_bedroom: { ...home!, furniture } }
  })
  await expect.poll(isFree).toBe(false)

  await page.evaluate(() => studio.show('farm'))
  const isInPen = () => page.evaluate(() => Boolean(studio.scene().farm?.penPointOf('cow_0')))
  await expect.poll(isInPen).toBe(true) // after the cow's picture has loaded
  await page.evaluate(() => {
    const { farm } = studio.state
    const pens = farm!.pens.map((pen) => ({ ...pen, heads: 0, animals: [] }))
    studio.state.farm = { ...farm!, pens }
  })
  await expect.poll(isInPen).toBe(false)

  await page.evaluate(() => studio.show('bar'))
  const isLit = () =>
    page.evaluate(() =>
      studio
        .scene()
        .children.list.some((one) => 'depth' in one && one.depth === 9100 && 'visible' in one && one.visible),
    )
  expect(await isLit()).toBe(false)
  await page.evaluate(() => {
    const { deps } = studio.scene()
    const { x, y, width } = deps.mapData.bar!.objects.find(({ name }) => name === 'stage_deck')!
    return studio.pose('viewer', { action: 'idle', at: { kind: 'point', x: x + width / 2, y: y - 9 } })
  })
  expect(await isLit()).toBe(true)
})

test("on the city map, a ring marks the player's own resident during a ride, and an arrow marks the road ahead", async () => {
  const page = await openScene('place=world_map')
  const marks = () =>
    page.evaluate(() => {
      const { x, y } = studio.actor()!.sprite!
      const drawn = studio
        .scene()
        .children.list.filter((one): one is Phaser.GameObjects.Graphics => one.type === 'Graphics')
      const ring = drawn.some((one) => one.visible && one.x === x && one.y === y)
      const arrow = drawn.some((one) => one.visible && one.x === 1290 && one.y === 320)
      return { ring, arrow }
    })
  const ride = (who: string, progress: number) =>
    page.evaluate(
      ([id, at]) =>
        studio.pose(id, {
          action: 'traveling',
          from_place_id: 'place:residential',
          to_place_id: 'place:office',
          progress: at,
          remaining_ms: 60_000,
        }),
      [who, progress] as const,
    )
  await page.evaluate(() => studio.add('r1'))
  await ride('r1', 0.4)
  expect(await marks()).toEqual({ ring: false, arrow: false })
  await ride('viewer', 0.4)
  await expect.poll(marks).toEqual({ ring: true, arrow: true })
  await ride('viewer', 0.99)
  await expect.poll(marks).toEqual({ ring: true, arrow: false })
})

test('in a crowd on one spot, only six residents show their names and five a status badge', async () => {
  const page = await openScene('place=commercial_street')
  await page.evaluate(async () => {
    const ids = ['viewer', ...[7, 6, 5, 4, 3, 2, 1].map((n) => `r${n}`)]
    const body = { action: 'idle', at: { kind: 'point', x: 600, y: 700 } } as const
    await Promise.all(ids.map((id) => (id === 'viewer' ? studio.pose(id, body) : studio.add(id, body))))
    const busy = { process_type: 'PhoneInteractionProcess' }
    studio.state.statuses = Object.fromEntries(ids.map((id) => [id, busy]))
  })
  const worn = () =>
    page.evaluate(() => {
      const actors = studio.scene().actors()
      const named = actors.filter(({ nameLabel }) => nameLabel?.visible)
      const ids = (some: typeof actors) => some.map(({ actorId }) => actorId).sort()
      const rows = new Set(named.map(({ nameLabel }) => nameLabel?.y)).size
      return [ids(named).join(), rows, ids(actors.filter(({ statusBadge }) => statusBadge)).join()]
    })
  await expect.poll(worn).toEqual(['r1,r2,r3,r4,r5,viewer', 6, 'r1,r2,r3,r4,viewer'])
})

test('residents enter the city map at the district they left; labels adapt to a font that loads late', async () => {
  const { page } = await openClient('about:blank', 'wide', { viewport: { width: 400, height: 280 } })
  let sendFont = () => {}
  const fontSent = new Promise<void>((resolve) => (sendFont = resolve))
  await page.route('**/*.woff2*', (route) => fontSent.then(() => route.continue()))
  await page.goto(`${served.address}?bare&place=world_map`, { waitUntil: 'commit' })
  await page.waitForSelector('html[data-ready]', { state: 'attached' })
  const [entry, office] = await page.evaluate(() => {
    const { places } = studio.state
    studio.state.places = { ...places, company: { ...places.company!, parent_id: 'place:office' } }
    const { anchors } = studio.scene()
    return [anchors.resolveEntryPoint('company'), anchors.resolveTarget('place:office')]
  })
  expect(entry).toEqual(office)

  const downtown = () =>
    page.evaluate(() => {
      const { children, cameraDirector: camera } = studio.scene()
      const label = children.list.find(
        (object): object is Phaser.GameObjects.Text => 'text' in object && object.text === 'Downtown',
      )!
      const { width } = label.context.measureText(label.text)
      return { width, middle: label.x * camera.zoom + width / 2 }
    })
  const before = await downtown()
  sendFont()
  await expect
    .poll(downtown)
    .toSatisfy(({ width, middle }) => width !== before.width && Math.abs(middle - before.middle) <= 1.5)
})

test('a map with invalid data is reported as unavailable; a bar without its lamps is still shown', async () => {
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
  await expect.poll(() => page.evaluate(() => studio.view().status.value)).toBe('unavailable')
})

test('speech and emotes do not wait for decorative images, and use them once they have loaded', async () => {
  const decorations = /\/(bubble|badge|push_cart_items|pickup_items|street_stall|gym_weight_plate|lights)\w*\.png/
  const { page, shot } = await openClient('about:blank', 'phone', { viewport: { width: 301, height: 403 } })
  const held: Route[] = []
  await page.route(decorations, (route) => void held.push(route))
  await page.goto(`${served.address}?bare&place=residential_street`)
  await page.waitForSelector('html[data-ready]', { state: 'attached' })

  const talk = () =>
    page.evaluate(async () => {
      const finn = studio.actor()!
      const audience = { kind: 'role_ids' as const, role_ids: [finn.actorId] }
      const words = { speaker_id: finn.actorId, text: 'The soup is on me today.', tone: 'sms' as const, audience }
      await studio.play(finn.actorId, [{ dialogue: words }, { bubble: { icon: 'heart' }, duration_ms: 300 }])
      return { failures: studio.failures, tail: finn.speechBubble?.tail.texture.key }
    })
  const emote = () => page.evaluate(() => studio.actor('Rosa')?.shownEmote?.pictures[0]?.anims.getName())
  await page.evaluate(() => {
    const body = { action: 'idle', at: { kind: 'spawn' } } as const
    return studio.add('Rosa', body, { visual_state: { scene: 'residential_street', body, bubble: { icon: 'zzz' } } })
  })
  expect([await talk(), await emote()]).toEqual([{ failures: [], tail: '__MISSING' }, ''])
  await shot('scene-undecorated')

  await page.unroute(decorations)
  for (const route of held) void route.continue().catch(() => {}) // the page may have dropped this request
  await expect.poll(talk).toEqual({ failures: [], tail: 'bubble_tail_sms' })
  await expect.poll(emote).toBe('bubble_hold_zzz')
})

test.each([
  ['farm', /\/farm_crops\/|\/ranch\/|\/field_\w+\.png/, /^(farm_crop|ranch)_/],
  ['world_map', /\/world_map\/(?!paving)/, /^world_map_(?!terrain)/],
])(
  'the map %s is shown before the images of its objects have loaded, and adds them later',
  async (place, files, textures) => {
    const { page, shot } = await openClient('about:blank', 'wide')
    const held: Route[] = []
    await page.route(files, (route) => void held.push(route))
    await page.goto(`${served.address}?bare&place=${place}`)
    await page.waitForSelector('html[data-ready]', { state: 'attached' })
    const standing = () =>
      page.evaluate(
        (keys) =>
          studio.scene().children.list.filter((one) => 'texture' in one && keys.test(Object(one.texture).key)).length,
        textures,
      )
    expect(await standing()).toBe(0)
    await page.unroute(files)
    for (const route of held) void route.continue().catch(() => {}) // the page may have dropped this request
    await expect.poll(standing).toBeGreaterThan(20)
    await shot(`scene-${place}`)
  },
)
