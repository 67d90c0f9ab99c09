import { getCurrentScope } from 'vue'

/** For loaders that are made only when they are asked for. They go with the screen that holds them, as the others do. */
export function createLateLoaders(): <Loader>(make: () => Loader) => Loader {
  const screen = getCurrentScope()
  return (make) => screen?.run(make) ?? make()
}

/** One loader for each subject, made when it is first asked for. With more than `most`, the oldest goes. */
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
    /** Empties them all; what shows one goes on with it. */
    reset: (): void => held.forEach((loader) => loader.reset()),
  }
}
