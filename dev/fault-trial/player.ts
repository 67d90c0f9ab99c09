/** A simulated player: the real game store with a fake canvas, and functions for what players do. */
import { createPinia, disposePinia, type Pinia, setActivePinia } from 'pinia'
import { createGuest } from '@/app/api/auth'
import { submitRoleCreation } from '@/app/api/roles'
import { getAccessToken, storeSessionResponse } from '@/app/session/session'
import { useGameStore } from '@/game/core/stores/game-store'
import { useUiStore } from '@/game/navigation/ui-store'
import { newResident } from '../../local-world/visitor'
import { mountFakeCanvas } from './fake-canvas'
import type { InProcessCity } from './in-process-city'
import { runClockUntil } from './run-clock-until'
import type { Chance } from './seeded-chance'

const WORLD = 'willow_quay'

async function signIn(): Promise<number> {
  const grant = await runClockUntil(createGuest('a'.repeat(64)))
  await storeSessionResponse(grant)
  return grant.user_id
}

/**
 * Creates the stores, which live as long as the page. Call this before `openFakePage`: the trial checks that all
 * listeners added after that are removed when the player leaves.
 */
export function openStores(): Pinia {
  const pinia = createPinia()
  setActivePinia(pinia)
  useUiStore()
  useGameStore()
  return pinia
}

export type Player = Awaited<ReturnType<typeof moveIn>>

export async function moveIn(city: InProcessCity, chance: Chance, stores: Pinia) {
  const account = await signIn()
  const own = await runClockUntil(submitRoleCreation(newResident(WORLD, { name: 'Sam' })))
  const residents = Object.values(city.controls.memory.worlds[WORLD]?.residents ?? {})
  for (const resident of residents) resident.owner = account // so that the player can enter as any of them

  const game = useGameStore()
  let visits = 0
  let entered = 0 // number of the last visit that has loaded
  let refused = 0 // number of the last visit that failed to load

  const player = {
    game,
    roleIds: residents.map(({ id }) => id),
    roleId: own.role_id,
    canvas: mountFakeCanvas(game, chance),

    enter(): void {
      const visit = ++visits
      game.cleanup()
      game.initialize(WORLD, player.roleId).then(
        (isThere) => isThere && (entered = visit),
        () => (refused = Math.max(refused, visit)),
      )
    },

    isEntered: () => entered === visits,

    /** After a failure that the client can't repair by itself, signs in again or presses Retry, as a player would. */
    async followAdvice(): Promise<void> {
      const isSignedOut = getAccessToken() === null
      if (isSignedOut) await signIn()
      if (isSignedOut || refused === visits) player.enter()
      else if (game.logsError) void game.refreshLogsNow()
      else if (game.packageRefreshError) void game.retryPackageRefresh()
    },

    leave(): void {
      player.canvas.unmount()
      game.cleanup()
    },

    closePage: () => disposePinia(stores),
  }
  player.enter()
  return player
}
