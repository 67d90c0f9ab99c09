import { type Ref, ref, watch } from 'vue'
import { distanceToBottom } from './follow-latest'

export function useScrollButtons(container: Readonly<Ref<HTMLElement | null | undefined>>, threshold = 300) {
  const showTopBtn = ref(false)
  const showBottomBtn = ref(false)

  function update(): void {
    const element = container.value
    if (!element) return
    showTopBtn.value = element.scrollTop > threshold
    showBottomBtn.value = distanceToBottom(element) > threshold
  }

  watch(
    container,
    (element, _, onCleanup) => {
      let frame = 0
      const updateSoon = () => {
        cancelAnimationFrame(frame)
        frame = requestAnimationFrame(update)
      }
      element?.addEventListener('scroll', updateSoon, { passive: true })
      onCleanup(() => {
        element?.removeEventListener('scroll', updateSoon)
        cancelAnimationFrame(frame)
      })
    },
    { immediate: true, flush: 'post' },
  )

  return { showTopBtn, showBottomBtn, update }
}
