import { formatGameDay } from '@/app/format/times'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { translate } from '@/app/messages/catalogue'
import type { ViewerRole } from '@/game/core/world/viewer-state'
import type { StatusTone } from '@/ui-kit/tokens/status-tone'

const CONDITIONS = new Map<string, [text: string, tone: StatusTone]>([
  ['free', ['dossier.condition.free', 'default']],
  ['working', ['dossier.condition.working', 'good']],
  ['farming', ['dossier.condition.farming', 'good']],
  ['fishing', ['dossier.condition.fishing', 'info']],
  ['imprisoned', ['dossier.condition.imprisoned', 'danger']],
  ['hospitalized', ['dossier.condition.hospitalized', 'warn']],
])

type Role = Pick<ViewerRole, 'prison_state' | 'hospital_state' | 'fishing_session' | 'location'>

/** The condition of the player's own resident. `working` occurs only in profiles from the backend. */
export function roleCondition(role: Role | null, farmPlaceId?: string | null): string {
  if (role?.prison_state) return 'imprisoned'
  if (role?.hospital_state) return 'hospitalized'
  if (farmPlaceId && role?.location.place_id === farmPlaceId) return 'farming'
  return role?.fishing_session ? 'fishing' : 'free'
}

export function conditionLabel(condition: string): string {
  const [text] = CONDITIONS.get(condition) ?? []
  if (!text) reportDisplayGap('dossier.condition', condition)
  return text ? translate(text) : condition
}

export const conditionTone = (condition: string): StatusTone => CONDITIONS.get(condition)?.[1] ?? 'default'

export function confinementText({
  prison_state: prison,
  hospital_state: hospital,
}: Pick<Role, 'prison_state' | 'hospital_state'>): string {
  if (prison) {
    const { days_served: served, sentence_days: total, reason } = prison
    return translate('dossier.role.prison_progress', { served, total, remaining: Math.max(0, total - served), reason })
  }
  if (!hospital) return ''
  const { discharge_at, reason } = hospital
  return translate('dossier.role.hospital_progress', { discharge: formatGameDay(discharge_at), reason })
}
