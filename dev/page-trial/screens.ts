/** Lists every screen of the client, and how to open it. */
import type { Page } from 'playwright-core'
import { createMemoryHistory, createRouter } from 'vue-router'
import { routes } from '@/app/routes/routes'
import { goTo } from '../../e2e/go-to'
import { actionsOn } from '../../e2e/tour/page-actions'
import { createWalker } from '../../e2e/tour/walk'
import { WAYS } from '../../e2e/tour/ways'

export type Visitor = 'stranger' | 'player' | 'operator'

export interface Screen {
  name: string
  visitor: Visitor
  isFirst?: boolean // opening it loads the client
  isRoute?: boolean // opened by the router, which keeps the previous screen until this one's code has loaded
  hasScene?: boolean
  approach(page: Page): Promise<void> // all steps but the last; their requests don't count as this screen's
  enter(page: Page): Promise<void>
}

/** Values for the parameters in the routes' paths. */
export type Ids = Record<'worldId' | 'roleId' | 'userId', string>

/** The page from which each visitor opens a route. */
const START_PAGES = { stranger: '/auth/forgot-password', player: '/account', operator: '/admin/settings/community' }

async function load(page: Page, address: string): Promise<void> {
  const { settle } = actionsOn(page, 'en')
  await page.goto(address)
  await page.locator('.app-boot').waitFor({ state: 'detached' })
  await settle()
}

export function allScreens(origin: string, ids: Ids): Screen[] {
  const router = createRouter({ history: createMemoryHistory(), routes })
  const game = `${origin}/world/${ids.worldId}?role_id=${ids.roleId}`
  const begin = (page: Page, address: string) => page.goto(address, { waitUntil: 'commit' }).then(() => {})

  const atAddress = router.getRoutes().flatMap(({ name, path }): Screen[] => {
    if (!name || name === 'game') return []
    const { meta, fullPath } = router.resolve(path.replace(/:(\w+)/, (_, part: keyof Ids) => ids[part]))
    const visitor = meta.requiresAdmin ? 'operator' : meta.requiresAuth ? 'player' : 'stranger'
    return [
      {
        name: String(name),
        visitor,
        isRoute: true,
        approach: (page) => load(page, origin + START_PAGES[visitor]),
        enter: (page) => goTo(page, origin + fullPath),
      },
    ]
  })

  const byPressing = Object.entries(WAYS).map(([name, { from, press }]): Screen => ({
    name,
    visitor: 'player',
    async approach(page) {
      await load(page, game)
      if (from) await createWalker(actionsOn(page, 'en')).open(from)
    },
    async enter(page) {
      const { find } = actionsOn(page, 'en')
      for (const control of press) await find(control).click()
    },
  }))

  const first = { isFirst: true, approach: async () => {} }
  const startAtChat = {
    ...first,
    visitor: 'player',
    enter: (page: Page) => begin(page, `${game}&surface=player`),
  } as const
  return [
    { ...startAtChat, name: 'start-at-chat' },
    // slow to open, so only the scene's own files are tried here
    { ...startAtChat, name: 'start-at-chat+scene', hasScene: true },
    { ...first, name: 'start', visitor: 'stranger', enter: (page) => begin(page, origin) },
    ...byPressing,
    ...atAddress,
  ]
}
