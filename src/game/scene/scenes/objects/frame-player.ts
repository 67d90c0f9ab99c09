import type { AnimationFrame } from '../../map/map-data'
import { frameDuration } from '../../map/object-states'

/** Plays `once`, then repeats `loop`; without a loop the last frame stays. The returned function advances by `ms`. */
export function playFrames(
  once: readonly AnimationFrame[],
  loop: readonly AnimationFrame[],
  show: (frame: AnimationFrame) => void,
): (ms: number) => void {
  const frames = [...once, ...loop]
  let index = 0
  let shownFor = 0
  show(frames[0]!)
  return (ms) => {
    const before = index
    shownFor += ms
    while (shownFor >= frameDuration(frames[index]!) && (loop.length || index + 1 < frames.length)) {
      shownFor -= frameDuration(frames[index]!)
      index = index + 1 < frames.length ? index + 1 : once.length
    }
    if (index !== before) show(frames[index]!)
  }
}
