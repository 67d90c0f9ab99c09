/**
 * Keeps a page's choices (days, tab, filter) when the operator selects another world, so that worlds can be compared,
 * and when the operator returns from the page of a single user or role.
 */
import { computed, inject, provide, shallowRef, watch, type InjectionKey, type Ref } from 'vue'
import { useRoute } from 'vue-router'

const CHOICES: InjectionKey<Map<string, Ref>> = Symbol('kept choices')

/** Drops the choices when the operator opens another page, except that of a single user or role. */
export function provideKeptChoices(): void {
  const route = useRoute()
  const choices = new Map<string, Ref>()
  provide(CHOICES, choices)
  const page = computed<string>((last = '') => (Object.keys(route.params).length ? last : route.path))
  watch(page, () => choices.clear(), { flush: 'sync' })
}

/** `name` must be unique among the choices of a page. */
export function useKeptChoice<Value>(name: string, first: Value): Ref<Value> {
  const choices = inject(CHOICES)
  const choice = choices?.get(name) ?? shallowRef(first)
  choices?.set(name, choice)
  return choice
}
