/** Opens the client for a test's player. Accounts are made by direct requests, so a test starts at its own screen. */
import type { BrowserContextOptions, Locator, Page } from 'playwright-core'
import en from '@/entry/texts/en'
import zh from '@/entry/texts/zh'
import { PROTOCOL_HEADER } from '../local-world/visitor'
import { openClient, type Client, type SIZES, type startServer } from './client'
import { typeInto } from './typing'

export type Server = Awaited<ReturnType<typeof startServer>>

export const PASSWORD = 'night-street-12'
const BROWSER_LANGUAGES = { en: 'en-US', zh: 'zh-CN' }
/** Stops the street behind the entry screens: its constant motion takes more time than most tests. */
const CALM = { reducedMotion: 'reduce' } as const
let players = 0

export interface PlayerSettings {
  size?: keyof typeof SIZES
  locale?: 'en' | 'zh'
  operator?: boolean
  consents?: boolean // to the use of their data by an AI
  options?: BrowserContextOptions
}

/** Somebody with an account opens the client at `path`. */
export async function openPlayer(
  { origin, city }: Server,
  path: string,
  { size = 'phone', locale = 'en', operator, consents = true, options }: PlayerSettings = {},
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
  await client.page.goto(origin + path)
  return Object.assign(client, { email })
}

/** Somebody whom the city does not know opens the client at `path`. */
export async function openVisitor(
  { origin }: Server,
  path: string,
  { size = 'phone', locale = 'en', options }: PlayerSettings = {},
): Promise<Client> {
  const client = await openClient(origin + path, size, { locale: BROWSER_LANGUAGES[locale], ...CALM, ...options })
  client.expected.push(/auth\/refresh .*401/) // nobody is signed in yet
  return client
}

/** What a player does on a page by keyboard alone. Buttons and fields are found by their texts. */
export function keyboardOn(page: Page) {
  /** Tab by Tab, so that whatever cannot be reached this way fails the test. */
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

/** Leaves the look, the personality and the tags to chance, and stops at the name. */
export async function chooseSomebody(page: Page): Promise<void> {
  const { press } = keyboardOn(page)
  for (const button of ['Random', 'Next', 'Next']) await press(button)
}
