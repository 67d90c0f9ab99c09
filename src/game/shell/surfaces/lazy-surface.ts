import { type Component, defineAsyncComponent, defineComponent, h, shallowReactive, shallowRef } from 'vue'
import { abortableSleep } from '@/app/http/retry'
import { loadSurfaceTexts, type SurfaceFolder } from '@/app/messages/game-texts'
import { loadCode } from '@/app/waiting/code-files'
import SurfaceLoading from './SurfaceLoading.vue'

const QUIET_MS = 150 // a shorter load shows no loading message
const HEAD_START_MS = 2000

const onTheirWay = shallowReactive(new Set<Promise<unknown>>())
const loaders = new WeakMap<Component, () => Promise<unknown>>()

export const isSurfaceOnItsWay = (): boolean => onTheirWay.size > 0

/**
 * A surface whose code and texts load when it is first shown, or earlier with `fetchAhead`. The error boundary around
 * the surface handles a failed load.
 */
export function lazySurface<Surface extends Component>(
  folder: SurfaceFolder,
  load: () => Promise<{ default: Surface }>,
  after?: () => Promise<unknown>,
): Surface {
  const isLate = shallowRef(false)
  let arrival: Promise<Surface> | undefined

  async function fetchFiles(): Promise<Surface> {
    isLate.value = false
    await after?.()
    const codeAndTexts = () => Promise.all([load(), loadSurfaceTexts(folder)])
    const [code] = await loadCode(codeAndTexts, () => (isLate.value = true))
    return code.default
  }

  function loader(): Promise<Surface> {
    if (arrival) return arrival
    arrival = fetchFiles()
    const ended = arrival.catch(() => (arrival = undefined))
    onTheirWay.add(ended)
    void ended.then(() => onTheirWay.delete(ended))
    return arrival
  }

  const loading = () => h(SurfaceLoading, { isLate: isLate.value })
  const loadingComponent = defineComponent(() => loading, { inheritAttrs: false }) // attributes are for the surface
  const surface: Surface = defineAsyncComponent({ loader, loadingComponent, delay: QUIET_MS })
  loaders.set(surface, loader)
  return surface
}

export const fetchSurface = async (surface?: Component): Promise<unknown> => surface && loaders.get(surface)?.()

/** Loads a surface before it is shown. A failure is ignored, because showing the surface loads it again. */
export const fetchAhead = (surface: Component): void => void fetchSurface(surface).catch(() => {})

/** Waits for surfaces that are already loading, two seconds at most. For heavy code, which would slow them down. */
export async function othersFirst(): Promise<void> {
  const patience = new AbortController()
  await Promise.race([Promise.all(onTheirWay), abortableSleep(HEAD_START_MS, patience.signal)])
  patience.abort()
}
