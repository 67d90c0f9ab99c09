/*
 * Runs the context guard against a fake renderer and fake timers. The helper loses the context on
 * a visible page, which starts the guard's countdown, and returns controls to bring the context
 * back and to show or hide the page.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { guardContextRestore } from './context-guard'

function loseContext() {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(false)
  // The guard registers the handler for a lost context first and the one for a restored context
  // second, hence the indexes 0 and 1 below.
  const handlers: ((event: WebGLContextEvent) => void)[] = []
  const isContextLost = vi.fn(() => true)
  const renderer = {
    gl: Object.assign(Object.create(null), { isContextLost }),
    contextLost: false,
    setContextHandlers: (...given: typeof handlers) => void handlers.push(...given),
    dispatchContextLost: vi.fn(),
    dispatchContextRestored: vi.fn(),
  }
  const onFail = vi.fn()
  onTestFinished(guardContextRestore(renderer, onFail))
  const event = Object.create(null)
  handlers[0]?.(event)
  return {
    renderer,
    onFail,
    comeBack() {
      // Must change before the handler runs: the guard drops a restore event while the context
      // still counts as lost.
      isContextLost.mockReturnValue(false)
      handlers[1]?.(event)
    },
    show(isShown: boolean) {
      hidden.mockReturnValue(!isShown)
      document.dispatchEvent(new Event('visibilitychange'))
    },
  }
}

test('a WebGL context that is restored on a hidden page is set up again when the page is shown', async () => {
  const { renderer, onFail, comeBack, show } = loseContext()
  show(false)
  // Hiding the page cancelled the countdown, so twice the 30 seconds pass without a failure.
  await vi.advanceTimersByTimeAsync(60_000)
  comeBack()
  expect(renderer.dispatchContextRestored).not.toHaveBeenCalled()
  show(true)
  expect(renderer.dispatchContextRestored).toHaveBeenCalledOnce()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(onFail).not.toHaveBeenCalled()
})

test('a lost WebGL context that is not restored within 30 seconds is reported as a failure', async () => {
  const { onFail } = loseContext()
  await vi.advanceTimersByTimeAsync(30_000)
  expect(onFail).toHaveBeenCalledOnce()
})
