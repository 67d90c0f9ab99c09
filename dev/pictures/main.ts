/**
 * Shows everything that art/ draws, with its animations, and on the background that it has in the game.
 * `npm run dev`, then /dev/pictures/. The address chooses what is shown: ?view=animals&scale=4
 */
import { createApp } from 'vue'
import '@/ui-kit/kit.css'
import PicturesPage from './PicturesPage.vue'

const asked = new URLSearchParams(location.search)
document.documentElement.dataset.pxTheme = 'night-soda'

createApp(PicturesPage, {
  view: asked.get('view') ?? 'residents',
  scale: Number(asked.get('scale') ?? 2),
}).mount('#pictures')
