const START_LIMIT_MS = 10_000
const PAINT_MS = 100
const MAX_WAITING = 200
const HURRY_LIMIT_MS = 2000

const loads: Promise<unknown>[] = []
let hurry = () => {}
const hurried = new Promise<void>((resolve) => (hurry = resolve))

/** For a page that may end before its first screen. Settles when the libraries have what waited, or are too slow. */
export async function loadLateLibrariesNow(): Promise<void> {
  hurry()
  await Promise.race([Promise.all(loads), new Promise((resolve) => setTimeout(resolve, HURRY_LIMIT_MS))])
}

/**
 * Resolves when the application has taken the boot screen's place and was painted. A start that hangs is waited for only
 * so long: it is worth a report.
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

/** A library that players don't see work: it loads after the first screen, and what is asked of it before waits. */
export function lateLibrary<Library>(name: string) {
  let library: Library | null = null
  let waiting: ((library: Library) => void)[] | null = null // null: it is not wanted, or could not be had

  /** Drops the task when the library is not wanted. A failure of the task is nobody's business. */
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
