import { watch, type Ref } from 'vue'

/** A field that is disabled during its request loses the focus. This gives the focus back after the answer. */
export function useRefocus(field: Readonly<Ref<{ focus(): void } | null>>, busy: Readonly<Ref<boolean>>): void {
  watch(busy, (isBusy) => isBusy || field.value?.focus(), { flush: 'post' })
}
