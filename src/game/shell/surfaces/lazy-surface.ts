import { type Component, defineAsyncComponent, shallowReactive } from 'vue'
import { abortableSleep } from '@/app/http/retry'
import { loadSurfaceTexts, type SurfaceRoom } from '@/app/messages/game-texts'
import SurfaceLoading from './SurfaceLoading.vue'

const QUIET_MS = 150 // a load that is over by then shows nothing
const HEAD_START_MS = 2000
const LOST_STYLES = /unable to preload css/i

const onTheirWay = shallowReactive(new Set<Promise<unknown>>())
const loaders = new WeakMap<Component, () => Promise<unknown>>()

export const isSurfaceOnItsWay = (): boolean => onTheirWay.size > 0

/** A surface whose code and texts come when it is first shown. A load that fails ends at the boundary around it. */
export function lazySurface<Surface extends Component>(
  room: SurfaceRoom,
  load: () => Promise<{ default: Surface }>,
  after?: () => Promise<unknown>,
): Surface {
  let arrival: Promise<Surface> | undefined

  async function fetchSurface(): Promise<Surface> {
    await after?.()
    const [code] = await Promise.all([load(), loadSurfaceTexts(room)])
    return code.default
  }

  function loader(): Promise<Surface> {
    if (arrival) return arrival
    arrival = fetchSurface()
    // A style sheet is asked for only once: a second try would draw the surface without it.
    const ended = arrival.catch((error) => LOST_STYLES.test(String(error)) || (arrival = undefined))
    onTheirWay.add(ended)
    void ended.then(() => onTheirWay.delete(ended))
    return arrival
  }

  const surface: Surface = defineAsyncComponent({ loader, loadingComponent: SurfaceLoading, delay: QUIET_MS })
  loaders.set(surface, loader)
  return surface
}

/** Before it is shown. A failure is met by whoever shows it. */
export function fetchAhead(surface: Component): void {
  loaders
    .get(surface)?.()
    .catch(() => {})
}

/** For what is heavy: lets the surfaces that are on their way be fetched and drawn first. */
export async function othersFirst(): Promise<void> {
  const patience = new AbortController()
  await Promise.race([Promise.all(onTheirWay), abortableSleep(HEAD_START_MS, patience.signal)])
  patience.abort()
}
