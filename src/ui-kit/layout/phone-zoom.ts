/** The client is designed for one phone screen. In a larger window it is enlarged, to twice its size at most. */
import { computed, type Ref, shallowRef } from 'vue'
import { readTokenNumber } from '../tokens/read-tokens'
import { useWideLayout } from './wide-layout'

interface Size {
  width: number
  height: number
}

const MAX_ZOOM = 2
const LARGEST_SHARE = 1 / 3 // the enlarged phone column takes at most this part of the window's width

let design: Size | undefined

export function phoneDesignSize(): Size {
  design ??= {
    width: readTokenNumber('--px-phone-w', '--px-phone-w', 375),
    height: readTokenNumber('--px-phone-h', '--px-phone-h', 812),
  }
  return design
}

const withinLimits = (zoom: number): number => Math.min(MAX_ZOOM, Math.max(1, zoom))

export function desktopZoomFor(width: number, height: number, phone = phoneDesignSize()): number {
  return withinLimits(Math.min(height / phone.height, (width * LARGEST_SHARE) / phone.width))
}

/** The zoom, from 1 to 2, at which a centred phone frame fills the window. `ownWidth` is NaN for the usual width. */
export function framedPhoneZoom(ownWidth: number): number {
  const { innerWidth, innerHeight } = window
  if (innerWidth <= readTokenNumber('--px-size-480', '--px-size-480', 480)) return 1
  const margins = 2 * readTokenNumber('--px-space-16', '--px-space-16', 16)
  const { width, height } = phoneDesignSize()
  return withinLimits(Math.min((innerWidth - margins) / (ownWidth || width), (innerHeight - margins) / height))
}

const resizes = shallowRef(0)
window.addEventListener('resize', () => (resizes.value += 1))

const zoom = computed(() => {
  void resizes.value
  return useWideLayout().value ? desktopZoomFor(window.innerWidth, window.innerHeight) : 1
})

/** The zoom of texts and controls in a wide window. It is 1 in a narrow one, where `framedPhoneZoom` applies. */
export const useDesktopZoom = (): Readonly<Ref<number>> => zoom
