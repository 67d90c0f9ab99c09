import { inject, type InjectionKey, provide, shallowReactive } from 'vue'

const key: InjectionKey<Set<string>> = Symbol('open duties')

/** The jobs whose duties are unfolded. Kept by the dossier, as the career page unmounts when the player leaves it. */
export const keepOpenDuties = (): void => provide(key, shallowReactive(new Set()))

export const useOpenDuties = (): Set<string> => inject(key)!
