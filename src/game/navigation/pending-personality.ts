/** Whose personality has been chosen anew and has not settled yet. Until it does, only this device knows. */
import { shallowReactive } from 'vue'
import { need } from './ui-state'

type RoleId = string | null | undefined

const RESETS_KEY = 'personality_resets_v2'
const SETTLED_AFTER = 30 // days of the city: it has slept long since, and a chance that it is offered is a new one

/** The city's day on which each resident's new personality was sent. */
function readResets(): [RoleId, number][] {
  try {
    return Object.entries<number>(JSON.parse(localStorage.getItem(RESETS_KEY) ?? '{}'))
  } catch {
    return []
  }
}

export function createPersonalityResets(currentDay: () => number) {
  const resets = shallowReactive(new Map(readResets()))

  /** Another tab may have changed them. */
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
      // This page remembers them all the same.
    }
  }

  return {
    rememberPersonalityResetPending(roleId: RoleId): void {
      need(roleId, '记住性格重选待生效需要 roleId')
      readAgain()
      resets.set(roleId, currentDay())
      storeResets()
    },
    /** The resident has slept on it. */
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
