/** Loads the part of the client that this trial needs: what sends requests, and what reports their results. */
import type { openBrowser } from './tabs'

const API = import.meta.glob('../../src/app/api/*.ts')

export async function loadPage() {
  await Promise.all(Object.entries(API).map(([file, load]) => (file.endsWith('.test.ts') ? null : load())))
  const [
    { deeds },
    { follow },
    { checkStoredPresses },
    { selfEvidentDeeds, showNewsWith },
    { apiErrorText },
    { setLocale },
    session,
    forms,
    { removeSentText },
    wallet,
  ] = await Promise.all([
    import('@/app/sending/deed'),
    import('@/app/sending/follow'),
    import('@/app/sending/after-reload'),
    import('@/app/sending/news'),
    import('@/app/http/error-text'),
    import('@/app/messages/catalogue'),
    import('@/app/session/session'),
    import('@/game/core/stores/player-drafts'),
    import('@/game/shared/messages/sent-text'),
    import('@/app/api/wallet'),
  ])
  setLocale('en')
  selfEvidentDeeds.clear() // every success is announced, because no screen shows it here
  const { logout, storeSessionResponse } = session
  const drafts = forms.createPlayerDrafts()
  const form = drafts.bind('message', { text: '' })
  return {
    deeds,
    follow,
    checkStoredPresses,
    showNewsWith,
    apiErrorText,
    logout,
    storeSessionResponse,
    drafts,
    form,
    removeSentText,
    wallet,
  }
}

export type Browser = ReturnType<typeof openBrowser>
export type Page = Awaited<ReturnType<Browser['open']>> & Awaited<ReturnType<typeof loadPage>>

/** Dispatches the events by which the page notices that its player goes on using it. */
export function usePage({ run }: Page): void {
  for (const event of ['pointerdown', 'keydown', 'input', 'click'])
    run(() => document.body.dispatchEvent(new Event(event, { bubbles: true })))
}
