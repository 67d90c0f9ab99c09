import { serverAnswers } from '@/app/http/other-requests'
import type { GameStore } from '@/game/core/stores/game-store'

const DRAFTS = 'px_drafts_over_reload'

/** Some browsers never ask twice for a code file that did not arrive; only a new page does. The player's press brings it. */
export async function openFreshPage(): Promise<void> {
  if (await serverAnswers()) location.reload()
}

/** Whatever loads the page anew: the address brings the same view back, and `takeUpDrafts` what the player has typed. */
export function leaveDrafts({ currentRoleId: resident, playerDrafts }: GameStore): void {
  if (playerDrafts.holdsInput())
    sessionStorage.setItem(DRAFTS, JSON.stringify({ resident, drafts: playerDrafts.pack() }))
  else sessionStorage.removeItem(DRAFTS) // what was left before Back has been sent since
}

export function takeUpDrafts({ currentRoleId, playerDrafts }: GameStore): void {
  const { resident, drafts } = JSON.parse(sessionStorage.getItem(DRAFTS) ?? '{}')
  sessionStorage.removeItem(DRAFTS)
  if (resident && resident === currentRoleId) playerDrafts.unpack(drafts)
}
