import { watchEffect } from 'vue'
import { inSight } from '@/app/sending/news'
import { useGameStore } from '@/game/core/stores/game-store'
import { useUiStore } from '@/game/navigation/ui-store'

const SHOWN: Record<string, string[]> = {
  chat: ['text', 'urgent-text', 'call', 'gesture', 'outfit', 'declutter', 'sticky-note', 'no-sticky-note'],
  call: ['call', 'call-line'],
  wallet: ['payment'],
}

/** What a reload has cut off needs no words where the player sees that it has arrived. */
export function useInSight(): void {
  const [game, ui] = [useGameStore(), useUiStore()]
  watchEffect((onCleanup) => {
    const shown = (game.canOperate && SHOWN[ui.playerPage ?? 'chat']) || []
    for (const deed of shown) inSight.add(deed)
    onCleanup(() => shown.forEach((deed) => inSight.delete(deed)))
  })
}
