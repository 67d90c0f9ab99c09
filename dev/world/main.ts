/** The live state of a guest's resident, as text. `npm start`, then /dev/world/. Nothing is drawn: the lanes play to nobody. */
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { selectRoleWithRetry } from '@/app/api/select-role'
import { getRoleCreationTags, listRoles, listWorlds, submitRoleCreation } from '@/app/api/worlds'
import { setLocale } from '@/app/messages/catalogue'
import '@/app/messages/game-texts'
import { startGuestSession } from '@/app/session/guest-session'
import { useGameStore } from '@/game/core/stores/game-store'
import LiveWorld from './LiveWorld.vue'

setLocale('en')
const app = createApp(LiveWorld).use(createPinia())

try {
  await startGuestSession()
  const { role_id, world_id } = await selectRoleWithRetry(await findOrMakeResident())
  const game = useGameStore()
  game.resumePacketPlayback()
  app.mount('#world')
  await game.initialize(world_id, role_id)
} catch (error) {
  document.body.append(String(error))
  throw error
}

async function findOrMakeResident(): Promise<string> {
  const { roles } = await listRoles()
  if (roles[0]) return roles[0].role_id
  const { worlds = [] } = await listWorlds()
  const [world] = worlds
  if (!world) throw new Error('There is no world')
  const { dimensions } = await getRoleCreationTags(world.world_id)
  const choices = dimensions.map(({ key, mode, options }) => {
    const first = options[0]?.value ?? ''
    return [key, mode === 'multi' ? [first] : first]
  })
  const made = await submitRoleCreation({
    request_id: crypto.randomUUID(),
    name: `Guest ${Math.floor(Math.random() * 1e6)}`,
    gender: 'female',
    tags: Object.fromEntries(choices),
    appearance: {
      skin: 2,
      eyes: 1,
      hair_style: 9,
      hair_variant: 3,
      outfit_style: 4,
      outfit_variant: 1,
      accessory_style: null,
      accessory_variant: null,
    },
    world_id: world.world_id,
  })
  return made.role_id
}
