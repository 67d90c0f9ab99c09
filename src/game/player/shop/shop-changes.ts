/** Tells the open shop pages to reload after a change that they may have missed. */
import { onScopeDispose, ref, watch } from 'vue'

const changes = ref(0)

/** Call this when an order may have been made, paid or cancelled. */
export const reportShopChange = (): void => void (changes.value += 1)

/** Calls back when an earlier App Store purchase has been credited in the background. */
export function onAppStoreSettled(callback: () => void): void {
  window.addEventListener('shop:apple-settled', callback)
  onScopeDispose(() => window.removeEventListener('shop:apple-settled', callback))
}

export function onShopChange(callback: () => void): void {
  onAppStoreSettled(callback)
  watch(changes, callback)
}
