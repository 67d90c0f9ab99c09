/**
 * Shows all looks and animations of residents, pets and farm hands. `npm run dev`, then /dev/sprites/.
 * The address chooses what is shown: ?actor=farm, ?view=crowd&residents=60, ?view=catalogue&lang=zh
 */
import { createApp } from 'vue'
import { setLocale } from '@/app/messages/catalogue'
import '@/app/messages/game-texts'
import '@/ui-kit/kit.css'
import { tokenFontFamily } from '@/ui-kit/tokens/read-tokens'
import SpritesPage from './SpritesPage.vue'

const asked = new URLSearchParams(location.search)
setLocale(asked.get('lang') === 'zh' ? 'zh' : 'en')
document.documentElement.dataset.pxTheme = 'night-soda'

if (asked.get('view') === 'measure') Object.assign(window, await import('./measure'))
else {
  // the engine draws a text only once, so the font must be loaded first
  await document.fonts.load(`12px ${tokenFontFamily()}`)
  createApp(SpritesPage, {
    view: asked.get('view') ?? 'look',
    residents: Number(asked.get('residents') ?? 100),
  }).mount('#sprites')
}
document.documentElement.dataset.ready = ''
