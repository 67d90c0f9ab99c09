/** What has moved where no page of the shop saw it, so that the open ones read anew. */
import { onScopeDispose, ref, watch } from 'vue'

const moves = ref(0)

/** An order may have been made or paid. */
export const shopHasMoved = (): void => void (moves.value += 1)

/** The App Store has delivered a purchase by itself. */
export function onAppStoreSettled(callback: () => void): void {
  window.addEventListener('shop:apple-settled', callback)
  onScopeDispose(() => window.removeEventListener('shop:apple-settled', callback))
}

export function onShopNews(callback: () => void): void {
  onAppStoreSettled(callback)
  watch(moves, callback)
}
