/*
 * Turns a home's furniture and appliances into display rows. Names come from the templates passed
 * in, and rooms and purposes from message keys. What the client does not know is reported as a
 * display gap and still gets a row, so newer content does not vanish from the list.
 */
import { formatNumber } from '@/app/format/money'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { wording } from '@/app/labels/wording'
import { translate } from '@/app/messages/catalogue'
import type { Housing } from '@/game/core/world/records'
import type { Row } from '@/game/shared/rows/rows'
import { assetAddress } from '@/game/sprites/asset-images'

type Templates = Readonly<Record<string, { name: string }>>

const roomName = wording('home.room', { shared: 'dossier.home.room_shared', bedroom: 'dossier.home.room_bedroom' })

/**
 * Keyed by the full template id. The purpose is a message key, so the table itself does not depend
 * on the language.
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
 * Only a missing template is reported; the row then shows the id as its title.
 */
function nameOf(templateId: string, templates: Templates): string {
  const name = templates[templateId]?.name
  if (name === undefined) reportDisplayGap('appliance_template', templateId)
  return name ?? templateId
}

/**
 * A missing list gives no rows. The picture's file name is the template id without its prefix, so
 * "tpl:furniture.oak_bed" leads to "furniture/oak_bed.png". The lines for maker and workshop
 * appear only if those names are set.
 */
export const furnitureRows = (furniture: Housing['furniture'], templates: Templates): Row[] =>
  (furniture ?? []).map(({ id, template_id, room, warmth, maker_name, workshop_name }) => ({
    key: id,
    icon: 'home',
    picture: assetAddress(`furniture/${encodeURIComponent(template_id.replace('tpl:furniture.', ''))}.png`),
    title: nameOf(template_id, templates),
    lines: [
      translate('dossier.home.furniture_meta', { room: roomName(room), warmth: formatNumber(warmth) }),
      ...(maker_name ? [translate('dossier.home.furniture_maker', { name: maker_name })] : []),
      ...(workshop_name ? [translate('dossier.home.furniture_workshop', { name: workshop_name })] : []),
    ],
  }))

export const applianceRows = (appliances: Housing['appliances'], templates: Templates): Row[] =>
  (appliances ?? []).map(({ template_id, room }) => {
    // For an unknown template the empty array leaves both places undefined: the icon falls back to
    // "plug", and the purpose stays undefined, which the next check relies on.
    const [icon = 'plug', purpose] = APPLIANCES.get(template_id) ?? []
    if (!purpose) reportDisplayGap('appliance_purpose', template_id)
    return {
      key: `${room}:${template_id}`,
      icon,
      title: nameOf(template_id, templates),
      side: roomName(room),
      lines: purpose ? [translate(purpose)] : [],
    }
  })
