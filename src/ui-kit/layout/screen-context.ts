import type { ComputedRef, InjectionKey } from 'vue'
import type { ResolvedScreenContract } from '../registry/resolve-screen'
import type { PatternName } from '../registry/screen-patterns'

export const screenContractKey: InjectionKey<ComputedRef<ResolvedScreenContract>> = Symbol('screen-contract')
export const patternContractKey: InjectionKey<{ readonly kind: PatternName }> = Symbol('pattern-contract')
