import type { Router } from 'vue-router'
import { safeRedirect } from '@/app/session/safe-redirect'

/**
 * Where the survey leads to once it is done. A sign-in on the way can have made the survey its own way back: then the
 * one behind it counts.
 */
export function surveyReturn(router: Router, redirect: unknown): string {
  const path = safeRedirect(redirect)
  const target = path ? router.resolve(path) : null
  if (!path || !target?.matched.length) return '/worlds'
  return target.name === 'survey' ? surveyReturn(router, target.query.redirect) : path
}
