import { getCurrentInstance, onErrorCaptured } from 'vue'

/**
 * What cannot be drawn within the calling component is left out and reported. A record that lacks a number stays in the
 * story for days, and must not take all the others with it.
 */
export function failAlone(): void {
  const config = getCurrentInstance()?.appContext.config
  onErrorCaptured((error, component, where) => {
    config?.errorHandler?.(error, component, where)
    return false
  })
}
