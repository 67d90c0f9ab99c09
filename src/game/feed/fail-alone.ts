import { getCurrentInstance, onErrorCaptured } from 'vue'

/**
 * Leaves out what can't be drawn within the calling component, and reports the error. A faulty record stays in the
 * story for days, and must not hide all the others.
 */
export function failAlone(): void {
  const config = getCurrentInstance()?.appContext.config
  onErrorCaptured((error, component, where) => {
    config?.errorHandler?.(error, component, where)
    return false
  })
}
