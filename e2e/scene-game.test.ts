/** The live view in the real game, with the local city behind it. */
import { expect, test } from 'vitest'
import { startServer } from './client'
import { newcomer } from './game-screen'
import { hurryScenes, sceneDefects, sceneShown } from './scene-watch'

const server = await startServer()
const { controls } = server.city

test.each(['phone', 'wide'] as const)(
  'the scene shows a newcomer walking home through every door, without any visual repair (%s)',
  async (size) => {
    const { page, address, role, shot } = await newcomer(server, size, 'en', { deviceScaleFactor: 1 })
    const repairs: string[] = []
    page.on('console', (message) => message.text().startsWith('[visualRepair]') && repairs.push(message.text()))
    await hurryScenes(page, 8)
    await page.goto(`${address}&surface=fishtank`)

    const seen = new Set<string>()
    const isHome = () => [...seen].some((scene) => scene.includes('.unit_'))
    for (let steps = 0; steps < 30 && !isHome(); steps++) {
      const truth = controls.snapshotFor(role).role_presences[role]?.scene
      await expect.poll(() => sceneShown(page)).toMatchObject({ scene: truth })
      await expect.poll(() => sceneDefects(page)).toEqual([])
      seen.add(truth ?? '')
      controls.step(5000)
    }
    expect([...seen]).toEqual([
      'residential_street',
      expect.stringMatching(/courtyard$/),
      expect.stringMatching(/unit_/),
    ])
    expect(repairs).toEqual([])
    await shot(`scene-home-${size}`)

    const { zoom } = (await sceneShown(page))!
    const canvas = (await page.locator('.scene-canvas canvas').boundingBox())!
    await page.mouse.move(canvas.x + canvas.width / 2, canvas.y + canvas.height / 2)
    await page.mouse.wheel(0, -200)
    await expect.poll(async () => (await sceneShown(page))?.zoom).toBeGreaterThan(zoom)
  },
)

test('coming back downloads no picture, map or code again, and no unchanged config', async () => {
  const { page, address } = await newcomer(server)
  async function visit() {
    await page.goto(`${address}&surface=fishtank`)
    await expect.poll(() => sceneShown(page)).not.toBeNull()
    const entries = await page.evaluate(() =>
      performance.getEntriesByType('resource').map((entry) => entry.toJSON() as PerformanceResourceTiming),
    )
    return entries.filter(({ transferSize }) => transferSize > 0)
  }
  const first = (await visit()).map(({ name }) => name)
  const again = (await visit()).filter(({ name }) => first.includes(name))
  expect(again.filter(({ name }) => name.includes('/assets/'))).toEqual([])
  const content = again.filter(({ name }) => /\/api\/(config|registry)/.test(name))
  expect(content.map(({ transferSize }) => transferSize)).toEqual([300, 300, 300]) // only headers
})

test('in a wide window, the recap and the panels over the city appear even if the city takes long', async () => {
  const { page, address } = await newcomer(server, 'wide')
  const recap = page.getByText('Since arriving in the city')
  await page.goto(address)
  await recap.waitFor()

  await page.addInitScript('FontFaceSet.prototype.load = () => new Promise(() => {})') // delays the city by 3 seconds
  await page.reload()
  await recap.waitFor()
  expect([await sceneShown(page), await page.locator('.fishtank__stream').isVisible()]).toEqual([null, true])
})
