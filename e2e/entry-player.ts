/** Opens the client for a player. Accounts are created by direct requests, so that a test can start at any screen. */
import type { BrowserContextOptions, Locator, Page } from 'playwright-core'
import en from '@/entry/texts/en'
import zh from '@/entry/texts/zh'
import { PROTOCOL_HEADER } from '../local-world/visitor'
import { openClient, type Client, type SIZES, type startServer } from './client'
import { typeInto } from './typing'

export type Server = Awaited<ReturnType<typeof startServer>>

export const PASSWORD = 'night-street-12'
const BROWSER_LANGUAGES = { en: 'en-US', zh: 'zh-CN' }
/** Stops the animated street behind the entry screens: drawing it would slow down the tests. */
const CALM = { reducedMotion: 'reduce' } as const
let players = 0

export interface PlayerSettings {
  size?: keyof typeof SIZES
  locale?: 'en' | 'zh'
  operator?: boolean
  consents?: boolean // to an AI's use of the player's data
  savesData?: boolean // with the browser's data saver, the client loads no screen ahead
  options?: BrowserContextOptions
}

/** Opens the client at `path` for a new player with an account, who is signed in. */
export async function openPlayer(
  { origin, city }: Server,
  path: string,
  { size = 'phone', locale = 'en', operator, consents = true, savesData, options }: PlayerSettings = {},
): Promise<Client & { email: string }> {
  const client = await openClient('about:blank', size, { locale: BROWSER_LANGUAGES[locale], ...CALM, ...options })
  const email = `player-${++players}@example.com`
  const ask = (operation: string, data: object) =>
    client.page
      .context()
      .request.post(`${origin}/api/auth/${operation}`, { data: { email, locale, ...data }, headers: PROTOCOL_HEADER })
  if (operator) city.controls.appoint(email)
  await ask('register', {})
  const answer = await ask('complete-signup', { code: city.controls.codeFor(email), password: PASSWORD })
  const { user_id } = await answer.json()
  if (consents)
    await client.page.addInitScript((id) => localStorage.setItem(`ai_data_use.2026-09-19.${id}`, 'yes'), user_id)
  if (savesData)
    await client.page.addInitScript(() => Object.defineProperty(navigator, 'connection', { value: { saveData: true } }))
  await client.page.goto(origin + path)
  return Object.assign(client, { email })
}

/** Opens the client at `path` for somebody without an account. */
export async function openVisitor(
  { origin }: Server,
  path: string,
  { size = 'phone', locale = 'en', options }: PlayerSettings = {},
): Promise<Client> {
  const client = await openClient(origin + path, size, { locale: BROWSER_LANGUAGES[locale], ...CALM, ...options })
  client.expected.push(/auth\/refresh .*401/) // nobody is signed in yet
  return client
}

/** Returns functions that use a page by keyboard alone. They find buttons and fields by their texts. */
export function keyboardOn(page: Page) {
  async function reach(control: Locator): Promise<void> {
    await control.and(page.locator(':not(:disabled)')).waitFor()
    for (let tabs = 0; tabs < 100; tabs++) {
      if (await control.evaluate((element) => element === document.activeElement)) return
      await page.keyboard.press('Tab')
    }
    throw new Error(`The keyboard never reaches ${control}`)
  }
  return {
    async press(name: string | RegExp, role: 'button' | 'link' = 'button') {
      await reach(page.getByRole(role, { name, exact: true }))
      await page.keyboard.press('Enter')
    },
    async type(label: string, text: string) {
      const field = page.getByLabel(label, { exact: true })
      await reach(field)
      await typeInto(field, text)
    },
    read: (text: string) => page.getByText(text).first().waitFor(),
    typed: (label: string) => page.getByLabel(label, { exact: true }).inputValue(),
  }
}

export const TEXTS = { en, zh }

/** Creates a random resident, up to the step that asks for the name. */
export async function chooseSomebody(page: Page): Promise<void> {
  const { press } = keyboardOn(page)
  for (const button of ['Random', 'Next', 'Next']) await press(button)
}
