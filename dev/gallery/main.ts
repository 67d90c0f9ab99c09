/**
 * Every component of the kit in every tone, size and state. `npm run dev`, then /dev/gallery/.
 * The address chooses what is shown: ?view=screens&theme=base&lang=zh&text=200
 */
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { setLocale } from '@/app/messages/catalogue'
import '@/app/messages/game-texts'
import '@/ui-kit/kit.css'
import Gallery from './Gallery.vue'

const asked = new URLSearchParams(location.search)
setLocale(asked.get('lang') === 'zh' ? 'zh' : 'en')
if (asked.get('theme') !== 'base') document.documentElement.dataset.pxTheme = 'night-soda'

// Text sizes are design tokens: scaling them has the same effect as a player's setting for larger texts.
const scale = Number(asked.get('text') ?? 100) / 100
if (scale !== 1)
  for (const size of [7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 18, 20, 22, 24, 26, 28, 32, 36, 38, 40, 64])
    document.documentElement.style.setProperty(`--px-text-${size}`, `${size * scale}px`)

createApp(Gallery, { view: asked.get('view') ?? 'parts' })
  .use(createPinia())
  .mount('#gallery')
document.documentElement.dataset.ready = ''
