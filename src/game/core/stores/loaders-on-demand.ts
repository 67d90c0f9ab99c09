import { getCurrentScope } from 'vue'

/** Returns a function that creates loaders after the setup of a component or store, but disposes them with it. */
export function createLateLoaders(): <Loader>(make: () => Loader) => Loader {
  const screen = getCurrentScope()
  return (make) => screen?.run(make) ?? make()
}

/** One loader for each subject, created on first use. If there are more than `most`, the oldest is removed. */
export function createLoaderMap<Subject, Loader extends { reset(): void }>(
  make: (subject: Subject) => Loader,
  most = Infinity,
) {
  const keep = createLateLoaders()
  const held = new Map<Subject, Loader>()

  return {
    get(subject: Subject): Loader {
      const known = held.get(subject)
      if (known) return known
      const [oldest] = held
      if (oldest && held.size >= most) {
        oldest[1].reset()
        held.delete(oldest[0])
      }
      const made = keep(() => make(subject))
      held.set(subject, made)
      return made
    },
    /** Empties all loaders, but keeps them: a component may still be using one. */
    reset: (): void => held.forEach((loader) => loader.reset()),
  }
}
