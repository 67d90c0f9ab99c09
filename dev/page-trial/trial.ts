/**
 * Opens every screen once to see what it requests. Then opens it again while one of these requests is never answered,
 * refused once or gets a 404, or while the browser is offline. The screen must stay usable or offer a way to continue,
 * recover when the connection is back, and keep what the player has typed.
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

const PATIENCE = 80 // seconds, after which no loading sign may be left
const [LARGE_STEP, SMALL_STEP] = [20, 5] // seconds that the page's clock jumps at a time
const WORDS = 'A sentence that is not yet'
const SHOTS = '.shots/page-trial'

/** Without one of these, a screen may show an error or a gap: code, API data, faces, the resident's flat, paving. */
const INDISPENSABLE =
  /\/api\/|\.(js|css)$|\/(portrait|character)_generator\/|\/maps\/(unit_one_bedroom\/(?!furniture)|world_map\/paving)/

/** Not tried: a resident can be created without the count of free places, so that error message needs no button. */
const SKIPPED = /^createRoleInWorld: .*\/characters /

interface Mishap {
  name: string
  screen: Screen
  well: View // what the screen shows when nothing goes wrong
  harm: Harm
}

const LOST_LINE: Harm = { thing: 'the connection', fate: 'is lost' }

/** The part of a URL that differs within a set of files, such as all furniture. Only two files of a set are tried. */
const IN_SET =
  /(?<=\/(furniture|cards|\w+_generator|world_map(?!\/paving))\/).*|(?<=\/maps\/).*(?=\/\w+\.json)|(?<=\/[a-z]+-).*(?=\.woff2)/

/** Runs `work` for all items. Each browser takes the next one as soon as it is free. */
async function runInBrowsers<Item, Result>(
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

/**
 * Opens every screen to see what it requests, and returns what to break: API requests on every screen that sends them,
 * files only on the first screen, and only two files of each set.
 */
async function findMishaps(browsers: Browser[], sessions: Sessions, screens: Screen[]): Promise<Mishap[]> {
  const found = await runInBrowsers(browsers, screens, async (browser, screen) => {
    const { page, asked, pass, close } = await visit(browser, sessions, screen, LARGE_STEP)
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
    // offline, a route whose code isn't loaded yet opens only after a press on Retry
    const staysAway = screen.isRoute && [...asked].some((thing) => thing.endsWith('.js'))
    if (!screen.isFirst && !staysAway) harms.push(LOST_LINE)
    return harms.map((harm) => ({ name: `${screen.name}: ${harm.thing} ${harm.fate}`, screen, well, harm }))
  })
}

/** Writes into every field. Returns what the fields then hold. */
async function write(page: Page, { drafts }: View): Promise<string[]> {
  const fields = page.locator(FIELDS).locator('visible=true')
  const last = fields.nth(Math.max(0, drafts.length - 1))
  if (drafts.length) await last.waitFor({ timeout: 3000 }).catch(() => {}) // because of the mishap, it may never appear
  await fields.evaluateAll((all, words) => {
    for (const field of all as HTMLInputElement[]) {
      if (field.readOnly || field.disabled) continue
      field.value = words
      field.dispatchEvent(new Event('input', { bubbles: true }))
    }
  }, WORDS)
  return (await viewOf(page)).drafts
}

function defectsIn(view: View, well: View, mayComplain: boolean): string[] {
  const added = (kind: 'waits' | 'complaints' | 'deadEnds') => view[kind].filter((words) => !well[kind].includes(words))
  const defects = added('waits').map((words) => `still shows a loading sign: ${words}`)
  if (mayComplain) defects.push(...added('deadEnds').map((words) => `shows an error without a way on: ${words}`))
  else defects.push(...added('complaints').map((words) => `shows an error: ${words}`))
  if (!mayComplain && view.painted < well.painted) defects.push('a picture is not drawn')
  if (defects.length || added('complaints').length) return defects
  const missing = well.screens.filter((screen) => !view.screens.includes(screen))
  return missing.map((screen) => `${screen} is missing, without an error message`)
}

/** Returns the screen's defects. Stops at the first ones, so that a screenshot still shows them. */
async function examine(visited: Visit, { screen, well, harm }: Mishap): Promise<string[]> {
  const { page, pass } = visited
  // the furniture editor can't open without the map's pictures
  const isNeeded = INDISPENSABLE.test(harm.thing) || screen.name === 'assets.furniture-layout'

  /** Repeats the check until it finds no defect, for at most 9 s: a busy machine may draw the page late. */
  async function look(mayComplain: boolean): Promise<string[]> {
    for (let looks = 1; ; looks++) {
      const defects = defectsIn(await viewOf(page), well, mayComplain)
      if (!defects.length || looks === 30) return defects
      await pause(300)
    }
  }

  await pass(5)
  const written = await write(page, well)
  await pass(PATIENCE)
  const defects = await look(isNeeded || harm === LOST_LINE)
  if (defects.length) return defects

  if (harm.fate !== 'is refused once') {
    await page.context().setOffline(true)
    await pass(20)
    await page.context().setOffline(false)
    await pass(PATIENCE / 2)
    for (const defect of await look(isNeeded)) defects.push(`after the connection is back, ${defect}`)
  }
  const { drafts } = await viewOf(page)
  if (written.some((words) => !drafts.includes(words))) defects.push('the typed text is lost')
  return defects
}

interface Settings {
  sessions: Sessions
  screens: Screen[]
  browserCount: number
  only?: RegExp // tries only mishaps whose name matches
  most?: number // how many mishaps at most, drawn at random
  seed?: number
  tell?(line: string): void
}

/** Tries the mishaps, and returns the defects that it found, one line each. */
export async function runPageTrial({
  sessions,
  screens,
  browserCount,
  only = /./,
  most = Infinity,
  seed = 1,
  tell = () => {},
}: Settings): Promise<string[]> {
  mkdirSync(SHOTS, { recursive: true })
  const browsers = await Promise.all(Array.from({ length: browserCount }, launchBrowser))
  const all = (await findMishaps(browsers, sessions, screens)).filter(
    ({ name }) => only.test(name) && !SKIPPED.test(name),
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
    if (visited.reloads) wrong.push('the page has reloaded itself')
    if (step === SMALL_STEP && wrong.length) {
      await visited.page.screenshot({ path: `${SHOTS}/${name.replaceAll('/', ' ')}.png` }).catch(() => {})
      tell(`${name}\n    ${wrong.join('\n    ')}`)
    }
    if (harm !== LOST_LINE && !visited.asked.has(harm.thing)) unmet += 1
    await visited.close()
    return wrong
  }
  const defects = await runInBrowsers(browsers, mishaps, async (browser, mishap) => {
    let wrong = await tryOut(browser, mishap, LARGE_STEP)
    // With large steps of the clock, slow work may stay unfinished. So a defect counts only if small steps show it too.
    if (wrong.length) wrong = await tryOut(browser, mishap, SMALL_STEP)
    if (++done % 100 === 0) tell(`${done} done`)
    return wrong.map((defect) => `${mishap.name}: ${defect}`)
  })
  await Promise.all(browsers.map((browser) => browser.close()))
  if (unmet > mishaps.length / 10) defects.push([`${unmet} mishaps had no effect: the page did not send the request`])
  return defects.flat()
}
