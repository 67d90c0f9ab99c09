/** Some browsers never ask twice for a code file that did not arrive; only a new page does. The player's press brings it. */
import { serverAnswers } from '@/app/http/other-requests'
import { type GameStore, useGameStore } from '@/game/core/stores/game-store'

const DRAFTS = 'px_drafts_over_reload'

/** The address brings the same view back, and `takeUpDrafts` what the player has typed. */
export async function openFreshPage(): Promise<void> {
  if (!(await serverAnswers())) return
  const { currentRoleId: resident, playerDrafts } = useGameStore()
  sessionStorage.setItem(DRAFTS, JSON.stringify({ resident, drafts: playerDrafts.pack() }))
  location.reload()
}

export function takeUpDrafts({ currentRoleId, playerDrafts }: GameStore): void {
  const { resident, drafts } = JSON.parse(sessionStorage.getItem(DRAFTS) ?? '{}')
  sessionStorage.removeItem(DRAFTS)
  if (resident && resident === currentRoleId) playerDrafts.unpack(drafts)
}
