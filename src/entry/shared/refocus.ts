import { watch, type Ref } from 'vue'

/**
 * A field that is disabled during its request loses the focus. This gives the focus back after the answer, unless the
 * player has moved to another control meanwhile, such as "Back": the next Enter would send the form again.
 */
export function useRefocus(field: Readonly<Ref<{ focus(): void } | null>>, busy: Readonly<Ref<boolean>>): void {
  const isElsewhere = () => document.activeElement?.matches('a, input, button:not([type=submit])')
  watch(busy, (isBusy) => isBusy || isElsewhere() || field.value?.focus(), { flush: 'post' })
}
