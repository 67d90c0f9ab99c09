import { ref, type Ref } from 'vue'
import { readTokenNumber } from '../tokens/read-tokens'

const wide = ref(false)
let installed = false

/** Returns a ref that is true while the window is wide enough for the city and the phone side by side. */
export function useWideLayout(): Readonly<Ref<boolean>> {
  if (!installed && typeof window !== 'undefined' && 'matchMedia' in window) install()
  return wide
}

function install(): void {
  installed = true
  const query = window.matchMedia(
    `(min-width: ${readTokenNumber('--px-wide-layout-min', '--px-wide-layout-min', 1024)}px)`,
  )
  const update = (): void => void (wide.value = query.matches)
  query.addEventListener('change', update)
  update()
}
