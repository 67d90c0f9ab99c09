import { stripMarkdown } from '@/app/format/strip-markdown'
import { describeActivity } from '@/game/core/world/describe-activity'
import type { Localized } from '@/game/core/world/localize-display-tree'
import type { RolePublicStatus } from '@/game/core/world/records'

/** What a resident is doing; empty while it is busy with nothing. */
export const busyWith = (status: Localized<RolePublicStatus> | undefined): string =>
  status?.active_activity ? describeActivity(status.active_activity) : stripMarkdown(status?.process_busy_reason)
