/**
 * Checks that the scene recovers from random harms, such as a lost update or a failed picture. After each round, the
 * page must agree with the local city again. The run ends when every kind of harm has had an effect.
 * For a longer run, set the least number of effects and a seed: SCENE_FAULTS=1000 SEED=7.
 */
import { expect, test } from 'vitest'
import { createChance } from '../dev/fault-trial/seeded-chance'
import { PROTOCOL_HEADER, newResident } from '../local-world/visitor'
import { startServer } from './client'
import { newcomer } from './game-screen'
import { HARMS, pause, prepareHiding, refuse, reroute, type Victim } from './scene-harms'
import { hurryScenes, repairsOf, sceneDefects, sceneShown, worldCopyOf } from './scene-watch'
import { troublesOf } from './troubles'

const FAULTS = Number(process.env.SCENE_FAULTS ?? 0)
const FAULTS_AT_ONCE = 3
const ROUNDS_BETWEEN_QUIET_STRETCHES = 10
const PASTIMES = ['swim', 'jog', 'workout', 'groceries', 'tea', 'fieldWork', 'fish', 'sing', 'nap', 'library'] as const
const KINDS = Object.keys(HARMS)
/** Console messages that the harms themselves cause. */
const CAUSED = [/status of (502|409)/, /EnvironmentFailure/, /net::ERR_INCOMPLETE_CHUNKED_ENCODING/]

const server = await startServer()
const { controls } = server.city
const chance = createChance(Number(process.env.SEED ?? 1))

async function openTrial() {
  const options = { viewport: { width: 375, height: 500 }, deviceScaleFactor: 1 }
  const { page, expected, world, address, role: first } = await newcomer(server, 'wide', 'en', options)
  expected.push(...CAUSED)
  const troubles = troublesOf(page)
  const repairs = repairsOf(page)

  const post = async (path: string, data: object, token = '') => {
    const headers = { ...PROTOCOL_HEADER, Authorization: `Bearer ${token}` }
    return (await page.request.post(`${server.origin}/api${path}`, { data, headers })).json()
  }
  const { access_token } = await post('/auth/refresh', {})
  const { role_id: second } = await post('/role/create', newResident(world, { name: 'Juno' }), access_token)
  expect(second).toBeTruthy()

  let role = first
  const query = () => `?role_id=${role}&surface=fishtank`
  const victim: Victim = {
    page,
    chance,
    faults: controls.faults,
    goElsewhere: () => controls.begin(role, chance.pick(PASTIMES), { there: chance.below(3) > 0 }),
    async reload() {
      await page.goto(new URL(query(), address).href)
      await page.waitForSelector('.scene-canvas') // before that, the page ignores a change of its address
    },
    switchRole() {
      role = role === first ? second : first
      return page.evaluate((search) => {
        history.replaceState(history.state, '', search)
        window.dispatchEvent(new PopStateEvent('popstate', { state: history.state }))
      }, query())
    },
  }

  /** Lets time pass. Sometimes the window gets the focus, which makes the scene check itself. */
  async function live(steps: number): Promise<void> {
    for (let step = 0; step < steps; step++) {
      controls.step(2000)
      await pause(chance.below(300))
      if (chance.below(3) === 0) await page.evaluate(() => void window.dispatchEvent(new Event('focus')))
    }
  }

  async function comesRight(after: string): Promise<void> {
    const { role_presences, clock } = controls.snapshotFor(role)
    const truth = { viewer: role, time: clock.game_time.modern_time, scene: role_presences[role]?.scene, defects: [] }
    const look = async () => ({
      ...(await worldCopyOf(page)), // otherwise a page that is out of date could seem right
      scene: (await sceneShown(page))?.scene,
      defects: await sceneDefects(page),
    })
    await expect.poll(look, { interval: 100, message: after }).toEqual(truth)
    const errors = troubles.splice(0).filter((trouble) => !CAUSED.some((pattern) => pattern.test(trouble)))
    expect(errors, after).toEqual([])
  }

  /** Without harms, the scene must repair nothing, and the world must not be loaded again. */
  async function needsNoRepair(when: string): Promise<void> {
    const before = await repairs()
    controls.begin(role, chance.pick(PASTIMES))
    for (let stretch = 0; stretch < 2; stretch++) {
      await live(4)
      await comesRight(when)
    }
    expect(await repairs(), when).toEqual(before)
  }

  /** A place whose picture never loads must hold up neither the world copy nor the next place. */
  async function goesOnWithout(place: string): Promise<void> {
    const isThere = () => controls.snapshotFor(role).role_presences[role]?.scene === place
    expect(isThere()).toBe(true)
    const end = await reroute(page, `**/maps/${place}/background.png*`, refuse)
    const isGivenUp = page.waitForEvent('console', (message) => message.text().includes('EnvironmentFailure'))
    await Promise.all([isGivenUp, victim.reload()])
    while (isThere()) await live(1)
    await comesRight(`without ${place}`)
    expect((await repairs()).worlds, 'worlds loaded').toBe(1)
    await end()
  }

  await hurryScenes(page, 8)
  await prepareHiding(page)
  await goesOnWithout('residential_street') // where newcomers arrive
  return { victim, live, comesRight, needsNoRepair }
}

test('the scene recovers by itself from random faults', { timeout: 600_000 + FAULTS * 20_000 }, async () => {
  const { victim, live, comesRight, needsNoRepair } = await openTrial()
  const met: string[] = []
  const deck: string[] = []
  const notYetMet = () => KINDS.filter((kind) => !met.includes(kind))

  function draw(): string {
    // Harms that reload the page are rarer, because a reload ends the effects of all others.
    const all = KINDS.flatMap((kind) => (kind.endsWith('map files') ? [kind] : [kind, kind, kind]))
    if (deck.length === 0) deck.push(...(notYetMet().length > 0 ? notYetMet() : all))
    return deck.splice(chance.below(deck.length), 1)[0]!
  }

  for (let round = 0; met.length < FAULTS || notYetMet().length > 0; round++) {
    if (round % ROUNDS_BETWEEN_QUIET_STRETCHES === 0) await needsNoRepair(`without harms, before round ${round}`)
    const dealt = Array.from({ length: FAULTS_AT_ONCE }, draw)
    const endings = []
    for (const kind of dealt) {
      endings.push({ kind, end: await HARMS[kind]!(victim) })
      if (chance.below(3) === 0) victim.goElsewhere()
      await live(1 + chance.below(3))
    }
    for (const { kind, end } of endings) if (await end()) met.push(kind)
    await live(2) // a lost update is noticed only at the next one
    await comesRight(`round ${round}: ${dealt.join(', ')}`)
    if (FAULTS > 0) console.info(`${met.length} of ${FAULTS} faults: ${dealt.join(', ')}`)
  }
})
