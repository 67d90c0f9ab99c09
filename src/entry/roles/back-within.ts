import { onScopeDispose } from 'vue'
import { onBeforeRouteLeave, useRouter } from 'vue-router'

/** The browser's back button first goes back within the screen: `goBack` tells whether there was anything to go back. */
export function useBackWithin(goBack: () => boolean): void {
  let pressed = false
  const stop = useRouter().options.history.listen((_to, _from, { direction }) => {
    pressed = direction === 'back'
  })
  onBeforeRouteLeave(() => {
    const wasPressed = pressed
    pressed = false
    return !(wasPressed && goBack())
  })
  onScopeDispose(stop)
}
