import { inject, type InjectionKey, provide, shallowReactive } from 'vue'

const key: InjectionKey<Set<string>> = Symbol('open duties')

/** The jobs whose duties are unfolded. The dossier keeps them, because leaving the career page unmounts it. */
export const keepOpenDuties = (): void => provide(key, shallowReactive(new Set()))

export const useOpenDuties = (): Set<string> => inject(key)!
