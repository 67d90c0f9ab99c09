/** Every screen between the address and the game, as players see it. */
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import type { AxeResults, RunOptions } from 'axe-core'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { openClient, startServer, type Client } from './client'
import { openPlayer, type PlayerSettings } from './entry-player'

const server = await startServer()
const withoutGuests = await startServer({ guests: false })
server.city.controls.memory.surveyRequired = true

declare const axe: { run(context: Document, options: RunOptions): Promise<AxeResults> }
const checker = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8')

async function findViolations(page: Page): Promise<string[]> {
  await page.evaluate(checker)
  return page.evaluate(async () => {
    const { violations } = await axe.run(document, { resultTypes: ['violations'] })
    return violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`))
  })
}

/** What ends beyond the window once the texts are twice as large. */
const findCutOff = (page: Page): Promise<string[]> =>
  page.evaluate(() => {
    const root = document.documentElement
    const sizes = [12, 13, 14, 15, 16, 18, 20, 22, 24, 28, 32, 36]
    for (const size of sizes) root.style.setProperty(`--px-text-${size}`, `${2 * size}px`)
    const cut = [...document.querySelectorAll('.screen-shell *')]
      .filter((element) => !element.closest('.px-sr-only, .px-one-line, [aria-hidden=true]'))
      .filter((element) => element.getBoundingClientRect().right > innerWidth)
      .map((element) => element.outerHTML.slice(0, 120))
    for (const size of sizes) root.style.removeProperty(`--px-text-${size}`)
    return cut
  })

type Look = Required<Pick<PlayerSettings, 'size' | 'locale'>>

const visitor =
  (path: string, { origin } = server) =>
  ({ size, locale }: Look) =>
    openClient(origin + path, size, { locale: locale === 'zh' ? 'zh-CN' : 'en-US' })
const player = (path: string, consents?: boolean) => (look: Look) => openPlayer(server, path, { ...look, consents })

async function guest(path: string, look: Look): Promise<Client> {
  const client = await visitor('/?play=guest')(look)
  await client.page.waitForURL(/data-use/)
  await client.page.goto(server.origin + path)
  return client
}

const SCREENS: [name: string, open: (look: Look) => Promise<Client>][] = [
  ['login', visitor('/?reason=expired', withoutGuests)],
  ['login-guests', visitor('/')],
  ['login-keep', (look) => guest('/?guest=keep&tab=register', look)],
  ['forgot-password', visitor('/auth/forgot-password')],
  ['restart-signup', visitor('/auth/complete-signup')],
  [
    'complete-signup',
    async (look) => {
      const client = await visitor('/')(look)
      await client.page.evaluate(() => sessionStorage.setItem('signup_email', 'ann@example.com'))
      await client.page.goto(`${server.origin}/auth/complete-signup`)
      return client
    },
  ],
  ['data-use', player('/worlds', false)],
  ['data-use-guest', (look) => guest('/worlds', look)],
  ['welcome', player('/welcome')],
  ['survey', player('/survey')],
  ['community-empty', player('/community-group')],
  ['community', player('/community-group?world_id=willow_quay&qr_url=/assets/ui/login_hero.png&redirect=/worlds')],
  ['account', player('/account')],
  ['account-guest', (look) => guest('/account', look)],
  ['account-delete', player('/account/delete')],
]

test.each<[Look['size'], Look['locale']]>([
  ['phone', 'en'],
  ['wide', 'zh'],
  ['phone', 'zh'],
  ['wide', 'en'],
])('everyone can use the entry screens: %s, %s', async (size, locale) => {
  for (const [name, open] of SCREENS) {
    const { page, shot, expected } = await open({ size, locale })
    expected.push(/401/)
    await page.locator('.screen-shell').waitFor()
    await page.waitForLoadState('networkidle')
    if (name === 'login') await page.locator('.intro-over').waitFor()
    await shot(`entry-${name}-${size}-${locale}`)
    expect([name, await findViolations(page), await findCutOff(page)]).toEqual([name, [], []])
    await page.context().close()
  }
})
