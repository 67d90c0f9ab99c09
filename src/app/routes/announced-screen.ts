/** Makes screen readers announce a new screen: the page's title names it, and its heading gets the focus. */
import { nextTick, watchEffect } from 'vue'
import type { Router } from 'vue-router'
import { translate } from '@/app/messages/catalogue'

/** The page's title: the name of the screen, if given, and the game's names. Equal names appear only once. */
export const titleOf = (...screen: string[]): string =>
  [...new Set([...screen, ...translate('common.app_title').split(' · ')])].join(' · ')

export function announceNewScreens(router: Router): void {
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

/** Also called by the game screen, whose heading appears only after the navigation. */
export function focusHeading(): void {
  const heading = document.querySelector('h1')
  if (!heading || document.activeElement !== document.body) return
  heading.tabIndex = -1
  heading.style.outline = 'none' // no focus ring: a heading is no control
  heading.focus({ preventScroll: true })
}
