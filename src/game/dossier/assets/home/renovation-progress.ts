/*
 * Describes the flat that a resident has bought as one display row, with its layout, stage and
 * hours worked. A progress bar is added only during the renovation.
 */
import { formatNumber } from '@/app/format/money'
import { enumLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { OwnedUnit } from '@/game/core/world/records'
import type { Localized } from '@/game/core/world/texts-in-two-languages'
import type { Row } from '@/game/shared/rows/rows'

export function ownedUnitRow(unit: Localized<OwnedUnit>): Row {
  const { stage, ordered_day: day, worked_hours: worked, required_hours: required, workers_on_site: workers } = unit
  // Rounded down, so 100 appears only when the hours are complete. A flat that requires no hours
  // gets 0 instead of a division by zero.
  const value = required > 0 ? Math.floor((worked * 100) / required) : 0
  return {
    key: 'unit',
    icon: 'housing',
    title: unit.address_label,
    lines: [
      translate('dossier.home.owned_unit_meta', {
        layout: unit.layout_display,
        stage: enumLabel('FitoutStage', stage),
      }),
      stage === 'finished'
        ? translate('dossier.home.owned_unit_finished', { day })
        : translate('dossier.home.owned_unit_renovating', {
            worked: formatNumber(worked),
            required: formatNumber(required),
            workers,
            day,
          }),
    ],
    bar:
      stage === 'renovating'
        ? { value, label: translate('dossier.home.owned_unit_progress'), status: 'good' }
        : undefined,
  }
}
