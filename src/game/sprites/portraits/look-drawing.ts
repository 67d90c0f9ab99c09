import { nextTick, onBeforeUnmount, readonly, ref, watch, type Ref, type WatchSource } from 'vue'
import { EnvironmentFailure } from '@/app/telemetry/fault-or-environment'
import { useLatestRun } from './latest-run'

interface LookDrawing {
  follows: WatchSource[]
  render(): Promise<HTMLCanvasElement> | null // null: there is nobody to draw
  paint(picture: HTMLCanvasElement): void
}

/**
 * Draws a resident on a component's canvas, and again whenever a source in `follows` changes. Returns whether the
 * latest drawing has failed. After a network failure, it draws again when the device is back online.
 */
export function useLookDrawing({ follows, render, paint }: LookDrawing): Readonly<Ref<boolean>> {
  const failed = ref(false)
  const returns = ref(0) // how often the network has come back after a failed drawing
  const begin = useLatestRun()

  async function draw(): Promise<void> {
    const isLatest = begin()
    try {
      const picture = await render()
      if (!picture || !isLatest()) return
      failed.value = false
      // After a failure, the component shows a placeholder instead of the canvas. The canvas is back at the next tick.
      await nextTick()
      if (isLatest()) paint(picture)
    } catch (error) {
      if (isLatest()) failed.value = true
      if (error instanceof EnvironmentFailure) window.addEventListener('online', drawAgain, { once: true })
      throw error
    }
  }
  const drawAgain = (): void => void returns.value++
  onBeforeUnmount(() => window.removeEventListener('online', drawAgain))

  watch([...follows, returns], draw, { immediate: true, flush: 'post' })
  return readonly(failed)
}
