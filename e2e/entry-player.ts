/** Players for the tests: signed up behind the scenes, so that a test starts where its story does. */
import type { BrowserContextOptions } from 'playwright-core'
import { openClient, type Client, type SIZES, type startServer } from './client'

export type Server = Awaited<ReturnType<typeof startServer>>

export const PASSWORD = 'night-street-12'
let players = 0

export interface PlayerSettings {
  size?: keyof typeof SIZES
  locale?: 'en' | 'zh'
  consents?: boolean // to the use of their data by an AI
  options?: BrowserContextOptions
}

/** Somebody with an account opens the client at `path`. */
export async function openPlayer(
  { origin, city }: Server,
  path: string,
  { size = 'phone', locale = 'en', consents = true, options }: PlayerSettings = {},
): Promise<Client & { email: string }> {
  const client = await openClient('about:blank', size, { locale: locale === 'zh' ? 'zh-CN' : 'en-US', ...options })
  const email = `player-${++players}@example.com`
  const ask = (operation: string, data: object) =>
    client.page.context().request.post(`${origin}/api/auth/${operation}`, { data: { email, locale, ...data } })
  await ask('register', {})
  const answer = await ask('complete-signup', { code: city.controls.codeFor(email), password: PASSWORD })
  const { user_id } = await answer.json()
  if (consents)
    await client.page.addInitScript((id) => localStorage.setItem(`ai_data_use.2026-09-19.${id}`, 'yes'), user_id)
  await client.page.goto(origin + path)
  return Object.assign(client, { email })
}
