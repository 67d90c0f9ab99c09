/**
 * Shows any place and plays any beat in the real scene, without a backend. `npm run dev`, then /dev/scene/.
 * The address chooses what is shown, and `window.studio` (see studio.ts) changes it later:
 *
 *   ?place=park           a map's name, world_map or placeholder
 *   &time=19:30&weather=rainy
 *   &people=20&doing=walk residents that walk, talk while walking, stand, or pose (without `people`, one at every pose)
 *   &fitout=renovating    of a home: bare, renovating or finished
 *   &lang=zh&bare         `bare`: nothing but the canvas
 */
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { setLocale } from '@/app/messages/catalogue'
import { loadSurfaceTexts } from '@/app/messages/game-texts'
import '@/ui-kit/kit.css'
import ScenePage from './ScenePage.vue'

const asked = new URLSearchParams(location.search)
setLocale(asked.get('lang') === 'zh' ? 'zh' : 'en')
document.documentElement.dataset.pxTheme = 'night-soda'

if (asked.has('measure')) Object.assign(window, { measuring: await import('./measure') })
await loadSurfaceTexts('scene')
createApp(ScenePage, { asked }).use(createPinia()).mount('#page')
