/** A page with nothing but the client's usage events. It counts as the game's screen, but needs no city. */
import { createMemoryHistory, createRouter } from 'vue-router'
import { initAnalytics, trackEvent } from '@/app/telemetry/analytics'

const routes = [{ path: '/', name: 'game', component: {} }]
const router = createRouter({ history: createMemoryHistory(), routes })

localStorage.setItem('user_id', '7')
initAnalytics(router)
void router.push('/').then(() => document.querySelector('#app')?.append('the game'))
Object.assign(window, { trackEvent })
