import { onScopeDispose, ref, type Ref } from 'vue'

/** True in a narrow window, such as on a phone or an upright tablet. The console then has only its settings pages. */
export function useAdminNarrow(): Readonly<Ref<boolean>> {
  const query = matchMedia('(max-width: 1023px)')
  const narrow = ref(query.matches)
  const follow = (event: MediaQueryListEvent) => (narrow.value = event.matches)
  query.addEventListener('change', follow)
  onScopeDispose(() => query.removeEventListener('change', follow))
  return narrow
}
