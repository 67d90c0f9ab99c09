import { nextTick, onScopeDispose, shallowRef, watch } from 'vue'
import type { LogJumpTarget } from '@/app/api/recap'
import { useGameStore } from '@/game/core/stores/game-store'
import type { SystemText } from '@/game/core/world/texts-in-two-languages'
import { useUiStore } from '@/game/navigation/ui-store'

/** Something that happened to the player's resident, as the recap and the dossier list it. */
export interface RoleEvent {
  group: string
  text: SystemText
  day_number: number
  time_label: string
  log_jump?: LogJumpTarget | null
}

/** `dropped`: the event isn't in the story, another jump was running, or the player has left meanwhile. */
export type JumpOutcome = 'opened' | 'failed' | 'dropped'

/** Opens the story at an event. Only one jump runs at a time, and it is dropped when its component unmounts. */
export function useLogJump() {
  const [game, ui] = [useGameStore(), useUiStore()]
  const locating = shallowRef<RoleEvent | null>(null)
  let isShown = true
  onScopeDispose(() => (isShown = false))

  const storyLoaded = () =>
    new Promise<void>((resolve) =>
      watch(
        () => game.logsLoading,
        () => resolve(),
        { once: true },
      ),
    )

  async function jump(event: RoleEvent): Promise<JumpOutcome> {
    const { log_jump, day_number } = event
    if (!log_jump || locating.value) return 'dropped'
    locating.value = event
    try {
      if (game.logsLoading) await storyLoaded() // no day can be loaded during the story's first load
      const isLoaded = isShown && (await game.loadLogDayForCurrentRole(day_number))
      locating.value = null
      // Waits until the button shows its usual text again. `usePageFocus` remembers the button by its text, to focus it
      // when the player comes back from the story.
      await nextTick()
      if (!isShown) return 'dropped'
      if (!isLoaded) return 'failed'
      ui.openLogJump({ ...log_jump, day_number })
      return 'opened'
    } finally {
      locating.value = null
    }
  }

  return { locating, jump }
}
