import { watchEffect } from 'vue'
import { selfEvidentDeeds } from '@/app/sending/news'
import { useGameStore } from '@/game/core/stores/game-store'
import { useUiStore } from '@/game/navigation/ui-store'

const SHOWN: Record<string, string[]> = {
  chat: ['text', 'urgent-text', 'call', 'gesture', 'outfit', 'declutter', 'sticky-note', 'no-sticky-note'],
  call: ['call', 'say-in-call'],
  wallet: ['payment'],
}

/** Registers the deeds whose success the open page shows: a late success then needs no toast. */
export function useSelfEvidentDeeds(): void {
  const [game, ui] = [useGameStore(), useUiStore()]
  watchEffect((onCleanup) => {
    const shown = (game.canOperate && SHOWN[ui.playerPage ?? 'chat']) || []
    for (const deed of shown) selfEvidentDeeds.add(deed)
    onCleanup(() => shown.forEach((deed) => selfEvidentDeeds.delete(deed)))
  })
}
