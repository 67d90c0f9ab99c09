/** Who can't see that another screen has come is told: the page's title names it, and its heading gets the focus. */
import { nextTick, watchEffect } from 'vue'
import type { Router } from 'vue-router'
import { translate } from '@/app/messages/catalogue'

/** With the game's names: one for each script, and often the same. */
export const titleOf = (...screen: string[]): string =>
  [...new Set([...screen, ...translate('common.app_title').split(' · ')])].join(' · ')

export function tellNewScreens(router: Router): void {
  watchEffect(() => {
    const { title } = router.currentRoute.value.meta
    document.title = titleOf(...(title ? [translate(title)] : []))
  })
  router.afterEach(async (to, from, failure) => {
    if (failure || !from.name || to.name === from.name) return
    await nextTick()
    focusHeading()
  })
}

/** Also for a screen whose heading comes later. */
export function focusHeading(): void {
  const heading = document.querySelector('h1')
  if (!heading || document.activeElement !== document.body) return // the screen has a better place, or the player has
  heading.tabIndex = -1
  heading.style.outline = 'none' // there is nothing to press
  heading.focus({ preventScroll: true })
}
