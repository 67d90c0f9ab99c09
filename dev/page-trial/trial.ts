/**
 * What each screen asks for is found out by opening it. Then one thing at a time is never answered, refused or not there,
 * or the screen is opened while the line is gone. It goes on without it or offers a way on, comes back with the line, and
 * takes nothing from the player's hands.
 */
import { mkdirSync } from 'node:fs'
import { setTimeout as pause } from 'node:timers/promises'
import type { Browser, Page } from 'playwright-core'
import { launchBrowser } from '../../e2e/browser'
import { sceneShown } from '../../e2e/scene-watch'
import { createChance } from '../fault-trial/seeded-chance'
import type { Screen } from './screens'
import { FIELDS, type View, viewOf } from './view'
import { type Harm, type Sessions, type Visit, visit } from './visit'

const PATIENCE = 80 // seconds, after which nothing may wait any more
const [HASTE, LEISURE] = [20, 5] // seconds, that the clock is moved on at once
const WORDS = 'A sentence that is not yet'
const SHOTS = '.shots/page-trial'

/** What may leave a complaint or a gap: code, answers, a face's layers, the resident's own flat, the map's ground. */
const INDISPENSABLE =
  /\/api\/|\.(js|css)$|\/(portrait|character)_generator\/|\/maps\/(unit_one_bedroom\/(?!furniture)|world_map\/paving)/

/** Who is being made can be made though nobody counts the places left; the recap shows the way to the market with its news. */
const GOES_ON = /^(createRoleInWorld: .*\/characters|detail\.market: (GET \/api\/game\/market|the line)) /

interface Mishap {
  name: string
  screen: Screen
  well: View // of that screen, when nothing goes wrong
  harm: Harm
}

const LOST_LINE: Harm = { thing: 'the line', fate: 'is gone' }

/** One of a set is loaded like the next. */
const IN_SET =
  /(?<=\/(furniture|cards|\w+_generator|world_map(?!\/paving))\/).*|(?<=\/maps\/).*(?=\/\w+\.json)|(?<=\/[a-z]+-).*(?=\.woff2)/

/** Every browser takes the next as soon as it is free. */
async function share<Item, Result>(
  browsers: Browser[],
  items: Item[],
  work: (browser: Browser, item: Item) => Promise<Result>,
): Promise<Result[]> {
  const results: Result[] = []
  const waiting = items.entries()
  const takeTurns = async (browser: Browser) => {
    for (const [index, item] of waiting) results[index] = await work(browser, item)
  }
  await Promise.all(browsers.map(takeTurns))
  return results
}

/** A request goes without an answer on each screen that sends it; a file where it is first needed, and of a set the first two. */
async function findMishaps(browsers: Browser[], sessions: Sessions, screens: Screen[]): Promise<Mishap[]> {
  const found = await share(browsers, screens, async (browser, screen) => {
    const { page, asked, pass, close } = await visit(browser, sessions, screen, HASTE)
    while (screen.hasScene && !(await sceneShown(page))) await pause(100)
    await pass(20)
    const well = await viewOf(page)
    await close()
    return { screen, well, asked }
  })
  const known = new Map<string, number>()
  function harmsTo(thing: string, { hasScene }: Screen): Harm[] {
    const kind = thing.replace(IN_SET, '*')
    const times = known.get(kind) ?? 0
    known.set(kind, times + 1)
    const unanswered: Harm = { thing, fate: 'is never answered' }
    if (times && thing.includes('/api/')) return hasScene ? [] : [unanswered]
    if (times >= (kind === thing ? 1 : 2)) return []
    return [unanswered, { thing, fate: /\/api\/|\.(js|css)$/.test(thing) ? 'is refused once' : 'is not there' }]
  }
  return found.flatMap(({ screen, well, asked }) => {
    const harms = [...asked].flatMap((thing) => harmsTo(thing, screen))
    const staysAway = screen.isRoute && [...asked].some((thing) => thing.endsWith('.js')) // until somebody presses Retry
    if (!screen.isFirst && !staysAway) harms.push(LOST_LINE)
    return harms.map((harm) => ({ name: `${screen.name}: ${harm.thing} ${harm.fate}`, screen, well, harm }))
  })
}

/** Into every field that there is. Gives what then stands in them. */
async function write(page: Page, { drafts }: View): Promise<string[]> {
  const fields = page.locator(FIELDS).locator('visible=true')
  const last = fields.nth(Math.max(0, drafts.length - 1))
  if (drafts.length) await last.waitFor({ timeout: 3000 }).catch(() => {}) // it may lie behind what is missing
  await fields.evaluateAll((all, words) => {
    for (const field of all as HTMLInputElement[]) {
      if (field.readOnly || field.disabled) continue
      field.value = words
      field.dispatchEvent(new Event('input', { bubbles: true }))
    }
  }, WORDS)
  return (await viewOf(page)).drafts
}

function faultsIn(view: View, well: View, mayComplain: boolean): string[] {
  const added = (kind: 'waits' | 'complaints' | 'deadEnds') => view[kind].filter((words) => !well[kind].includes(words))
  const faults = added('waits').map((words) => `still waits: ${words}`)
  if (mayComplain) faults.push(...added('deadEnds').map((words) => `offers no way on: ${words}`))
  else faults.push(...added('complaints').map((words) => `complains: ${words}`))
  if (!mayComplain && view.painted < well.painted) faults.push('a picture is not drawn')
  if (faults.length || added('complaints').length) return faults
  const missing = well.screens.filter((screen) => !view.screens.includes(screen))
  return missing.map((screen) => `${screen} is not there, and nothing says why`)
}

/** Ends with the first faults, so that they are still to be seen. */
async function examine(visited: Visit, { screen, well, harm }: Mishap): Promise<string[]> {
  const { page, pass } = visited
  const isNeeded = INDISPENSABLE.test(harm.thing) || screen.name === 'assets.furniture-layout' // a room is arranged whole

  /** A busy machine may need a moment. */
  async function look(mayComplain: boolean): Promise<string[]> {
    for (let looks = 1; ; looks++) {
      const faults = faultsIn(await viewOf(page), well, mayComplain)
      if (!faults.length || looks === 30) return faults
      await pause(300)
    }
  }

  await pass(5)
  const written = await write(page, well)
  await pass(PATIENCE)
  const faults = await look(isNeeded || harm === LOST_LINE)
  if (faults.length) return faults

  if (harm.fate !== 'is refused once') {
    await page.context().setOffline(true)
    await pass(20)
    await page.context().setOffline(false)
    await pass(PATIENCE / 2)
    for (const fault of await look(isNeeded)) faults.push(`once the line is back, ${fault}`)
  }
  const { drafts } = await viewOf(page)
  if (written.some((words) => !drafts.includes(words))) faults.push('what was typed is gone')
  return faults
}

interface Settings {
  sessions: Sessions
  screens: Screen[]
  hands: number // browsers at once
  only?: RegExp // mishaps of such a name
  most?: number // drawn by lot
  seed?: number
  tell?(line: string): void
}

/** Gives what was wrong, a line each. */
export async function runPageTrial({
  sessions,
  screens,
  hands,
  only = /./,
  most = Infinity,
  seed = 1,
  tell = () => {},
}: Settings): Promise<string[]> {
  mkdirSync(SHOTS, { recursive: true })
  const browsers = await Promise.all(Array.from({ length: hands }, launchBrowser))
  const all = (await findMishaps(browsers, sessions, screens)).filter(
    ({ name }) => only.test(name) && !GOES_ON.test(name),
  )
  const lot = createChance(seed).deal(all)
  const mishaps = Array.from({ length: Math.min(most, all.length) }, () => lot.next().value)
  tell(`${mishaps.length} of ${all.length} mishaps, on ${screens.length} screens`)

  let unmet = 0
  let done = 0
  async function tryOut(browser: Browser, mishap: Mishap, step: number): Promise<string[]> {
    const { name, screen, harm } = mishap
    const visited = await visit(browser, sessions, screen, step, harm)
    const wrong = await examine(visited, mishap).catch((error: Error) => (visited.reloads ? [] : [error.message]))
    if (visited.reloads) wrong.push('the page has loaded itself anew')
    if (step === LEISURE && wrong.length) {
      await visited.page.screenshot({ path: `${SHOTS}/${name.replaceAll('/', ' ')}.png` }).catch(() => {})
      tell(`${name}\n    ${wrong.join('\n    ')}`)
    }
    if (harm !== LOST_LINE && !visited.asked.has(harm.thing)) unmet += 1
    await visited.close()
    return wrong
  }
  const faults = await share(browsers, mishaps, async (browser, mishap) => {
    let wrong = await tryOut(browser, mishap, HASTE)
    if (wrong.length) wrong = await tryOut(browser, mishap, LEISURE) // what takes several steps may not have been through
    if (++done % 100 === 0) tell(`${done} done`)
    return wrong.map((fault) => `${mishap.name}: ${fault}`)
  })
  await Promise.all(browsers.map((browser) => browser.close()))
  if (unmet > mishaps.length / 10) faults.push([`${unmet} things were not asked for again, so nothing went wrong`])
  return faults.flat()
}
