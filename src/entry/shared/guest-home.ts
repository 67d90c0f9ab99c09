import type { RouteLocationRaw } from 'vue-router'
import { listRoles, type RoleSummary } from '@/app/api/roles'
import { listWorlds } from '@/app/api/worlds'
import { findActiveRole, gameOf } from '@/app/session/landing'
import { storedUserId } from '@/app/session/session'
import { isFull } from '../worlds/full-world'

/**
 * Returns the screen on which a guest can go on playing, or null if no resident can be played. For a resident that was
 * retired for inactivity, returns the list of residents. The list shows that the resident is inactive, and entering the
 * game from there makes the resident active again.
 */
export function guestHome(roles: RoleSummary[]): RouteLocationRaw | null {
  const role = findActiveRole(roles)
  if (!role) return null
  return role.retirement_reason ? { name: 'worldRoles', params: { worldId: role.world_id } } : gameOf(role)
}

const FRESH_MS = 60_000 // later, the city may be full

let known: { guest: string | null; home: RouteLocationRaw | null; until: number } | undefined
// Aborted before the next search: Chromium sends a request only after the same earlier one has ended, and that may take
// 10 seconds.
let search: AbortController | undefined

/** Looks for the guest's home while the guest still reads, so that the next `findGuestHome` needs no request. */
export async function findGuestHomeAhead(): Promise<void> {
  if (navigator.connection?.saveData) return
  const guest = storedUserId()
  search?.abort()
  search = new AbortController()
  try {
    known = { guest, home: await findHome(search.signal), until: Date.now() + FRESH_MS }
  } catch {} // `findGuestHome` asks again, and reports a failure
}

export async function findGuestHome(): Promise<RouteLocationRaw | null> {
  search?.abort()
  const found = known
  known = undefined
  return found?.guest === storedUserId() && Date.now() < found.until ? found.home : findHome()
}

async function findHome(signal?: AbortSignal): Promise<RouteLocationRaw | null> {
  const cities = listWorlds({ signal }) // requested at the same time, because new guests need both lists
  cities.catch(() => {}) // avoids an unhandled rejection: the promise is awaited only later, or not at all
  const home = guestHome((await listRoles({ signal })).roles)
  if (home) return home
  const { worlds } = await cities
  const world = worlds.find((open) => !open.is_paused && !isFull(open))
  return world ? { name: 'createRoleInWorld', params: { worldId: world.world_id } } : null
}
