/** A backend on a bad day: what it answers to a page, from now on. */
import type { Page, Route } from 'playwright-core'

const MARKUP = '<img src=x onerror=hacked=1><script>hacked=1</script>[x](javascript:hacked=1)'

type Mood = 'well' | 'failing' | 'incomplete' | 'patchy' | 'marked up'

const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null

/** What people read begins with a capital or a character of its own; ids, keys and times do not. */
const isWording = (text: string) => /^[\p{Lu}\p{Lo}]/u.test(text) && !/^[A-Z\d_]+$/.test(text)

function markUp(value: unknown): unknown {
  if (typeof value === 'string') return isWording(value) ? value + MARKUP : value
  if (Array.isArray(value)) return value.map(markUp)
  return isRecord(value) ? Object.fromEntries(Object.entries(value).map(([key, one]) => [key, markUp(one)])) : value
}

/** Every list and record in it is missing. */
const leaveOut = (body: object) =>
  Array.isArray(body) ? [] : Object.fromEntries(Object.entries(body).filter(([, value]) => !isRecord(value)))

/** The lists are there, but each has a hole in it, and its first entry lacks what `leaveOut` takes. */
function riddle(value: unknown): unknown {
  if (Array.isArray(value)) {
    const [first, ...others] = value.map(riddle)
    return [isRecord(first) ? leaveOut(first) : first, ...others, null]
  }
  return isRecord(value) ? Object.fromEntries(Object.entries(value).map(([key, one]) => [key, riddle(one)])) : value
}

/** The backend refuses a request, or the connection is lost on the way: in turns. */
const FAILURES = [(route: Route) => route.fulfill({ status: 500, json: {} }), (route: Route) => route.abort()]

/** The game asks for these by itself, whatever is shown; nobody waits for them. */
const UNSEEN = /^\/(game\/logs\/.*|game\/blocks|shop\/energy|config|registry\/.*)$/

const PATIENCE = 5000 // ms; a page that waits shows it for as long as it does

export async function ruleAnswers(page: Page, { isWaiting }: { isWaiting: () => Promise<boolean> }) {
  let failures = 0
  let held = Promise.resolve()
  const backend = {
    mood: 'well' as Mood,
    awaited: [] as string[], // the paths of what has failed since, and the page was seen to wait for
    begin(mood: Mood) {
      backend.mood = mood
      backend.awaited = []
    },
    /** Nothing is answered until this is called off, so that the screen stays as it is. */
    hold(): () => void {
      let release = () => {}
      held = new Promise((resolve) => (release = resolve))
      return release
    },
  }

  /** Late: once the page says that it waits. */
  async function fail(route: Route, path: string): Promise<void> {
    const answer = FAILURES[failures++ % FAILURES.length]!
    for (const since = Date.now(); !UNSEEN.test(path) && Date.now() < since + PATIENCE;)
      if (await isWaiting()) {
        backend.awaited.push(path)
        break
      }
    await answer(route)
  }

  await page.route(/\/api\/(?!auth\/|game\/stream)/, async (route) => {
    const path = new URL(route.request().url()).pathname.replace('/api', '')
    await held
    if (backend.mood === 'well') return route.continue()
    if (backend.mood === 'failing') return fail(route, path)
    const change = { incomplete: leaveOut, patchy: riddle, 'marked up': markUp }[backend.mood]
    const response = await route.fetch()
    const body: unknown = await response.json().catch(() => null)
    await route.fulfill(isRecord(body) ? { response, json: change(body) } : { response })
  })
  return backend
}

/** Whether any of the markup has become more than text. */
export const hasRunMarkup = (page: Page): Promise<boolean> =>
  page.evaluate(
    () => 'hacked' in window || document.querySelector('img[src=x], [onerror], a[href^=javascript]') !== null,
  )
