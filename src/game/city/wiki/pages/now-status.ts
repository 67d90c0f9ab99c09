/** The current job, home, money or health of the player's resident, for the wiki article about that topic. */
import { dotted } from '@/app/format/dotted'
import { formatMoney } from '@/app/format/money'
import { bodyPartLabel, discomfortLevelLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { BodyState } from '@/game/core/world/role-details'
import { bodyTroubles } from '@/game/shared/health/body-troubles'
import type { WikiNowTopic } from '../wiki-entries'

/**
 * Narrowed to the fields used for the sickness line, so a test can pass a small object instead of
 * a whole BodyState.
 */
type Body = Pick<BodyState, 'sick_state' | 'injury' | 'days_without_bath'>

export interface Viewer {
  role: { money: number; jobs?: readonly { title: string }[]; body_state?: Body } | null
  housing: { kind_display: string; address_label?: string | null } | null
}

/**
 * Puts the troubles from `bodyTroubles` first and illness last. Without a `sick_state`, `illness`
 * adds nothing, so a body with no trouble gives an empty string and the caller falls back to its
 * healthy text.
 */
function ailments(body: Body): string {
  const { sick_state: sick } = body
  const unwell = sick && { part: bodyPartLabel(sick.body_part), discomfort: discomfortLevelLabel(sick.discomfort) }
  const illness = unwell && translate('wiki.now_sick', { status: translate('dossier.role.feeling_unwell', unwell) })
  return dotted(...bodyTroubles(body), illness)
}

export function wikiNowStatus(topic: WikiNowTopic, { role, housing }: Viewer): string {
  // Housing is answered before the role check, as it doesn't need a role.
  if (topic === 'housing') return dotted(housing?.kind_display, housing?.address_label)
  if (!role) return ''
  switch (topic) {
    case 'work':
      // `||` and not `??`, because an empty job list joins to an empty string, which must also
      // become the no-work text.
      return role.jobs?.map(({ title }) => title).join(translate('dossier.list_sep')) || translate('wiki.now_no_work')
    case 'money':
      return translate('wiki.now_money', { money: formatMoney(role.money) })
    case 'sickness':
      return (role.body_state && ailments(role.body_state)) || translate('wiki.now_healthy')
  }
}
