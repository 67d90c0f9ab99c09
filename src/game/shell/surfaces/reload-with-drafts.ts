import { serverAnswers } from '@/app/http/other-requests'
import type { GameStore } from '@/game/core/stores/game-store'

const DRAFTS = 'px_drafts_over_reload'

/** Some browsers never ask twice for a code file that did not arrive; only a new page does. The player's press brings it. */
export async function openFreshPage(): Promise<void> {
  if (await serverAnswers()) location.reload()
}

let writer: string | null = null // of the drafts that this page holds; none until it has taken up what was left

/** Whatever loads the page anew: the address brings the same view back, and `takeUpDrafts` what the player has typed. */
export function leaveDrafts({ playerDrafts }: GameStore): void {
  if (!writer) return // loaded anew before its world was there: they still wait
  if (playerDrafts.holdsInput())
    sessionStorage.setItem(DRAFTS, JSON.stringify({ resident: writer, drafts: playerDrafts.pack() }))
  else sessionStorage.removeItem(DRAFTS) // what was left before Back has been sent since
}

export function takeUpDrafts({ currentRoleId, playerDrafts }: GameStore): void {
  const { resident, drafts } = JSON.parse(sessionStorage.getItem(DRAFTS) ?? '{}')
  sessionStorage.removeItem(DRAFTS)
  writer = currentRoleId
  if (resident && resident === writer) playerDrafts.unpack(drafts)
}
