/** What stands in a home, who purrs in it, and how far a bought one has come. */
import { dotted } from '@/app/format/dotted'
import { gameMinutesBetween } from '@/app/format/format'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { enumLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { Localized } from '@/game/core/world/localize-display-tree'
import type { Housing, OwnedUnit } from '@/game/core/world/records'
import type { Cat } from '@/game/core/world/role-details'
import type { Row } from '@/game/shared/rows/rows'
import { assetAddress, catPortraitUrl } from '@/game/sprites/asset-images'

type Templates = Readonly<Record<string, { name: string }>>
/**
 * Only the three fields that the estimate needs, so it can be calculated without a complete cat.
 */
type Appetite = Pick<Cat, 'satiety' | 'satiety_updated_at' | 'satiety_loss_per_hour'>

/**
 * Must have a key for each room that furniture or an appliance can be in, as the rows look up
 * their room here without a fallback.
 */
const ROOMS = { shared: 'dossier.home.room_shared', bedroom: 'dossier.home.room_bedroom' }

/**
 * An appliance that is not listed still gets a row, with a general icon and no purpose line.
 */
const APPLIANCES = new Map<string, [icon: string, purpose: string]>([
  ['tpl:appl.tv', ['television', 'dossier.home.appliance_purpose.tv']],
  ['tpl:appl.computer', ['computer', 'dossier.home.appliance_purpose.computer']],
  ['tpl:appl.air_conditioner', ['air_conditioner', 'dossier.home.appliance_purpose.air_conditioner']],
  ['tpl:appl.robot_vacuum', ['robot_vacuum', 'dossier.home.appliance_purpose.robot_vacuum']],
  ['tpl:appl.vacuum_cleaner', ['vacuum_cleaner', 'dossier.home.appliance_purpose.vacuum_cleaner']],
  ['tpl:appl.washing_machine', ['laundry', 'dossier.home.appliance_purpose.washing_machine']],
])

/**
 * The name is compared with undefined, so an empty name would be kept and not reported.
 */
function nameOf(templateId: string, templates: Templates): string {
  const name = templates[templateId]?.name
  if (name === undefined) reportDisplayGap('appliance_template', templateId)
  return name ?? templateId
}

/**
 * The template id loses its prefix and is then encoded, so that a special character in it cannot
 * break the picture's path. Maker and workshop add a line each, but only if they are set.
 */
export const furnitureRows = (furniture: Housing['furniture'], templates: Templates): Row[] =>
  furniture.map(({ id, template_id, room, warmth, maker_name, workshop_name }) => ({
    key: id,
    icon: 'home',
    picture: assetAddress(`furniture/${encodeURIComponent(template_id.replace('tpl:furniture.', ''))}.png`),
    title: nameOf(template_id, templates),
    lines: [
      translate('dossier.home.furniture_meta', { room: translate(ROOMS[room]), warmth }),
      ...(maker_name ? [translate('dossier.home.furniture_maker', { name: maker_name })] : []),
      ...(workshop_name ? [translate('dossier.home.furniture_workshop', { name: workshop_name })] : []),
    ],
  }))

/**
 * Appliances have no id of their own in the row, so room and template together form the key.
 */
export const applianceRows = (appliances: Housing['appliances'], templates: Templates): Row[] =>
  appliances.map(({ template_id, room }) => {
    // Falling back to an empty array lets the destructuring work for an unknown template: "plug"
    // fills in for the icon, and the purpose stays undefined.
    const [icon = 'plug', purpose] = APPLIANCES.get(template_id) ?? []
    // Reported separately from a missing name, so one new appliance can cause two reports, one for
    // each gap.
    if (!purpose) reportDisplayGap('appliance_purpose', template_id)
    return {
      key: `${room}:${template_id}`,
      icon,
      title: nameOf(template_id, templates),
      side: translate(ROOMS[room]),
      lines: purpose ? [translate(purpose)] : [],
    }
  })

/**
 * Every stage gets the two text lines, but only a flat under renovation gets a bar. Any stage
 * other than "finished" uses the wording with the hours worked.
 */
export function ownedUnitRow(unit: Localized<OwnedUnit>): Row {
  const { stage, ordered_day: day, worked_hours: worked, required_hours: required, workers_on_site: workers } = unit
  // Rounding down keeps the bar below 100 until the hours are complete: 99.9 of 100 gives 99. With
  // no hours required the value is 0, which avoids a division by zero.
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
        : translate('dossier.home.owned_unit_renovating', { worked, required, workers, day }),
    ],
    bar:
      stage === 'renovating'
        ? { value, label: translate('dossier.home.owned_unit_progress'), status: 'good' }
        : undefined,
  }
}

/** A cat gets hungry by the hour; the backend only says how full it was when it last looked. */
export function satietyAt(now: string, { satiety, satiety_updated_at, satiety_loss_per_hour }: Appetite): number {
  // The loss is given per hour and the time in minutes, hence the 60. At 2 per hour, 70 minutes
  // cost about 2.33.
  const lost = (gameMinutesBetween(now, satiety_updated_at) * satiety_loss_per_hour) / 60
  // The lower bound is needed because the loss keeps growing with time. Rounding up shows 77.67 as
  // 78, and shows 0 only when nothing is left.
  return Math.ceil(Math.max(0, satiety - lost))
}

/**
 * The time is a parameter, so the caller must pass a new one for the satiety to fall on screen.
 */
export function catRow(cat: Cat, now: string): Row {
  const value = satietyAt(now, cat)
  // The same text serves as the first line and as the bar's label, so both name the same
  // percentage.
  const label = translate('dossier.cats.satiety', { value })
  return {
    key: cat.id,
    icon: 'cat',
    picture: catPortraitUrl(cat.appearance),
    title: cat.name,
    lines: [dotted(label, cat.listed && translate('dossier.cats.listed'))],
    bar: { value, label },
  }
}
