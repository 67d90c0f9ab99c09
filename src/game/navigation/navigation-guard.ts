import { need } from './ui-state'

/** Whether the player may leave the current screen. */
type NavigationGuard = () => Promise<boolean>

type Action = (...args: never[]) => unknown

/**
 * Lets a screen with unsaved work ask the player before the ui store navigates. For the browser's own Back, the screen
 * also needs the router's guards.
 */
export function createNavigationGuard() {
  let guard: NavigationGuard | null = null

  const askingFirst =
    (action: Action): Action =>
    (...args) =>
      guard ? guard().then((mayLeave) => (mayLeave ? action(...args) : undefined)) : action(...args)

  return {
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
