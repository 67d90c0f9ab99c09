import type { RouteLocationRaw, Router } from 'vue-router'

/** One step back in the history, or elsewhere when the screen was opened by its address. */
export async function goBackOr(router: Router, elsewhere: RouteLocationRaw): Promise<void> {
  if (history.state?.back) router.back()
  else await router.replace(elsewhere)
}
