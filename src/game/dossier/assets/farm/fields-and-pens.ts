/** A farmer's two plots and three pens, in words. */
import { computed, type ComputedRef } from 'vue'
import { dotted } from '@/app/format/dotted'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { farmCropLabel, livestockLabel } from '@/app/labels/enum-labels'
import { wording } from '@/app/labels/wording'
import { translate } from '@/app/messages/catalogue'
import { useGameStore } from '@/game/core/stores/game-store'
import type { FarmPlot, FarmState } from '@/game/core/world/records'
import type { OwnFarmPen } from '@/game/core/world/role-details'
import type { Chip } from '@/game/shared/rows/rows'

/**
 * In a pen "warn" wins over "good", and "default" is what remains.
 */
type FarmTone = 'default' | 'good' | 'warn'
/**
 * A plot may be absent here; its moisture is then simply not shown.
 */
type Bands = Readonly<Record<string, string>> // plot → how moist its soil is

/**
 * label and hint are message keys, translated only when a plot is described. isBare means that the
 * stage must have no crop; without it a crop is required. isWatered decides whether moisture is
 * shown at all.
 */
interface Stage {
  label: string
  tone?: FarmTone
  hint?: string
  isBare?: boolean
  isWatered?: boolean
}

export interface OwnFarm {
  title: string
  summary: string
  working: boolean // the resident is at the farm now
  plots: ReturnType<typeof describeFarmPlot>[]
  pens: ReturnType<typeof describeFarmPen>[]
}

/**
 * A stage that is missing here is still displayed, but under its raw name and without the crop
 * check.
 */
const STAGES = new Map<string, Stage>([
  ['fallow', { label: 'dossier.farm.stage_fallow', isBare: true }],
  ['tilled', { label: 'dossier.farm.stage_tilled', isBare: true, isWatered: true }],
  ['growing', { label: 'dossier.farm.stage_growing', isWatered: true }],
  ['mature', { label: 'dossier.farm.stage_mature', tone: 'good', hint: 'dossier.farm.hint_mature', isWatered: true }],
  ['dead', { label: 'dossier.farm.stage_dead', tone: 'warn', hint: 'dossier.farm.hint_dead' }],
])
const BANDS = new Map<string, [label: string, tone: Chip['tone']]>([
  ['critical', ['dossier.farm.moisture_critical', 'warn']],
  ['low', ['dossier.farm.moisture_low', 'warn']],
  ['sufficient', ['dossier.farm.moisture_sufficient', 'info']],
])
const penTitle = wording<OwnFarmPen['livestock']>('farm.pen', {
  chicken: 'dossier.farm.pen_chicken',
  pig: 'dossier.farm.pen_pig',
  cow: 'dossier.farm.pen_cow',
})

/**
 * No band and an unknown band both give no chip, but only the unknown one is reported.
 */
function moistureOf(band: string | undefined): Chip | null {
  if (!band) return null
  const known = BANDS.get(band)
  if (!known) reportDisplayGap('farm.moisture_band', band)
  return known ? { icon: 'water', text: translate(known[0]), tone: known[1] } : null
}

/**
 * Throws if crop and stage contradict each other, for example a tilled plot with tomatoes. A
 * mature tomato plot gets the state "tomatoes · Ripe".
 */
export function describeFarmPlot({ plot_id, visual_stage, crop }: FarmPlot, bands: Bands) {
  const stage = STAGES.get(visual_stage)
  // An unknown stage must be handled first: nothing tells whether it should have a crop, so
  // neither check below can apply to it.
  if (!stage) reportDisplayGap('farm.visual_stage', visual_stage)
  else if (stage.isBare && crop) throw new Error(`${visual_stage} 地块不应携带作物`)
  else if (!stage.isBare && !crop) throw new Error(`${visual_stage} 地块缺少作物`)
  return {
    plotId: plot_id,
    crop,
    title: translate('dossier.farm.plot_title', { n: plot_id }),
    state: dotted(crop && farmCropLabel(crop), stage ? translate(stage.label) : visual_stage),
    hint: stage?.hint ? translate(stage.hint) : '',
    tone: stage?.tone ?? 'default',
    moisture: stage?.isWatered ? moistureOf(bands[plot_id]) : null,
  }
}

/**
 * Zero days left does not mean an empty trough: with 9 units of feed and 0 days, the text says
 * that less than a day's feed is left.
 */
function troughText({ trough_days_left: n, trough_feed }: OwnFarmPen): string {
  if (n > 0) return translate('dossier.farm.pen_trough', { n })
  return trough_feed > 0 ? translate('dossier.farm.pen_trough_low') : translate('dossier.farm.pen_trough_empty')
}

/**
 * currentDay must be on the same day count as stocked_day, since the age of an animal is their
 * difference.
 */
export function describeFarmPen(pen: OwnFarmPen, currentDay: number) {
  const { pen_id: penId, livestock, heads, eggs, animals, unfed_days } = pen
  const named = { penId, livestock, title: penTitle(livestock) }
  // Eggs can outlast the animals, so a pen without heads is empty only if it has no eggs either.
  // An empty pen ignores its trough and its unfed days.
  if (!heads && !eggs) {
    return { ...named, state: translate('dossier.farm.pen_empty'), tone: 'default', facts: [], hint: '' }
  }
  // An animal is mature on the day its age reaches growth_days: stocked on day 7 with 3 growth
  // days, it is mature from day 10. The young are the remaining heads, so heads and animals must
  // describe the same stock.
  const mature = animals.filter(({ stocked_day }) => currentDay - stocked_day >= pen.growth_days).length
  const thriving: FarmTone = mature > 0 ? 'good' : 'default'
  return {
    ...named,
    state: translate('dossier.farm.pen_stocked', {
      heads: `${heads}/${pen.capacity}`,
      livestock: livestockLabel(livestock),
    }),
    tone: unfed_days > 0 ? 'warn' : thriving,
    facts: [
      ...(animals.length ? [translate('dossier.farm.pen_maturity', { mature, young: heads - mature })] : []),
      troughText(pen),
      ...(eggs > 0 ? [translate('dossier.farm.pen_eggs', { n: eggs })] : []),
    ],
    hint: unfed_days > 0 ? translate('dossier.farm.pen_unfed', { n: unfed_days }) : '',
  }
}

/**
 * Builds the whole farm or throws; there is no partial result. The optional values default to an
 * absent resident and no moisture.
 */
export function summarizeOwnFarm(
  { farm_place_id, plots, pens }: Pick<FarmState, 'farm_place_id' | 'plots'> & { pens: readonly OwnFarmPen[] },
  place: { name?: string; full_name?: string },
  { currentDay, working = false, moistureBands = {} }: { currentDay: number; working?: boolean; moistureBands?: Bands },
): OwnFarm {
  // Joining the ids checks number, identity and order in one comparison: "2,1" fails just like "1"
  // does.
  const plotIds = plots.map(({ plot_id }) => plot_id).join()
  const penIds = pens.map(({ pen_id }) => pen_id).join()
  const title = place.full_name || place.name
  if (plotIds !== '1,2') throw new Error(`本人农场必须正好包含1、2号田: ${plotIds}`)
  if (!title) throw new Error(`本人农场地点缺少名称: ${farm_place_id}`)
  if (penIds !== '1,2,3') throw new Error(`本人农场必须正好包含1、2、3号栏: ${penIds}`)
  // Described once and used twice, for the summary line and for the plots themselves, so an
  // unknown stage is not reported twice per calculation.
  const described = plots.map((plot) => describeFarmPlot(plot, moistureBands))
  return {
    title,
    summary: dotted(...described.map(({ plotId: n, state }) => translate('dossier.farm.plot_summary', { n, state }))),
    working,
    plots: described,
    pens: pens.map((pen) => describeFarmPen(pen, currentDay)),
  }
}

/**
 * The resident's farm, or null if it has none. Also null until the farm, its place and its pens have all arrived: the
 * backend may send them separately.
 */
export function useOwnFarm(): ComputedRef<OwnFarm | null> {
  const game = useGameStore()
  return computed(() => {
    const [role, farm] = [game.role, game.gameState?.farm_state]
    // Stays undefined while there is no farm, and also while the farm's place has not arrived.
    const place = farm && game.places[farm.farm_place_id]
    // An empty list of pens counts as not yet arrived. Without this test, summarizeOwnFarm would
    // throw on its pen check while the data is still coming in.
    if (!farm || !place || !role?.farm_pens?.length) return null
    return summarizeOwnFarm({ ...farm, pens: role.farm_pens }, place, {
      currentDay: game.currentDay,
      working: role.location.place_id === farm.farm_place_id,
      moistureBands: role.farm_moisture_bands,
    })
  })
}
