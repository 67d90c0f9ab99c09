import type { RouteLocationRaw, Router } from 'vue-router'

export async function goBackOr(router: Router, elsewhere: RouteLocationRaw): Promise<void> {
  if (history.state?.back) router.back()
  else await router.replace(elsewhere)
}
