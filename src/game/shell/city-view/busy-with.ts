import { stripMarkdown } from '@/app/format/strip-markdown'
import { translate } from '@/app/messages/catalogue'
import { describeActivity } from '@/game/core/world/describe-activity'
import type { RolePublicStatus } from '@/game/core/world/records'
import type { Localized } from '@/game/core/world/texts-in-two-languages'
import type { WorkStrip } from './work-strip'

type Status = Localized<RolePublicStatus> | undefined

export const busyWith = (status: Status): string =>
  status?.active_activity ? describeActivity(status.active_activity) : stripMarkdown(status?.process_busy_reason)

export const ownActivity = (status: Status, work: WorkStrip | null): string =>
  busyWith(status) ||
  (work?.statusKind === 'can_work' ? translate('chrome.hud.working') : work?.status) ||
  translate('chrome.hud.observing')
