/*
 * Turns the promotion data of a job into facts for display: the next level, what it takes, and how
 * far the resident has come.
 */
import { formatNumber } from '@/app/format/money'
import { jobLevelLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { ResolvedJob } from '@/game/core/world/records'
import type { FactItem } from '@/ui-kit/components/PxFactList.vue'

export function promotionFacts({ promotion, days_worked }: ResolvedJob): FactItem[] {
  // A job without promotion data gives an empty list, not rows of blanks.
  if (!promotion) return []
  const { next_level, days_required, min_avg_performance_pct, avg_performance_pct } = promotion
  // Missing days_worked count as 0. The progress row is marked strong to stand out from the two
  // rows it is measured against.
  return [
    { label: translate('dossier.role.promotion_next'), value: jobLevelLabel(next_level) },
    {
      label: translate('dossier.role.promotion_requirement'),
      value: translate('dossier.role.promotion_requirement_value', {
        days: days_required,
        pct: min_avg_performance_pct,
      }),
    },
    {
      label: translate('dossier.role.promotion_progress'),
      value: translate('dossier.role.promotion_progress_value', {
        days: days_worked ?? 0,
        pct: formatNumber(avg_performance_pct),
      }),
      strong: true,
    },
  ]
}
