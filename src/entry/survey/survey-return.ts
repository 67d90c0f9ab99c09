import type { Router } from 'vue-router'
import { knownRedirect } from '@/app/session/safe-redirect'

/**
 * Where the survey leads to once it is done. A sign-in on the way can have made the survey its own way back: then the
 * one behind it counts.
 */
export function surveyReturn(router: Router, redirect: unknown): string {
  const path = knownRedirect(router, redirect) ?? '/worlds'
  const { name, query } = router.resolve(path)
  return name === 'survey' ? surveyReturn(router, query.redirect) : path
}
