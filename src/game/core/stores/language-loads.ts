/** The backend answers in the player's language. So loaders repeat their latest load when the language changes. */
import { getCurrentScope, onScopeDispose, watch } from 'vue'
import { type Locale, currentLocale } from '@/app/messages/catalogue'

interface Loaded {
  locale: Locale
  load(): unknown
}

const latest = new Map<symbol, Loaded>() // in the order of the loads, so a load comes before those that it starts

// Runs after rendering, so that it skips unmounted screens, and screens that have already loaded their data again.
watch(
  currentLocale,
  (locale) => {
    const due = [...latest].filter(([, loaded]) => loaded.locale !== locale)
    // Skips a load that an earlier load in this loop has already started.
    for (const [loader, loaded] of due) if (latest.get(loader) === loaded) loaded.load()
  },
  { flush: 'post' },
)

/** Called when the player leaves a resident. Otherwise a change of language would load that resident's data again. */
export const forgetLanguageLoads = (): void => latest.clear()

/** Returns a function with which a loader registers how to repeat its latest load; passing null removes the load. */
export function createLanguageNote(): (load: (() => unknown) | null) => void {
  const loader = Symbol()
  const screen = getCurrentScope()
  if (screen) onScopeDispose(() => latest.delete(loader))
  return (load) => {
    latest.delete(loader)
    if (load && screen?.active !== false) latest.set(loader, { locale: currentLocale(), load })
  }
}
