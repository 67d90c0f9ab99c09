/** Another world gets a new page, but whoever compares worlds wants the same window, tab and filter on it. */
import { computed, inject, provide, shallowRef, watch, type InjectionKey, type Ref } from 'vue'
import { useRoute } from 'vue-router'

const CHOICES: InjectionKey<Map<string, Ref>> = Symbol('kept choices')

/** They last until the operator goes to another page. A look at an account or a resident is none: it leads back. */
export function provideKeptChoices(): void {
  const route = useRoute()
  const choices = new Map<string, Ref>()
  provide(CHOICES, choices)
  const page = computed<string>((last = '') => (Object.keys(route.params).length ? last : route.path))
  watch(page, () => choices.clear(), { flush: 'sync' })
}

/** `name` tells it from the page's other choices. */
export function useKeptChoice<Value>(name: string, first: Value): Ref<Value> {
  const choices = inject(CHOICES)
  const choice = choices?.get(name) ?? shallowRef(first)
  choices?.set(name, choice)
  return choice
}
