/**
 * Remembers the residents whose personality the player has just reset. The backend still offers the reset until the
 * resident has slept, so this device must remember that it was used.
 */
import { shallowReactive } from 'vue'
import { need } from './ui-state'

type RoleId = string | null | undefined

const RESETS_KEY = 'personality_resets_v2'
const SETTLED_AFTER = 30 // city days; after that, an offered reset must be a new one

/** Reads the stored resets: for each resident, the city's day on which the reset was sent. */
function readResets(): [RoleId, number][] {
  try {
    return Object.entries<number>(JSON.parse(localStorage.getItem(RESETS_KEY) ?? '{}'))
  } catch {
    return []
  }
}

export function createPersonalityResets(currentDay: () => number) {
  const resets = shallowReactive(new Map(readResets()))

  /** Updates the resets from storage, because another tab may have changed them. */
  function readAgain(): void {
    const stored = new Map(readResets())
    for (const id of resets.keys()) if (!stored.has(id)) resets.delete(id)
    for (const [id, day] of stored) resets.set(id, day)
  }
  window.addEventListener('storage', ({ key }) => key === RESETS_KEY && readAgain())

  function storeResets(): void {
    try {
      localStorage.setItem(RESETS_KEY, JSON.stringify(Object.fromEntries(resets)))
    } catch {
      // Without storage, only this page remembers the resets.
    }
  }

  return {
    rememberPersonalityResetPending(roleId: RoleId): void {
      need(roleId, '记住性格重选待生效需要 roleId')
      readAgain()
      resets.set(roleId, currentDay())
      storeResets()
    },
    /** Call this when the backend no longer offers the reset. */
    forgetPersonalityReset(roleId: RoleId): void {
      if (!resets.has(roleId)) return
      readAgain()
      resets.delete(roleId)
      storeResets()
    },
    personalityResetPendingFor(roleId: RoleId): boolean {
      const day = resets.get(roleId)
      return day !== undefined && Math.abs(currentDay() - day) < SETTLED_AFTER
    },
  }
}
