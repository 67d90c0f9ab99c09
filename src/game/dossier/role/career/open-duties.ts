import { inject, type InjectionKey, provide, shallowReactive } from 'vue'

const key: InjectionKey<Set<string>> = Symbol('open duties')

/** Lets the dossier remember which jobs' duties are unfolded. The career page can't: it is unmounted when it closes. */
export const keepOpenDuties = (): void => provide(key, shallowReactive(new Set()))

export const useOpenDuties = (): Set<string> => inject(key)!
