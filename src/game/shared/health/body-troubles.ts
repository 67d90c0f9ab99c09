import { enumLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { BodyState } from '@/game/core/world/role-details'

const GRIMY_AFTER_DAYS = 3

export const bodyTroubles = ({ injury, days_without_bath: days = 0 }: Partial<BodyState> = {}): string[] => [
  ...(injury ? [translate('dossier.role.injury_status', { kind: enumLabel('InjuryKind', injury.kind) })] : []),
  ...(days >= GRIMY_AFTER_DAYS ? [translate('dossier.role.hygiene_discomfort', { days })] : []),
]
