import type { InjectionKey, Ref } from 'vue'

/** The records that the reader is being taken to. A talk that hides one of them behind "show more" unfolds that far. */
export const soughtRecordsKey: InjectionKey<Readonly<Ref<readonly string[]>>> = Symbol('sought-records')
