import { nextTick, onBeforeUnmount, readonly, ref, watch, type Ref, type WatchSource } from 'vue'
import { createRetryTimer } from '@/app/http/retry'
import { EnvironmentFailure } from '@/app/telemetry/fault-or-environment'
import { useLatestRun } from './latest-run'

interface LookDrawing {
  follows: WatchSource[]
  render(): Promise<HTMLCanvasElement> | null // null: there is nobody to draw
  paint(picture: HTMLCanvasElement): void
}

/**
 * Draws a resident on a component's canvas, and again whenever a source in `follows` changes. Returns whether the
 * latest drawing has failed. After a network failure, it draws again later.
 */
export function useLookDrawing({ follows, render, paint }: LookDrawing): Readonly<Ref<boolean>> {
  const failed = ref(false)
  const retries = ref(0)
  const retry = createRetryTimer()
  onBeforeUnmount(retry.cancel)
  const begin = useLatestRun()

  async function draw(): Promise<void> {
    const isLatest = begin()
    try {
      const picture = await render()
      if (!picture || !isLatest()) return
      failed.value = false
      retry.reset()
      // After a failure, the component shows a placeholder instead of the canvas. The canvas is back at the next tick.
      await nextTick()
      if (isLatest()) paint(picture)
    } catch (error) {
      const isOutage = error instanceof EnvironmentFailure
      const isKnown = isOutage && failed.value
      if (isLatest()) failed.value = true
      if (isLatest() && isOutage) retry.later(() => retries.value++)
      if (!isKnown) throw error // an outage is thrown only once, because the usage figures count thrown errors
    }
  }

  watch([...follows, retries], draw, { immediate: true, flush: 'post' })
  return readonly(failed)
}
