/** Tells the open shop pages to reload after a change that they may have missed. */
import { onScopeDispose, ref, watch } from 'vue'

const moves = ref(0)

/** Call this when an order may have been made, paid or cancelled: the open shop pages reload. */
export const reportShopChange = (): void => void (moves.value += 1)

/** Calls back when an earlier App Store purchase has been credited in the background. */
export function onAppStoreSettled(callback: () => void): void {
  window.addEventListener('shop:apple-settled', callback)
  onScopeDispose(() => window.removeEventListener('shop:apple-settled', callback))
}

export function onShopChange(callback: () => void): void {
  onAppStoreSettled(callback)
  watch(moves, callback)
}
