/** Spoils the backend's answers to a page: they fail, have gaps, or contain markup. */
import type { Page, Route } from 'playwright-core'

const MARKUP = '<img src=x onerror=hacked=1><script>hacked=1</script>[x](javascript:hacked=1)'

type Mood = 'well' | 'failing' | 'incomplete' | 'patchy' | 'marked up'

const isRecord = (value: unknown): value is object => typeof value === 'object' && value !== null

/** Texts for players begin with a capital or a Chinese character; ids, keys and times do not. */
const isWording = (text: string) => /^[\p{Lu}\p{Lo}]/u.test(text) && !/^[A-Z\d_]+$/.test(text)

function markUp(value: unknown): unknown {
  if (typeof value === 'string') return isWording(value) ? value + MARKUP : value
  if (Array.isArray(value)) return value.map(markUp)
  return isRecord(value) ? Object.fromEntries(Object.entries(value).map(([key, one]) => [key, markUp(one)])) : value
}

/** Removes every list and record from an answer. */
const leaveOut = (body: object) =>
  Array.isArray(body) ? [] : Object.fromEntries(Object.entries(body).filter(([, value]) => !isRecord(value)))

/** Keeps the lists, but adds a `null` to each, and applies `leaveOut` to its first entry. */
function addGaps(value: unknown): unknown {
  if (Array.isArray(value)) {
    const [first, ...others] = value.map(addGaps)
    return [isRecord(first) ? leaveOut(first) : first, ...others, null]
  }
  return isRecord(value) ? Object.fromEntries(Object.entries(value).map(([key, one]) => [key, addGaps(one)])) : value
}

const FAILURES = [(route: Route) => route.fulfill({ status: 500, json: {} }), (route: Route) => route.abort()]

/** Requests that the game sends by itself on any screen. No screen shows that it waits for them. */
const UNSEEN = /^\/(game\/logs\/.*|game\/blocks|shop\/energy|config|registry\/.*)$/

const PATIENCE = 5000 // ms in which a page must show that it waits

export async function controlAnswers(page: Page, { isWaiting }: { isWaiting: () => Promise<boolean> }) {
  let failures = 0
  let held = Promise.resolve()
  const backend = {
    mood: 'well' as Mood,
    awaited: [] as string[], // paths of failed requests for which the page showed that it waits
    begin(mood: Mood) {
      backend.mood = mood
      backend.awaited = []
    },
    /** Holds back all answers until the returned function is called, so that the screen stays as it is. */
    hold(): () => void {
      let release = () => {}
      held = new Promise((resolve) => (release = resolve))
      return release
    },
  }

  /** Fails a request once the page shows that it waits, at the latest after `PATIENCE`. */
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
    const change = { incomplete: leaveOut, patchy: addGaps, 'marked up': markUp }[backend.mood]
    const response = await route.fetch()
    const body: unknown = await response.json().catch(() => null)
    await route.fulfill(isRecord(body) ? { response, json: change(body) } : { response })
  })
  return backend
}

/** Whether the page has run any of the markup, or has made elements of it. */
export const hasRunMarkup = (page: Page): Promise<boolean> =>
  page.evaluate(
    () => 'hacked' in window || document.querySelector('img[src=x], [onerror], a[href^=javascript]') !== null,
  )
