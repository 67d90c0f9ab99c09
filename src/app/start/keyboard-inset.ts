import { readonly, shallowRef, type ShallowRef } from 'vue'

const inset = shallowRef(0)
let installed = false

/** Watches how many pixels of the window the on-screen keyboard covers. Layouts read it as `--px-keyboard-inset`. */
export function watchKeyboardInset(): Readonly<ShallowRef<number>> {
  if (!installed) {
    installed = true
    const viewport = window.visualViewport
    let frame = 0
    const schedule = () => {
      frame ||= requestAnimationFrame(() => {
        frame = 0
        const pixels = coveredPixels(viewport)
        if (pixels !== inset.value) apply(pixels)
      })
    }
    apply(coveredPixels(viewport))
    viewport?.addEventListener('resize', schedule)
    viewport?.addEventListener('scroll', schedule)
  }
  return readonly(inset)
}

function coveredPixels(viewport: VisualViewport | null): number {
  if (!viewport || Math.abs(viewport.scale - 1) > 0.01) return 0
  return Math.max(0, Math.round(window.innerHeight - viewport.height - viewport.offsetTop))
}

function apply(pixels: number): void {
  const grows = pixels > inset.value
  inset.value = pixels
  document.documentElement.style.setProperty('--px-keyboard-inset', `${pixels}px`)
  // A taller keyboard makes the page shorter. That may hide the field in which the player types, so scroll to it.
  if (grows) document.activeElement?.scrollIntoView({ block: 'nearest' })
}
