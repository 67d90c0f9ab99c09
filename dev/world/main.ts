/** The live state of a guest's resident as text, without a scene. `npm run dev`, then /dev/world/. */
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { setLocale } from '@/app/messages/catalogue'
import '@/app/messages/game-texts'
import { useGameStore } from '@/game/core/stores/game-store'
import { arriveAsGuest } from './guest'
import LiveWorld from './LiveWorld.vue'

setLocale('en')
const app = createApp(LiveWorld).use(createPinia())

try {
  const { worldId, roleId } = await arriveAsGuest()
  const game = useGameStore()
  app.mount('#world')
  await game.initialize(worldId, roleId)
} catch (error) {
  document.body.append(String(error))
  throw error
}
