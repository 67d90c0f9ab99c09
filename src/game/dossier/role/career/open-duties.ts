import { inject, type InjectionKey, provide, shallowReactive } from 'vue'

const key: InjectionKey<Set<string>> = Symbol('open duties')

/** Of which jobs the duties are unfolded. The dossier keeps them, for the career page goes with every way back. */
export const keepOpenDuties = (): void => provide(key, shallowReactive(new Set()))

export const useOpenDuties = (): Set<string> => inject(key)!
