import { need } from './ui-state'

/** Answers whether the player may leave what is shown. */
type NavigationGuard = () => Promise<boolean>

type Action = (...args: never[]) => unknown

/** A screen with unsaved work may hold every way out of it until the player has answered. */
export function createNavigationGuard() {
  let guard: NavigationGuard | null = null

  const askingFirst =
    (action: Action): Action =>
    (...args) =>
      guard ? guard().then((mayLeave) => (mayLeave ? action(...args) : undefined)) : action(...args)

  return {
    /** The same actions, each after the guard's yes. Without a guard they run at once. */
    guarded: <Actions extends Record<string, Action>>(actions: Actions): Actions => ({
      ...actions,
      ...Object.fromEntries(Object.entries(actions).map(([name, action]) => [name, askingFirst(action)])),
    }),

    registerNavigationGuard(asked: NavigationGuard): () => void {
      need(!guard, 'A navigation guard is already registered')
      guard = asked
      return () => {
        if (guard === asked) guard = null
      }
    },
  }
}
