/** Every screen between the address and the game, as players see it. */
import { expect, test } from 'vitest'
import { findCutOff, findViolations } from './accessibility'
import { openClient, startServer, type Client } from './client'
import { openPlayer, type PlayerSettings } from './entry-player'

/**
 * The tests in this file share both servers, so a setting changed on one holds for the screens
 * opened after it.
 */
const server = await startServer()
const withoutGuests = await startServer({ guests: false })
server.city.controls.memory.surveyRequired = true

type Look = Required<Pick<PlayerSettings, 'size' | 'locale'>>

/**
 * Takes the path first and the look later, so SCREENS can name a screen without opening it. The
 * server with guests is the default. The locale `zh` becomes `zh-CN` for the browser, and `en`
 * becomes `en-US`.
 */
const visitor =
  (path: string, { origin } = server) =>
  ({ size, locale }: Look) =>
    openClient(origin + path, size, { locale: locale === 'zh' ? 'zh-CN' : 'en-US' })
const player = (path: string, consents?: boolean) => (look: Look) => openPlayer(server, path, { ...look, consents })

async function guest(path: string, look: Look): Promise<Client> {
  const client = await visitor('/?play=guest')(look)
  // The guest must have arrived at the data-use address before going to another path, or the
  // second navigation could cut off the first.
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
      // Session storage belongs to one origin and tab, so a page of the server has to be open
      // before the email can be stored. The same path without this email is the `restart-signup`
      // entry.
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
    // The name stands on both sides, so a failure tells which screen has the violations or the
    // cut-off text.
    expect([name, await findViolations(page), await findCutOff(page)]).toEqual([name, [], []])
    // Cookies and storage end with their context, so a guest or player of this screen isn't
    // carried into the next.
    await page.context().close()
  }
})
