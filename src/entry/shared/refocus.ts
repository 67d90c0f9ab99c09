import { watch, type Ref } from 'vue'

/** A field that is disabled while its request runs loses the keyboard: it gets it back with the answer. */
export function useRefocus(field: Readonly<Ref<{ focus(): void } | null>>, busy: Readonly<Ref<boolean>>): void {
  watch(busy, (isBusy) => isBusy || field.value?.focus(), { flush: 'post' })
}
