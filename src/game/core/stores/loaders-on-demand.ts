import { getCurrentScope } from 'vue'

/** For loaders that are made only when they are asked for. They go with the screen that holds them, as the others do. */
export function createLateLoaders(): <Loader>(make: () => Loader) => Loader {
  const screen = getCurrentScope()
  return (make) => screen?.run(make) ?? make()
}
