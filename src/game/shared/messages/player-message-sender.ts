import { postPlayerMessage, postUrgentMessage } from '@/app/api/player'
import { messageLengthBucket, trackPlayerMessage } from '@/app/telemetry/analytics'
import { useGameStore } from '@/game/core/stores/game-store'
import type { Say } from '@/game/navigation/toasts/replaced-warning'
import { type Telling, useTelling } from './telling'

export const MESSAGE_MAX_CHARS = 500

/** What is left in its field once a message has gone: what was typed after it. */
export function afterMessage(text: string, sent: string): string {
  const typed = text.trimStart()
  return typed.startsWith(sent) ? typed.slice(sent.length).trimStart() : text
}

type Steps = Pick<Telling<void>, 'said' | 'done' | 'failed'>

/** The one road by which a player's text reaches their resident. */
export function usePlayerMessageSender(say: Say) {
  const game = useGameStore()
  const tell = useTelling(say)

  function send(urgent: boolean, roleId: string, content: string, { done, ...steps }: Steps): Promise<boolean> {
    const { currentWorldId, currentRoleId } = game
    return tell((urgent ? postUrgentMessage : postPlayerMessage)(roleId, content), {
      ...steps,
      action: 'chrome.api.send_message',
      done(receipt) {
        // By now the player may be watching somebody else, who was told nothing.
        if (game.currentWorldId === currentWorldId && game.currentRoleId === currentRoleId) {
          game.notePlayerMessageSent()
          game.recordScenePlayerMessage(content)
        }
        trackPlayerMessage({
          urgent,
          world_id: receipt.world_id ?? currentWorldId ?? '',
          role_id: receipt.role_id ?? roleId,
          message_length_bucket: messageLengthBucket(content),
        })
        done()
      },
    })
  }

  return {
    sendPlayerMessage: (roleId: string, content: string, steps: Steps) => send(false, roleId, content, steps),
    sendPlayerUrgentMessage: (roleId: string, content: string, steps: Steps) => send(true, roleId, content, steps),
  }
}
