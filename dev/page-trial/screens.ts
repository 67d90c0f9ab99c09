/** Every screen of the client, and the last step that leads to it. */
import type { Page } from 'playwright-core'
import { createMemoryHistory, createRouter } from 'vue-router'
import { routes } from '@/app/routes/routes'
import { goTo } from '../../e2e/left-open/living'
import { handsOn } from '../../e2e/tour/hands'
import { createWalker } from '../../e2e/tour/walk'
import { WAYS } from '../../e2e/tour/ways'

export type Visitor = 'stranger' | 'player' | 'operator'

export interface Screen {
  name: string
  visitor: Visitor
  isFirst?: boolean // opening it loads the page
  isRoute?: boolean // opened by the router: it replaces the screen before, or doesn't open at all
  hasScene?: boolean
  approach(page: Page): Promise<void> // all steps but the last; their requests don't count as this screen's
  enter(page: Page): Promise<void>
}

/** The ids that the routes' addresses contain. */
export type Ids = Record<'worldId' | 'roleId' | 'userId', string>

/** The page from which each visitor opens a route. */
const HALLS = { stranger: '/auth/forgot-password', player: '/account', operator: '/admin/settings/community' }

async function load(page: Page, address: string): Promise<void> {
  const { settle } = handsOn(page, 'en')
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
        approach: (page) => load(page, origin + HALLS[visitor]),
        enter: (page) => goTo(page, origin + fullPath),
      },
    ]
  })

  const byPressing = Object.entries(WAYS).map(([name, { from, press }]): Screen => ({
    name,
    visitor: 'player',
    async approach(page) {
      await load(page, game)
      if (from) await createWalker(handsOn(page, 'en')).open(from)
    },
    async enter(page) {
      const { find } = handsOn(page, 'en')
      for (const control of press) await find(control).click()
    },
  }))

  const first = { isFirst: true, approach: async () => {} }
  const writing = { ...first, visitor: 'player', enter: (page: Page) => begin(page, `${game}&surface=player`) } as const
  return [
    { ...writing, name: 'game' },
    { ...writing, name: 'live', hasScene: true }, // slow to open, so only the scene's own files are tried here
    { ...first, name: 'start', visitor: 'stranger', enter: (page) => begin(page, origin) },
    ...byPressing,
    ...atAddress,
  ]
}
