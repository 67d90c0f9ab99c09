/*
 * Turns a resident's activity or busy reason into one plain line of text. `describeActivity` takes
 * texts that are already localized and falls back to general words, while `describeBusyness`
 * resolves the language itself and returns null if there is no text.
 */
import { stripMarkdown } from '@/app/format/strip-markdown'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { translate } from '@/app/messages/catalogue'
import type { ActiveActivity, RolePublicStatus } from './records'
import { type Localized, resolveSystemText } from './texts-in-two-languages'

export function describeActivity(activity: Partial<Localized<ActiveActivity>> | null | undefined): string {
  if (!activity) return translate('chrome.hud.idle')
  // With `||`, an empty description gives way to the name too.
  const text = activity.description || activity.name
  if (text) return stripMarkdown(text)
  if (activity.activity_type) reportDisplayGap('hud.activity_description', activity.activity_type)
  return translate('chrome.hud.in_progress')
}

/** Returns what keeps a resident busy: an activity, or something else, such as a talk. */
export function describeBusyness(status: RolePublicStatus | null): string | null {
  const text = status?.active_activity?.description ?? status?.process_busy_reason
  return text ? stripMarkdown(resolveSystemText(text)) : null
}
