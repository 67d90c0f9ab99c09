/*
 * Sends the text of a draft to one resident, by the normal or the urgent call, and lets
 * `useRequestFeedback` report how it ended. Both returned functions go through `send`, which notes
 * the current world and resident and hands the running request to `tell`. On success the text
 * leaves its field first, then the game store and the telemetry learn of it, and the caller's own
 * `done` comes last.
 */
import { type PlayerReceipt, postPlayerMessage, postUrgentMessage } from '@/app/api/player'
import { messageLengthBucket, trackPlayerMessage } from '@/app/telemetry/analytics'
import { useGameStore } from '@/game/core/stores/game-store'
import type { DraftCapture } from '@/game/core/stores/player-drafts'
import type { Say } from '@/game/navigation/toasts/replacing-toast'
import { removeSentText } from './sent-text'
import { type RequestFeedback, useRequestFeedback } from './request-feedback'

export const MESSAGE_MAX_CHARS = 500

type Steps = Partial<Pick<RequestFeedback<PlayerReceipt>, 'successText' | 'failed'>> & {
  done?(receipt: PlayerReceipt): void
}
type Sent = DraftCapture<{ text: string }>

/** All messages from the player to their resident are sent here. */
export function usePlayerMessageSender(say: Say) {
  const game = useGameStore()
  const tell = useRequestFeedback(say)

  function send(urgent: boolean, roleId: string, sent: Sent, { done, failed, ...steps }: Steps = {}): Promise<boolean> {
    // Read before the request starts, because `done` runs later and compares them with what the
    // store holds by then.
    const { currentWorldId, currentRoleId } = game
    const content = sent.value.text.trim()
    return tell((urgent ? postUrgentMessage : postPlayerMessage)(roleId, content), {
      ...steps,
      action: 'chrome.api.send_message',
      done(receipt) {
        removeSentText(sent)
        // By now the player may be watching another resident, who didn't get this message.
        if (game.currentWorldId === currentWorldId && game.currentRoleId === currentRoleId) {
          game.notePlayerMessageSent()
          game.recordScenePlayerMessage(content)
        }
        // Sent even if the player has moved on. Ids missing from the receipt are filled in from
        // the time of sending, not from the present screen.
        trackPlayerMessage({
          urgent,
          world_id: receipt.world_id ?? currentWorldId ?? '',
          role_id: receipt.role_id ?? roleId,
          message_length_bucket: messageLengthBucket(content),
        })
        done?.(receipt)
      },
      failed,
    })
  }

  return {
    sendPlayerMessage: (roleId: string, sent: Sent, steps?: Steps) => send(false, roleId, sent, steps),
    sendPlayerUrgentMessage: (roleId: string, sent: Sent, steps?: Steps) => send(true, roleId, sent, steps),
  }
}
