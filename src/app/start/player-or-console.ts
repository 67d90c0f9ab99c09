import { computed, type ComputedRef, inject, type InjectionKey, onUnmounted, provide, type Ref, watchEffect } from 'vue'

export const uiArtSkinKey: InjectionKey<Readonly<Ref<boolean>>> = Symbol('ui-art-skin')

/** Whether the surrounding screen is drawn in the art skin: player screens are, the operators' console is not. */
export function useUiArtSkin(): ComputedRef<boolean> {
  const skin = inject(uiArtSkinKey, null)
  return computed(() => skin?.value ?? false)
}

/** For the root component: gives the art skin and the night theme to players' screens only. */
export function useSkinOf(isPlayerUi: Readonly<Ref<boolean>>): void {
  const page = document.documentElement
  provide(uiArtSkinKey, isPlayerUi)
  watchEffect(() => {
    if (isPlayerUi.value) page.dataset.pxTheme = 'night-soda'
    else delete page.dataset.pxTheme
  })
  onUnmounted(() => delete page.dataset.pxTheme)
}
