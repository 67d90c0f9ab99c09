/** Goes from screen to screen of the game as a player does, so that tests can check each or make its requests fail. */
import { findScreen } from '@/ui-kit/registry/screens'
import { type PageActions, screensIn } from './page-actions'
import { WAYS } from './ways'

export interface Walker {
  open(name: string): Promise<void> // opens a screen of `WAYS`, from wherever the player is
  leave(): Promise<void> // goes back in the browser's history until the navigation bars are shown
}

/** Returns the screens that lead to `name`, in the order in which they are opened. `name` is the last. */
function pathTo(name: string): string[] {
  const way = WAYS[name]
  if (!way) throw new Error(`WAYS has no entry for ${name}`)
  return way.from ? [...pathTo(way.from), name] : [name]
}

/** The id that `screensIn` lists once `name` is open. For a layer over a screen, it is the screen's id. */
function signOf(name: string): string {
  const [screen = '', part] = name.split('+')
  return findScreen(screen)?.segments.some(({ id }) => id === part) ? name : screen
}

/** The page must already show the game. */
export function createWalker({ page, press, settle }: PageActions): Walker {
  let path: string[] = []

  async function waitFor(screen: string): Promise<void> {
    for (const since = Date.now(); !(await screensIn(page)).includes(screen); await page.waitForTimeout(50))
      if (Date.now() > since + 60_000) throw new Error(`${screen} did not open, but ${await screensIn(page)}`)
  }

  const isAt = async (name: string | undefined): Promise<boolean> =>
    name ? (await screensIn(page)).includes(name.split('+')[0]!) : page.locator('.dock').isVisible()

  /** Closes an open confirmation or sheet, which would cover the next control. */
  async function closeLayer(): Promise<void> {
    const layer = page.locator('.px-confirm, [role=dialog]:not([data-screen-id])').locator('visible=true').first()
    if (!(await layer.isVisible())) return
    await page.keyboard.press('Escape')
    await layer.waitFor({ state: 'detached' })
  }

  const pressBack = () => press('[data-shell-region=header] button')

  async function backTo(name: string | undefined, goBack = pressBack): Promise<void> {
    for (let steps = 0; !(await isAt(name)); steps++) {
      if (steps > 5) throw new Error(`No way back to ${name ?? 'the bars'}`)
      await goBack()
    }
  }

  return {
    async leave() {
      path = []
      await closeLayer()
      await backTo(undefined, () => page.goBack().then(settle))
    },
    async open(name) {
      const target = pathTo(name)
      const strays = path.findIndex((step, depth) => step !== target[depth])
      if (strays >= 0) {
        path = path.slice(0, strays)
        await closeLayer()
        await backTo(path.at(-1))
      }
      for (const step of target.slice(path.length)) {
        await press(...WAYS[step]!.press)
        await waitFor(signOf(step))
        path.push(step)
      }
    },
  }
}
