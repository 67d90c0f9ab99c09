import { expect, onTestFinished, test, vi } from 'vitest'
import { guardContextRestore } from './context-guard'

function loseContext() {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(false)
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
      isContextLost.mockReturnValue(false)
      handlers[1]?.(event)
    },
    show(isShown: boolean) {
      hidden.mockReturnValue(!isShown)
      document.dispatchEvent(new Event('visibilitychange'))
    },
  }
}

test('a context that comes back on a hidden page is filled again when the page is shown', async () => {
  const { renderer, onFail, comeBack, show } = loseContext()
  show(false)
  await vi.advanceTimersByTimeAsync(60_000)
  comeBack()
  expect(renderer.dispatchContextRestored).not.toHaveBeenCalled()
  show(true)
  expect(renderer.dispatchContextRestored).toHaveBeenCalledOnce()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(onFail).not.toHaveBeenCalled()
})

test('a context that never comes back is given up, so that the player can reload', async () => {
  const { onFail } = loseContext()
  await vi.advanceTimersByTimeAsync(30_000)
  expect(onFail).toHaveBeenCalledOnce()
})
