import type { Router } from 'vue-router'
import { knownRedirect } from '@/app/session/safe-redirect'

/**
 * Returns the path to open after the survey. If `redirect` leads to the survey itself, uses the `redirect` in that
 * address. This happens if the player had to sign in again.
 */
export function surveyReturn(router: Router, redirect: unknown): string {
  const path = knownRedirect(router, redirect) ?? '/worlds'
  const { name, query } = router.resolve(path)
  return name === 'survey' ? surveyReturn(router, query.redirect) : path
}
