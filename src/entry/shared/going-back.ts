import type { RouteLocationRaw, Router } from 'vue-router'

/** Goes one step back in the history or, if the screen was opened by its address, to `elsewhere`. */
export async function goBackOr(router: Router, elsewhere: RouteLocationRaw): Promise<void> {
  if (history.state?.back) router.back()
  else await router.replace(elsewhere)
}
