/** A bad connection between a page and the city, and how a player reads and presses on that page. */
import type { BrowserContext, Page } from 'playwright-core'
import { vi } from 'vitest'
import { protocolHeaders } from '@/app/http/protocol-version'

/**
 * What can happen to a request. "Done" means that the city carries it out.
 * lost: done, but the answer is lost. dropped: never arrives. late: seems dropped, but arrives later.
 * slow: done, but answered after a while. reload: done, but the page is reloaded before the answer.
 * busy, throttled: refused for now. proxy 404: a proxy answers in the backend's place. refused: refused for good.
 */
export const MISHAPS = [
  'lost',
  'dropped',
  'late',
  'slow',
  'reload',
  'busy',
  'throttled',
  'proxy 404',
  'refused',
] as const
export type Mishap = (typeof MISHAPS)[number]
export const REFUSAL = 'Refused for good.'

/** Whether the page doesn't know the result of the request after this mishap. */
export const isUnanswered = (mishap?: Mishap | null): boolean =>
  Boolean(mishap) && mishap !== 'slow' && mishap !== 'refused'

interface Requests {
  inFlight: number
  late: (() => Promise<unknown>)[]
}
declare const requests: Requests
declare const nextMishap: (path: string) => Promise<Mishap | null>

// Runs in the page. The city can't break the connection instead, because browsers repeat such requests by themselves.
function spoilFetch({ refusal, backendHeaders }: { refusal: string; backendHeaders: Record<string, string> }) {
  const send = window.fetch.bind(window)
  const state: Requests = { inFlight: 0, late: [] }
  // Returns the body without a wait. So the screen shows the answer before the request stops counting as in flight.
  const atOnce = (answer: Response, body: string) =>
    Object.assign(answer, { text: async () => body, json: async () => JSON.parse(body) })
  const refuse = (status: number, detail?: string, headers = backendHeaders) =>
    atOnce(new Response(null, { status, headers }), JSON.stringify({ detail }))

  async function carry(address: RequestInfo | URL, init?: RequestInit): Promise<Response> {
    const mishap = init?.method === 'POST' && (await nextMishap(new URL(String(address), location.href).pathname))
    if (mishap === 'busy') return refuse(503)
    if (mishap === 'throttled') return refuse(429)
    if (mishap === 'proxy 404') return atOnce(new Response(null, { status: 404 }), '404 page not found')
    if (mishap === 'refused') return refuse(422, refusal, {})
    if (mishap === 'late') state.late.push(() => send(address, { ...init, signal: null }))
    if (mishap === 'late' || mishap === 'dropped') throw new TypeError('Failed to fetch')
    const answer = await send(address, init)
    const body = await answer.clone().text()
    if (mishap === 'lost') throw new TypeError('Failed to fetch')
    if (mishap === 'slow') await new Promise((resolve) => setTimeout(resolve, 200))
    if (mishap === 'reload') await new Promise(() => location.reload())
    return atOnce(answer, body)
  }

  Object.assign(window, { requests: state })
  window.fetch = (address, init) => {
    if (!String(address).includes('/api/')) return send(address, init)
    state.inFlight += 1
    return carry(address, init).finally(() => setTimeout(() => (state.inFlight -= 1)))
  }
}

/** Spoils the connection of all pages: `deal` decides what happens to the next request for a path. */
export async function spoilRequests(context: BrowserContext, deal: (path: string) => Mishap | null) {
  await context.exposeFunction('nextMishap', (path: string) => deal(path.replace('/api', '')))
  await context.addInitScript(spoilFetch, { refusal: REFUSAL, backendHeaders: protocolHeaders })
}

export const sendLateRequests = (page: Page) =>
  page.evaluate(async () => void (await Promise.all(requests.late.splice(0).map((send) => send()))))

const OFTEN = { polling: 20 }

/** Waits until no request is open and the screen shows one of `sights`. Returns the match's name and number. */
export async function read<Sight extends string>(page: Page, sights: Record<Sight, RegExp>) {
  const names = Object.keys(sights).filter((name): name is Sight => name in sights)
  const patterns = names.map((name) => sights[name].source)
  try {
    const found = await page.waitForFunction(
      (sources) => {
        const text = document.querySelector<HTMLElement>('.game-main')?.innerText.replaceAll(/\s+/g, ' ') ?? ''
        const matches = sources.map((source) => new RegExp(source).exec(text))
        const index = matches.findIndex(Boolean)
        return requests.inFlight === 0 && index >= 0 ? { index, figure: matches[index]?.[1] ?? '' } : null
      },
      patterns,
      OFTEN,
    )
    const { index, figure } = (await found.jsonValue())!
    return { sight: names[index]!, figure: Number(figure.replaceAll(',', '')) }
  } catch (cause) {
    throw new Error(`The page shows none of ${patterns.join(' ; ')}, but: ${await page.innerText('body')}`, { cause })
  }
}

/**
 * Presses the last button that matches `words`, as soon as it is enabled. An impatient player does so several `times`.
 * Stops waiting when the screen no longer matches `open`, because some buttons vanish once the result is known.
 */
export async function press(page: Page, words: RegExp, times = 1, open = /^/) {
  // Finds and presses the button in one step, because a sync could disable it in between.
  const tryNow = () =>
    page.evaluate(
      ([source, count, openSource]) => {
        const buttons = [...document.querySelectorAll<HTMLButtonElement>('button:enabled')]
        const button = buttons.findLast((one) => one.offsetWidth > 0 && new RegExp(source).test(one.innerText.trim()))
        for (let left = count; left > 0; left--) button?.click()
        const text = document.querySelector<HTMLElement>('.game-main')?.innerText.replaceAll(/\s+/g, ' ') ?? ''
        return Boolean(button) || !new RegExp(openSource).test(text)
      },
      [words.source, times, open.source] as const,
    )
  await vi.waitUntil(tryNow, { timeout: 30_000, interval: 10 }).catch(async (cause: unknown) => {
    throw new Error(`The page has no button ${words}: ${await page.innerText('body')}`, { cause })
  })
}
