import { computed, inject, type ComputedRef, type InjectionKey, type Ref } from 'vue'

export const uiArtSkinKey: InjectionKey<Readonly<Ref<boolean>>> = Symbol('ui-art-skin')

/** Whether the surrounding screen is drawn in the art skin: player screens are, the operators' console is not. */
export function useUiArtSkin(): ComputedRef<boolean> {
  const skin = inject(uiArtSkinKey, null)
  return computed(() => skin?.value ?? false)
}
