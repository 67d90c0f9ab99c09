const START_LIMIT_MS = 10_000
const PAINT_MS = 100
const MAX_WAITING = 200
const HURRY_LIMIT_MS = 2000

const loads: Promise<unknown>[] = []
let hurry = () => {}
const hurried = new Promise<void>((resolve) => (hurry = resolve))

/** Loads all late libraries now, because the page may end before its first screen. Waits 2 s for them at most. */
export async function loadLateLibrariesNow(): Promise<void> {
  hurry()
  await Promise.race([Promise.all(loads), new Promise((resolve) => setTimeout(resolve, HURRY_LIMIT_MS))])
}

/**
 * Resolves when the application has replaced the boot screen and was painted, or after 10 s. Without this limit, the
 * library for crash reports would never load if the start hangs.
 */
function firstScreen(): Promise<void> {
  return new Promise((resolve) => {
    const observer = new MutationObserver(finish)
    const timer = setTimeout(finish, START_LIMIT_MS)
    const screen = document.querySelector('#app')
    if (screen) observer.observe(screen, { childList: true })

    function finish() {
      observer.disconnect()
      clearTimeout(timer)
      setTimeout(resolve, PAINT_MS)
    }
  })
}

/**
 * For a library that no screen needs, such as the one for crash reports. It is loaded once the first screen has
 * appeared, after 10 s, or by `loadLateLibrariesNow`, whichever comes first. Tasks that need the library wait for it.
 */
export function lateLibrary<Library>(name: string) {
  let library: Library | null = null
  let waiting: ((library: Library) => void)[] | null = null // null unless the library is loading

  /**
   * Runs the task once the library has loaded. Drops the task if `load` has failed or wasn't called, or if 200 tasks
   * are waiting already.
   */
  function use(task: (library: Library) => void): void {
    if (!library) {
      if (waiting && waiting.length < MAX_WAITING) waiting.push(task)
      return
    }
    try {
      task(library)
    } catch (error) {
      console.warn(`[${name}]`, error)
    }
  }

  async function load(start: () => Promise<Library>): Promise<void> {
    waiting = []
    try {
      await Promise.race([firstScreen(), hurried])
      library = await start()
      waiting.splice(0).forEach(use)
    } catch (error) {
      console.warn(`[${name}]`, error)
    }
    waiting = null
  }

  return { use, load: (start: () => Promise<Library>): void => void loads.push(load(start)) }
}
