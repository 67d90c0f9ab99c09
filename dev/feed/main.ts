/** Every kind of card, notice and receipt of the story. `npm run dev`, then /dev/feed/, or /dev/feed/?lang=zh */
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { setLocale } from '@/app/messages/catalogue'
import { loadSurfaceTexts } from '@/app/messages/game-texts'
import { useGameStore } from '@/game/core/stores/game-store'
import '@/ui-kit/kit.css'
import { arriveAsGuest } from '../world/guest'
import SampleDay from './SampleDay.vue'

const app = createApp(SampleDay).use(createPinia())

// The story is a sample, but faces and the details on cards come from the city.
const [{ worldId, roleId }] = await Promise.all([arriveAsGuest(), loadSurfaceTexts('feed')])
setLocale(new URLSearchParams(location.search).get('lang') === 'zh' ? 'zh' : 'en')
await useGameStore().initialize(worldId, roleId)

app.mount('#feed')
document.documentElement.dataset.ready = ''
