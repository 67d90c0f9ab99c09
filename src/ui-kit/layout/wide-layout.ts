/** One phone screen is what the client is designed for; from here on, how it makes use of a larger window. */
import { ref, type Ref } from 'vue'
import { readTokenNumber } from '../tokens/read-tokens'

interface DesignSize {
  width: number
  height: number
}

export const MAX_ZOOM = 2
const LARGEST_SHARE = 1 / 3 // of the window's width, for the enlarged phone column

const wide = ref(false)
const zoom = ref(1)
let installed = false
let design: DesignSize | undefined

export function phoneDesignSize(): DesignSize {
  design ??= {
    width: readTokenNumber('--px-phone-w', '--px-phone-w', 375),
    height: readTokenNumber('--px-phone-h', '--px-phone-h', 812),
  }
  return design
}

/** The phone column is never taller than the window and, once enlarged, never wider than a third of it. */
export function desktopZoomFor(width: number, height: number, phone = phoneDesignSize()): number {
  return Math.min(MAX_ZOOM, Math.max(1, Math.min(height / phone.height, (width * LARGEST_SHARE) / phone.width)))
}

/** True while the window is wide enough for the city and the phone side by side. */
export function useWideLayout(): Readonly<Ref<boolean>> {
  if (!installed && typeof window !== 'undefined' && 'matchMedia' in window) install()
  return wide
}

export function useDesktopZoom(): Readonly<Ref<number>> {
  useWideLayout()
  return zoom
}

function updateZoom(): void {
  zoom.value = wide.value ? desktopZoomFor(window.innerWidth, window.innerHeight) : 1
}

function install(): void {
  installed = true
  const query = window.matchMedia(
    `(min-width: ${readTokenNumber('--px-wide-layout-min', '--px-wide-layout-min', 1024)}px)`,
  )
  const update = (): void => {
    wide.value = query.matches
    updateZoom()
  }
  query.addEventListener('change', update)
  window.addEventListener('resize', updateZoom)
  update()
}
