/** What the backend tells comes in the player's language. When that changes, whatever is held is loaded again, once. */
import { getCurrentScope, onScopeDispose, watch } from 'vue'
import { type Locale, currentLocale } from '@/app/messages/catalogue'

interface Loaded {
  locale: Locale
  load(): unknown
}

const latest = new Map<symbol, Loaded>() // by loader, in the order of their loads: one that begins others comes before them

// Afterwards: by then, some screens have gone with the change, and some have loaded by themselves.
watch(
  currentLocale,
  (locale) => {
    const due = [...latest].filter(([, loaded]) => loaded.locale !== locale)
    for (const [loader, loaded] of due) if (latest.get(loader) === loaded) loaded.load() // else one before has begun it
  },
  { flush: 'post' },
)

/** Whatever was loaded for one resident is nothing to ask for in another's name. */
export const forgetLanguageLoads = (): void => latest.clear()

/** For a loader, to note how to load anew what it begins to load now, or null when it drops what it holds. */
export function createLanguageNote(): (load: (() => unknown) | null) => void {
  const loader = Symbol()
  const screen = getCurrentScope()
  if (screen) onScopeDispose(() => latest.delete(loader))
  return (load) => {
    latest.delete(loader)
    if (load && screen?.active !== false) latest.set(loader, { locale: currentLocale(), load })
  }
}
