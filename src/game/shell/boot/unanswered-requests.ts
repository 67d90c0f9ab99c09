import { watch } from 'vue'
import { payFromWallet, payerOf } from '@/app/api/wallet'
import { resumeUnanswered } from '@/app/sending/deed'
import { useGameStore } from '@/game/core/stores/game-store'

/** In the game again, the player learns what became of the payments and messages that got no answer last time. */
export function pursueUnanswered(isPlaying: () => boolean): void {
  const game = useGameStore()
  watch(
    () => (isPlaying() ? game.currentRoleId : null),
    (role_id) => {
      if (role_id === null || game.currentWorldId === null) return
      resumeUnanswered()
      payFromWallet.pursue(payerOf({ world_id: game.currentWorldId, role_id }))
    },
  )
}
