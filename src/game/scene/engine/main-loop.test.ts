import { expect, test, vi } from 'vitest'
import { guardMainLoop, type StepFailure, stepFailurePolicy } from './main-loop'

function guarded(isHidden: boolean) {
  const draw = vi.fn<(time: number, delta: number) => void>()
  const game = { step: draw, headlessStep: vi.fn(), loop: { frame: 0, running: true }, scene: { isProcessing: true } }
  const onStepError = vi.fn<(failure: StepFailure) => void>()
  guardMainLoop(game, { beforeStep() {}, skipRender: () => isHidden, onStepError })
  return { game, draw, onStepError }
}

test('the main loop survives errors in frames and error handlers, and counts the failures in a row', () => {
  const { game, draw, onStepError } = guarded(false)
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const throws = () => {
    throw new Error('broken')
  }
  onStepError.mockImplementation(throws)
  for (const step of [throws, throws, () => {}, throws]) {
    draw.mockImplementationOnce(step)
    game.step(0, 16)
  }
  const counts = onStepError.mock.calls.map(([failure]) => `${failure.consecutiveFailures} of ${failure.totalFailures}`)
  expect([counts, game.scene.isProcessing]).toEqual([['1 of 1', '2 of 2', '1 of 3'], false])
})

test('while the canvas is hidden, the game draws nothing and updates less often, but its time does not slow down', () => {
  const { game, draw } = guarded(true)
  for (let frame = 0; frame < 50; frame++) game.step(0, 20)
  expect(draw).not.toHaveBeenCalled()
  expect(game.headlessStep.mock.calls).toEqual(Array.from({ length: 10 }, () => [0, 100]))
})

test.each([
  { hz: 60, late: 0, draws: 60 },
  { hz: 60, late: 8, draws: 60 },
  { hz: 90, late: 0, draws: 90 },
  { hz: 120, late: 0, draws: 60 },
  { hz: 144, late: 0, draws: 72 },
])('at $hz Hz, with every second frame $late ms late, $draws frames are drawn in a second of the game', (screen) => {
  const { game, draw } = guarded(false)
  for (let n = 0; n < screen.hz; n++) game.step(0, 1000 / screen.hz + (n % 2 ? -screen.late : screen.late))
  expect(draw).toHaveBeenCalledTimes(screen.draws)
  expect(draw.mock.calls.reduce((sum, [, delta]) => sum + delta, 0)).toBeCloseTo(1000)
})

test('after the computer was asleep, the next frame advances by one second at most', () => {
  const { game, draw } = guarded(false)
  game.step(0, 8 * 3_600_000)
  expect(draw).toHaveBeenCalledExactlyOnceWith(0, 1000)
})

test('if every frame fails, errors are reported and the scene is remounted only at certain failure counts', () => {
  const failures = Array.from({ length: 600 }, (_, n) => n + 1)
  expect(failures.filter((n) => stepFailurePolicy(n).report)).toEqual([1, 2, 3, 300, 600])
  expect(failures.filter((n) => stepFailurePolicy(n).remount)).toEqual([3, 300, 600])
})
