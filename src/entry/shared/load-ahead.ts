/** Loads what newcomers need next, while they read or make up a resident. Every screen loads what is then missing. */
import { downloadCode, loadCode } from '@/app/waiting/code-files'

const FIRST_PLACE = 'residential_street' // of every newcomer

const savesData = () => navigator.connection?.saveData === true

/** Downloads the code of the screens that follow the sign-in page. */
export async function loadNextScreens(): Promise<void> {
  if (!savesData()) await downloadCode('lobby').catch(() => {})
}

let code: Promise<void> | null = null // stays after a success

async function downloadGame(): Promise<void> {
  await downloadCode('lobby')
  await downloadCode('creation')
  const { preloadFirstLook } = await loadCode(() => import('../appearance/preload-looks'))
  await preloadFirstLook().catch(() => {}) // the form loads missing pictures itself
  await downloadCode('game')
}

/**
 * Downloads the code of the next screens and of the game. Then, if `opensGame` still returns true, loads the game's
 * content and first place, too.
 */
export async function loadGameAhead(opensGame: () => boolean): Promise<void> {
  if (savesData()) return
  try {
    await (code ??= downloadGame())
    if (!opensGame()) return
    const { useConfigStore } = await loadCode(() => import('@/game/core/stores/config-store'))
    await useConfigStore().loadConfig()
    const { requestPlace } = await loadCode(() => import('@/game/scene/runtime/first-place'))
    await requestPlace(FIRST_PLACE)
  } catch {
    code = null
  }
}
