/*
 * Turns a fresh page into a guest with a selected resident. The session is awaited before any
 * other request, and `moveIn` runs only if the list of residents is empty, because `??` evaluates
 * its right side only then.
 */
import { getRoleCreationTags, listRoles, submitRoleCreation } from '@/app/api/roles'
import { selectRoleWithRetry } from '@/app/api/select-role'
import { listWorlds } from '@/app/api/worlds'
import { startGuestSession } from '@/app/session/guest-session'
import { samplePresence } from '@/game/core/testing/sample-snapshot'

/** Signs in as a guest and selects its resident. If it has none yet, one is created in the first world. */
export async function arriveAsGuest(): Promise<{ worldId: string; roleId: string }> {
  await startGuestSession()
  const { roles } = await listRoles()
  const { world_id, role_id } = await selectRoleWithRetry(roles[0]?.role_id ?? (await moveIn()))
  return { worldId: world_id, roleId: role_id }
}

async function moveIn(): Promise<string> {
  const { worlds: [world] = [] } = await listWorlds()
  if (!world) throw new Error('There is no world')
  const { dimensions } = await getRoleCreationTags(world.world_id)
  // Answers each dimension with its first option: as a list of one if the mode is `multi`,
  // otherwise as the bare value. A dimension without options gets an empty string.
  const choices = dimensions.map(({ key, mode, options }) => {
    const first = options[0]?.value ?? ''
    return [key, mode === 'multi' ? [first] : first]
  })
  const { name, appearance } = samplePresence(`Guest ${Math.floor(Math.random() * 1e6)}`)
  const made = await submitRoleCreation({
    name,
    gender: 'female',
    tags: Object.fromEntries(choices),
    appearance,
    world_id: world.world_id,
  })
  return made.role_id
}
