import type { Router } from 'vue-router'
import { knownRedirect } from '@/app/session/safe-redirect'

/**
 * Returns the path to open after the survey. After a sign-in on the way, `redirect` can be the survey's own address:
 * then the `redirect` inside that one counts.
 */
export function surveyReturn(router: Router, redirect: unknown): string {
  const path = knownRedirect(router, redirect) ?? '/worlds'
  const { name, query } = router.resolve(path)
  return name === 'survey' ? surveyReturn(router, query.redirect) : path
}
