import { stripMarkdown } from '@/app/format/strip-markdown'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { translate } from '@/app/messages/catalogue'
import type { ActiveActivity } from './records'
import type { Localized } from './texts-in-two-languages'

/** What a resident is doing, as one plain line. */
export function describeActivity(activity: Partial<Localized<ActiveActivity>> | null | undefined): string {
  if (!activity) return translate('chrome.hud.idle')
  const text = activity.description || activity.name
  if (text) return stripMarkdown(text)
  if (activity.activity_type) reportDisplayGap('hud.activity_description', activity.activity_type)
  return translate('chrome.hud.in_progress')
}
