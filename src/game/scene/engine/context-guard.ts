/** Restores the engine after a lost WebGL context, but only on a visible page: a hidden one may get no GPU memory. */
import type * as Phaser from 'phaser'

type Renderer = Pick<
  Phaser.Renderer.WebGL.WebGLRenderer,
  'gl' | 'contextLost' | 'setContextHandlers' | 'dispatchContextLost' | 'dispatchContextRestored'
>

const PATIENCE_MS = 30_000 // some browsers never restore a context, for example if it was lost too often

/** Returns a function that stops the guard. `onFail` is called when the engine can't be restored. */
export function guardContextRestore(renderer: Renderer, onFail: (error: unknown) => void): () => void {
  let pending: WebGLContextEvent | null = null
  let isClosed = false
  let patience: ReturnType<typeof setTimeout> | undefined

  function restore(): void {
    if (isClosed || !pending || document.hidden) return
    const event = pending
    pending = null
    if (renderer.gl.isContextLost()) return // lost again; another restore will come
    try {
      renderer.dispatchContextRestored(event)
    } catch (error) {
      giveUp(error)
    }
  }

  function waitForContext(): void {
    clearTimeout(patience)
    if (isClosed || document.hidden || !renderer.gl.isContextLost()) return
    patience = setTimeout(giveUp, PATIENCE_MS, new Error('WebGL context was not restored'))
  }

  function giveUp(error: unknown): void {
    close()
    renderer.contextLost = true
    onFail(error)
  }

  function look(): void {
    restore()
    waitForContext()
  }

  function close(): void {
    isClosed = true
    clearTimeout(patience)
    document.removeEventListener('visibilitychange', look)
  }

  renderer.setContextHandlers(
    (event: WebGLContextEvent) => {
      renderer.dispatchContextLost(event)
      waitForContext()
    },
    (event: WebGLContextEvent) => {
      pending = event
      look()
    },
  )
  document.addEventListener('visibilitychange', look)
  return close
}
