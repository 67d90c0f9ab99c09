import { getCurrentInstance, onErrorCaptured } from 'vue'

/**
 * If a component inside the calling one can't be rendered, leaves it out and reports the error. A faulty record stays
 * in the story for days, and must not hide the others.
 */
export function containRenderErrors(): void {
  const config = getCurrentInstance()?.appContext.config
  onErrorCaptured((error, component, where) => {
    config?.errorHandler?.(error, component, where)
    return false
  })
}
