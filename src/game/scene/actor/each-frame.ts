/** Runs a function in every frame until it is stopped or throws, its scene shuts down, or its sprite is destroyed. */
import type Phaser from 'phaser'
import { reportError } from '@/app/telemetry/crash-reports'

/** Ends the loop. Further calls do nothing. */
export type Stop = () => void

interface FrameLoopOptions {
  sprite?: Phaser.GameObjects.GameObject
  onStop?(): void
  onError?(error: unknown): void // called when a step throws, which also ends the loop
}

const report = (error: unknown) => reportError(error, { stage: 'scene_loop', errorClass: 'bug' })

export function eachFrame(
  { events }: Phaser.Scene,
  step: (time: number, delta: number) => void,
  { sprite, onStop, onError = report }: FrameLoopOptions = {},
): Stop {
  let isStopped = false
  function run(time: number, delta: number): void {
    if (isStopped) return // an earlier listener may have stopped the loop in this frame
    try {
      step(time, delta)
    } catch (error) {
      onError(error)
      stop()
    }
  }
  function stop(): void {
    if (isStopped) return
    isStopped = true
    events.off('update', run).off('shutdown', stop)
    sprite?.off('destroy', stop)
    onStop?.()
  }
  events.on('update', run).on('shutdown', stop)
  sprite?.on('destroy', stop)
  return stop
}
