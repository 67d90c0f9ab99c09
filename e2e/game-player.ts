/** A player who has a resident already, so that a test of the game starts in the game. */
import type { BrowserContext, Page } from 'playwright-core'
import { PROTOCOL_VERSION } from '@/app/http/protocol-version'
import type { Controls } from '../local-world/city'
import { newResident } from '../local-world/visitor'

export interface Arrival {
  world: string
  role: string
  name: string
  address: string // of the game; ends with a query, so add parameters with `&`
}

const WORLDS = { en: 'willow_quay', zh: 'liu_an' }
const NAMES = { en: 'Finn', zh: '小满' }
const players = new WeakMap<object, number>() // the number of players in each city

/** Registers a player by direct requests, signs the browser in, and creates a resident in the city of that language. */
export async function moveIn(
  context: BrowserContext,
  origin: string,
  controls: Pick<Controls, 'codeFor'>,
  locale: 'en' | 'zh' = 'en',
): Promise<Arrival> {
  const headers: Record<string, string> = { 'X-KQR-Protocol-Version': String(PROTOCOL_VERSION) }
  async function post(path: string, data: object) {
    const answer = await context.request.post(`${origin}/api${path}`, { data, headers })
    if (!answer.ok()) throw new Error(`${path}: ${await answer.text()}`)
    return answer.json()
  }
  const number = (players.get(controls) ?? 0) + 1
  players.set(controls, number)
  const email = `watcher-${number}@example.com`
  await post('/auth/register', { email, locale })
  const signup = { email, locale, code: controls.codeFor(email), password: 'night-street-12' }
  const { user_id, access_token } = await post('/auth/complete-signup', signup)
  await context.addInitScript((id) => localStorage.setItem(`ai_data_use.2026-09-19.${id}`, 'yes'), user_id)

  headers.Authorization = `Bearer ${access_token}`
  const [world, name] = [WORLDS[locale], number > 1 ? `${NAMES[locale]} ${number}` : NAMES[locale]]
  const { role_id: role } = await post('/role/create', newResident(world, { name }))
  return { world, role, name, address: `${origin}/world/${world}?role_id=${role}` }
}

const NO_SCENE = Buffer.from('export default { inheritAttrs: false, render() {} }').toString('base64')

/**
 * From now on, the pages of `context` load an empty scene, because the real one is slow without a graphics card.
 * A scene that is already open stays until the page is reloaded.
 */
export async function leaveOutScene(context: BrowserContext): Promise<void> {
  // A Playwright route would delay every request, and turn off the browser's cache.
  async function answerFor(page: Page): Promise<void> {
    const session = await context.newCDPSession(page)
    session.on('Fetch.requestPaused', ({ requestId }) => {
      const responseHeaders = [{ name: 'Content-Type', value: 'text/javascript' }]
      const answer = { requestId, responseCode: 200, responseHeaders, body: NO_SCENE }
      session.send('Fetch.fulfillRequest', answer).catch(() => {}) // the page may be gone
    })
    await session.send('Fetch.enable', { patterns: [{ urlPattern: '*/SceneCanvas-*.js' }] })
    await session.send('Network.enable')
    await session.send('Network.setCacheDisabled', { cacheDisabled: true }) // drops a cached scene
    await session.send('Network.disable')
  }
  context.on('page', (page) => void answerFor(page).catch(() => {}))
  await Promise.all(context.pages().map(answerFor))
}
