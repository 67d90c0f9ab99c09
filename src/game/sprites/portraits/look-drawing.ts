import { nextTick, onBeforeUnmount, readonly, ref, watch, type Ref, type WatchSource } from 'vue'
import { EnvironmentFailure } from '@/app/telemetry/fault-or-environment'
import { useLatestRun } from './latest-run'

interface LookDrawing {
  follows: WatchSource[] // whatever the picture depends on
  render(): Promise<HTMLCanvasElement> | null // null: there is nobody to draw
  paint(picture: HTMLCanvasElement): void
}

/**
 * Keeps a resident drawn on a component's canvas, and answers whether that has failed. A look that a lost network held
 * up is drawn once the device is back online.
 */
export function useLookDrawing({ follows, render, paint }: LookDrawing): Readonly<Ref<boolean>> {
  const failed = ref(false)
  const returns = ref(0) // of the network
  const begin = useLatestRun()

  async function draw(): Promise<void> {
    const isLatest = begin()
    try {
      const picture = await render()
      if (!picture || !isLatest()) return
      failed.value = false
      await nextTick() // the canvas may have to come back first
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
