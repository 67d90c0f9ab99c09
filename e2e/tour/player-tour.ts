/** A new player sees the whole client, from the address to the last page of the resident's phone. */
import { expect, test } from 'vitest'
import { releaseNotes } from '@/game/navigation/changelog/release-notes'
import { SCREEN_REGISTRY } from '@/ui-kit/registry/screens'
import type { Controls } from '../../local-world/city'
import { deliverOrder, placeOrder } from '../../local-world/state/account/shop-orders'
import { type Client, SIZES, startServer } from '../client'
import { openPlayer, openVisitor } from '../entry-player'
import { leaveOutScene } from '../game-player'
import { sceneShown } from '../scene-watch'
import { AS_GUEST, AS_OPERATOR, COMING_BACK, ENTERING, MOVING_IN, SIGNING_UP, type Stop } from './arrival'
import { actionsOn, screensIn, tab } from './page-actions'
import { checkScreen } from './check-screen'
import type { Locale } from './texts'
import { createWalker } from './walk'
import { WAYS } from './ways'

const NARROW = { ...SIZES.phone, viewport: { width: 320, height: 640 } }

/** Release notes are shown for two weeks only, so the test sets the page's date for these screens. */
const NOTES = ['detail.changelog', 'detail.changelog-entry']
const LAST_NOTE = releaseNotes.map(({ date }) => date).reduce((last, date) => (date > last ? date : last))

/** All screens and tabs of the registry, such as `phone.housing` and `phone.housing+market`. */
const EVERY_SCREEN = SCREEN_REGISTRY.flatMap(({ id, segments }) => [id, ...segments.map((part) => `${id}+${part.id}`)])

/** Gives a new resident what others get only after a while: a housemate, a player's order, every kind of story. */
export function settleIn({ memory, write }: Controls, roleId: string): void {
  const world = Object.values(memory.worlds).find(({ residents }) => roleId in residents)!
  const me = world.residents[roleId]!
  Object.values(world.residents).find(({ owner }) => owner === null)!.home = me.home
  const account = memory.accounts[me.owner!]!
  const wish = { product: 'month_card', quantity: 1, channel: 'stripe_alipay', world: world.id, role: roleId } as const
  deliverOrder(account, placeOrder(account, wish))
  write(roleId, 'all')
}

/** Tests one language at one size. Each combination has its own test file, so that they run in parallel. */
export async function tourTheClient(size: 'phone' | 'wide', locale: Locale): Promise<void> {
  const server = await startServer()
  const { controls } = server.city
  const settings = { size, locale, options: { reducedMotion: 'reduce', ...(size === 'phone' && NARROW) } } as const

  test(`every screen opens, is accessible, and has no broken texts: layout ${size}, language ${locale}`, async () => {
    const seen = new Set<string>()

    async function look(client: Client, name: string): Promise<void> {
      for (const screen of await screensIn(client.page)) seen.add(screen)
      await checkScreen(client, `tour/${locale}-${size}/${name}`)
    }

    async function follow(client: Client, email: string, stops: Stop[]): Promise<void> {
      const player = { ...actionsOn(client.page, locale), controls, email }
      for (const [name, go] of stops) {
        await go(player)
        await expect
          .poll(() => screensIn(client.page), { message: `the screens shown instead of ${name}` })
          .toContain(name.split('+')[0])
        await look(client, name)
      }
    }

    async function walk(names: string[]): Promise<void> {
      const walker = createWalker(actions)
      const lost = new Set<string>()
      for (const name of names) {
        const { from } = WAYS[name]!
        const failure = lost.has(from)
          ? `Not tried, because ${from} did not open`
          : await walker.open(name).then(() => null, String)
        if (failure) lost.add(name)
        else await look(visitor, name)
        expect.soft(failure, name).toBeNull()
      }
    }

    const visitor = await openVisitor(server, '/', settings)
    const { page } = visitor
    const email = 'newcomer@example.com'
    await follow(visitor, email, [...SIGNING_UP, ...MOVING_IN, ...ENTERING])
    const actions = actionsOn(page, locale)
    if (size === 'phone') await actions.press(tab('fishtank'))
    await expect.poll(() => sceneShown(page)).not.toBeNull()
    await look(visitor, 'surface.fishtank')

    settleIn(controls, new URL(page.url()).searchParams.get('role_id')!)
    await leaveOutScene(page.context()) // the scene has been checked, and would slow down the rest
    await page.reload()
    await walk(Object.keys(WAYS).filter((name) => !NOTES.includes(name) && name !== 'surface.fishtank'))
    await page.clock.setSystemTime(`${LAST_NOTE}T12:00`)
    await page.reload()
    await walk(NOTES)
    visitor.expected.push(/status of 428/) // the backend's answer while a survey is due
    await follow(visitor, email, COMING_BACK)

    await follow(await openVisitor(server, '/', settings), '', AS_GUEST)
    await follow(await openPlayer(server, '/worlds', { ...settings, operator: true }), '', AS_OPERATOR)
    expect(EVERY_SCREEN.filter((screen) => !seen.has(screen))).toEqual([])
  })
}
