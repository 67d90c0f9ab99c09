/**
 * The scene never stays broken: the local city plays fast in the real game, while a seeded hand does harm. After each
 * calm moment the canvas shows exactly the world copy. For a long run: SCENE_FAULTS=1000 SEED=7.
 */
import type { Page, Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { PROTOCOL_HEADER, newResident } from '../local-world/visitor'
import type { SceneCanvasElement } from '../dev/scene/city-view-of'
import { startServer } from './client'
import { newcomer } from './game-screen'
import { hurryScenes, sceneFaults, sceneShown } from './scene-watch'

const FAULTS = Number(process.env.SCENE_FAULTS ?? 18)
const FAULTS_AT_ONCE = 3
const PASTIMES = ['swim', 'jog', 'workout', 'groceries', 'tea', 'fieldWork', 'fish', 'sing', 'nap', 'library'] as const
const PATIENCE = { timeout: 90_000, interval: 100 }

const server = await startServer()
const { controls } = server.city

let seed = Number(process.env.SEED ?? 1)
const below = (limit: number): number => Math.floor(((seed = (seed * 48_271) % 2_147_483_647) / 2_147_483_647) * limit)
const pick = <Choice>(choices: readonly Choice[]): Choice => choices[below(choices.length)]!
const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))

interface Victim {
  page: Page
  role: string
  switchRole(): Promise<void>
}

/** Does harm, and may answer how it ends. */
type Harm = (victim: Victim) => Promise<(() => Promise<unknown>) | void>

async function reroute(page: Page, files: string, answer: (route: Route) => Promise<void>) {
  const handler = (route: Route) => answer(route).catch(() => {}) // the page may have lost interest
  await page.route(files, handler)
  return () => page.unroute(files, handler)
}

const setHidden = (page: Page, hidden: boolean) =>
  page.evaluate((value) => {
    Object.defineProperty(document, 'hidden', { value, configurable: true })
    Object.defineProperty(document, 'visibilityState', { value: value ? 'hidden' : 'visible', configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }, hidden)

const HARMS: Record<string, Harm> = {
  'cut stream': async () => void controls.faults.stream.push('cut'),
  'lost update': async () => void controls.faults.stream.push('skip'),
  'failing pictures': ({ page }) => reroute(page, '**/assets/*/**', (route) => route.fulfill({ status: 502 })),
  'slow pictures': ({ page }) => reroute(page, '**/assets/*/**', (route) => pause(700).then(() => route.continue())),
  'lost context': async ({ page }) => {
    const lost = await page.evaluateHandle(async () => {
      const canvas = document.querySelector<HTMLCanvasElement>('.scene-canvas canvas')
      const gpu = canvas?.getContext('webgl')?.getExtension('WEBGL_lose_context')
      const isLost = gpu && new Promise((resolve) => canvas?.addEventListener('webglcontextlost', resolve))
      gpu?.loseContext()
      await isLost
      return { restore: () => canvas?.isConnected && gpu?.restoreContext() }
    })
    return () => lost.evaluate(({ restore }) => restore()).catch(() => {}) // the page may have been reloaded
  },
  'hidden page': ({ page }) => setHidden(page, true).then(() => () => setHidden(page, false)),
  'another size': ({ page }) => page.setViewportSize({ width: pick([360, 520, 1040]), height: 400 + below(150) }),
  'click into the window': ({ page }) => page.evaluate(() => void window.dispatchEvent(new Event('focus'))),
  'another resident': ({ switchRole }) => switchRole(),
  'reload on a bad line': async ({ page, role }) => {
    const mend = await reroute(page, '**/maps/**/*.json', (route) => route.fulfill({ status: 502 }))
    await page.goto(new URL(`?role_id=${role}&surface=fishtank`, page.url()).href)
    await page.waitForSelector('.scene-canvas') // before that, nobody would hear of a change of address
    return mend
  },
}

test('whatever goes wrong, the scene comes right by itself', { timeout: 120_000 + FAULTS * 20_000 }, async () => {
  const options = { viewport: { width: 375, height: 500 }, deviceScaleFactor: 1 }
  const { page, expected, ...first } = await newcomer(server, 'wide', 'en', options)
  // What the hand itself causes: refusals, and the client's notes of a bad line.
  expected.push(/status of (502|409)/, /EnvironmentFailure/, /net::ERR_INCOMPLETE_CHUNKED_ENCODING/)

  const post = async (path: string, data: object, token = '') => {
    const headers = { ...PROTOCOL_HEADER, Authorization: `Bearer ${token}` }
    return (await page.request.post(`${server.origin}/api${path}`, { data, headers })).json()
  }
  const { access_token } = await post('/auth/refresh', {})
  const { role_id: second } = await post('/role/create', newResident(first.world, { name: 'Juno' }), access_token)
  expect(second).toBeTruthy()

  const victim: Victim = {
    page,
    role: first.role,
    switchRole() {
      victim.role = victim.role === first.role ? second : first.role
      return page.evaluate((role) => {
        history.replaceState(history.state, '', `?role_id=${role}&surface=fishtank`)
        window.dispatchEvent(new PopStateEvent('popstate', { state: history.state }))
      }, victim.role)
    },
  }
  const viewerId = () =>
    page.evaluate(() => document.querySelector<SceneCanvasElement>('.scene-canvas')?.cityView.source.currentRoleId)

  async function live(steps: number): Promise<void> {
    for (let step = 0; step < steps; step++) {
      controls.step(2000)
      await pause(below(300))
    }
  }

  async function comesRight(after: string): Promise<void> {
    const scene = controls.snapshotFor(victim.role).role_presences[victim.role]?.scene
    const look = async () => [await viewerId(), (await sceneShown(page))?.scene, ...(await sceneFaults(page))]
    await expect.poll(look, { ...PATIENCE, message: after }).toEqual([victim.role, scene])
  }

  await hurryScenes(page, 8)
  await page.goto(`${first.address}&surface=fishtank`)
  await comesRight('the start')

  const deck: string[] = []
  for (let dealt = 0; dealt < FAULTS; dealt += FAULTS_AT_ONCE) {
    const done: string[] = []
    const endings = []
    for (let n = 0; n < FAULTS_AT_ONCE; n++) {
      if (deck.length === 0) deck.push(...Object.keys(HARMS))
      const name = deck.splice(below(deck.length), 1)[0]!
      done.push(name)
      endings.push(await HARMS[name]!(victim))
      if (below(2)) controls.begin(victim.role, pick(PASTIMES), { there: below(3) > 0 })
      await live(1 + below(3))
    }
    for (const end of endings) await end?.()
    controls.faults.stream.length = 0
    await live(2) // a lost update shows only by the next
    await comesRight(`fault ${dealt}: ${done.join(', ')}`)
  }
})
