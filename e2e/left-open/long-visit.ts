/** For tests of memory use: moves the resident from place to place, and opens every view of the game. */
import type { Page } from 'playwright-core'
import {
  COMMS_TABS,
  MOMENTS_CHANNELS,
  NEWS_TABS,
  PLAYER_PAGES,
  SURFACES,
  WALLET_TABS,
} from '@/game/navigation/pages-and-tabs'
import { LAUNCHER_IDS } from '@/ui-kit/registry/phone-apps'
import type { SceneCanvasElement } from '../../dev/scene/city-view-of'
import type { Controls } from '../../local-world/city'
import type { PastimeName } from '../../local-world/texts/people/personas'
import { findResident } from '../../local-world/backend'
import { goTo } from '../go-to'
import { sceneDefects } from '../scene-watch'
import { actionsOn } from '../tour/page-actions'

/** Just wide enough for the city beside the phone. More pixels would be slow without a graphics card. */
export const SMALL_WINDOW = { viewport: { width: 1100, height: 480 } }

const ROLE_DETAILS = ['attributes', 'work', 'skills']
const ASSET_DETAILS = ['holdings', 'debt', 'album', 'fishing_log', 'recipes', 'drinks', 'songs', 'furniture']
const LAYERS = ['market', 'changelog', 'wiki:fishing']

const VIEWS = [
  ...SURFACES.map((surface) => `surface=${surface}`),
  ...ROLE_DETAILS.map((detail) => `surface=role&role_detail=${detail}`),
  ...ASSET_DETAILS.map((detail) => `surface=assets&asset_detail=${detail}`),
  ...LAUNCHER_IDS.map((app) => `surface=phone&phone=${app}`),
  ...COMMS_TABS.map((tab) => `surface=phone&phone=comms&comms=${tab}`),
  ...NEWS_TABS.map((tab) => `surface=phone&phone=news&news=${tab}`),
  ...MOMENTS_CHANNELS.map((channel) => `surface=phone&phone=moments&moments_channel=${channel}`),
  ...PLAYER_PAGES.map((page) => `surface=player&player_page=${page}`),
  ...WALLET_TABS.map((tab) => `surface=player&player_page=wallet&wallet_tab=${tab}`),
  ...LAYERS.map((layer) => `detail=${layer}`),
  'map=1',
]

/** Activities that take place in different places. */
const ROUND: PastimeName[] = ['swim', 'jog', 'workout', 'groceries', 'tea', 'fieldWork', 'fish', 'sing', 'library']
const HOME: PastimeName = 'nap'
const PATIENCE_MS = 90_000

export function beginLongVisit(page: Page, controls: Controls, { role, address }: { role: string; address: string }) {
  const { settle } = actionsOn(page, 'en')

  async function open(view: string): Promise<void> {
    await goTo(page, `${address}&${view}`)
    await settle()
  }

  async function comesToRest(): Promise<void> {
    let defects: string[] = []
    for (const since = Date.now(); (defects = await sceneDefects(page)).length; await page.waitForTimeout(100))
      if (Date.now() > since + PATIENCE_MS) throw new Error(`The scene does not come to rest: ${defects.join('; ')}`)
  }

  /** Moves the resident at once to the place of the next activity in `ROUND`. */
  const moveResident = (outing: number) => controls.begin(role, ROUND[outing % ROUND.length]!, { there: true })

  return {
    open,
    comesToRest,
    moveResident,

    /** Shows the place of each activity in `ROUND`, so that the scene keeps the same pictures before each count. */
    async showAllPlaces(): Promise<void> {
      for (const outing of ROUND.keys()) {
        moveResident(outing)
        const { scene } = findResident(controls.memory, role)!.resident
        await page.waitForFunction(
          (scene) =>
            document.querySelector<SceneCanvasElement>('.scene-canvas')?.cityView.getActiveScene()?.mapKey === scene,
          scene,
        )
        await comesToRest()
      }
    },

    async openAllViews(): Promise<void> {
      for (const view of VIEWS) await open(view)
    },

    /** Hides the scene's list of recent words, which would otherwise grow to forty lines. */
    hideWords: () =>
      page.evaluate(
        `document.querySelector('#app').__vue_app__.config.globalProperties.$pinia._s.get('ui').setLiveHudMode('compact')`,
      ),

    /**
     * Brings the page into the same state before each count: the resident at home, and the phone's apps on the screen.
     * The recap would be longer on some days than on others.
     */
    async settleDown(): Promise<void> {
      controls.begin(role, HOME, { there: true })
      await open('surface=phone')
      await comesToRest()
    },
  }
}
