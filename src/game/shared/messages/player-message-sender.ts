import { type PlayerReceipt, postPlayerMessage, postUrgentMessage } from '@/app/api/player'
import { messageLengthBucket, trackPlayerMessage } from '@/app/telemetry/analytics'
import { useGameStore } from '@/game/core/stores/game-store'

/** The one road by which a player's text reaches their resident. A failed request is the caller's to tell. */
export function usePlayerMessageSender() {
  const game = useGameStore()

  async function send(roleId: string, content: string, urgent: boolean): Promise<PlayerReceipt> {
    const { currentWorldId, currentRoleId } = game
    const receipt = await (urgent ? postUrgentMessage : postPlayerMessage)(roleId, content)
    // By now the player may be watching somebody else, who was told nothing.
    if (game.currentWorldId === currentWorldId && game.currentRoleId === currentRoleId) {
      game.notePlayerMessageSent()
      game.recordScenePlayerMessage(content)
    }
    trackPlayerMessage({
      urgent,
      world_id: receipt.world_id,
      role_id: receipt.role_id ?? roleId,
      message_length_bucket: messageLengthBucket(content),
    })
    return receipt
  }

  return {
    sendPlayerMessage: (roleId: string, content: string) => send(roleId, content, false),
    sendPlayerUrgentMessage: (roleId: string, content: string) => send(roleId, content, true),
  }
}
