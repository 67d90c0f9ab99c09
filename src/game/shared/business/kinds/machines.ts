/** The two shops whose machines others use for a fee: the workshop and the tailoring studio. */
import type { TailorStudioDetail, WorkshopDetail } from '@/app/api/business-records'
import { capitalized } from '@/app/format/capitalized'
import { dotted } from '@/app/format/dotted'
import { formatMoney } from '@/app/format/money'
import { buffKindLabel, enumLabel, enumLabelTable } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import { type Fact, fact, type Row } from '../../rows/rows'

/**
 * Helpers that take this union can read just the fields that both shops have, such as the machine
 * counts and the purchase cost.
 */
type MachineShop = WorkshopDetail | TailorStudioDetail
type SewingMachine = TailorStudioDetail['machines'][number]

const count = (n: number): string => translate('phone.business.machines_count_n', { n })
const inUseFact = (shop: MachineShop): Fact => fact('phone.business.machine_in_use', count(shop.workstations_in_use))
const useText = (inUse: boolean): string =>
  inUse ? translate('phone.business.machine_in_use') : translate('phone.business.machine_idle')
/**
 * Without a signature this returns the empty `kind` itself instead of a text. The callers hand the
 * result to `dotted` as it is.
 */
const signature = ({ signature_kind: kind }: SewingMachine) =>
  kind && translate('phone.tailor_studio.machine_signature', { perk: buffKindLabel(kind) })

export const machineCount = ({ workstation_count: n, max_machines: max }: MachineShop): string =>
  translate('phone.business.machines_n', { n, max })

/**
 * Gives an empty string once the shop is full. With 2 of 4 machines the hint shows the price, with
 * 4 of 4 there is none.
 */
export const machineBuyHint = ({ workstation_count, max_machines: max, machine_purchase_cost }: MachineShop): string =>
  workstation_count < max
    ? translate('phone.business.machine_buy_hint', { cost: formatMoney(machine_purchase_cost), max })
    : ''

export const workshopMachineFacts = (shop: WorkshopDetail): Fact[] => [
  fact('phone.workshop.machines_title', machineCount(shop)),
  inUseFact(shop),
  fact(
    'phone.workshop.fee_label',
    translate('phone.workshop.fee_meta', { fee: formatMoney(shop.processing_fee), minutes: shop.batch_minutes }),
  ),
]

/**
 * Walks through the level table and not through the machines, so the facts follow the table's
 * order. Two machines of one level and one of another give two facts, followed by the number in
 * use.
 */
export const tailorMachineFacts = (shop: TailorStudioDetail): Fact[] => [
  ...[...enumLabelTable('SewingMachineLevel')].flatMap(([level, label]) => {
    const machines = shop.machines.filter((machine) => machine.level === level)
    // The label is already a finished text, so the fact is built by hand, whereas `fact` is given
    // a message key. A level without machines adds nothing.
    return machines.length
      ? { label: capitalized(label), value: dotted(count(machines.length), ...machines.map(signature)) }
      : []
  }),
  inUseFact(shop),
]

/**
 * The key is the workstation's own and not its number, which is there for the title.
 */
export const workshopMachineRows = ({ machines }: WorkshopDetail): Row[] =>
  machines.map(({ workstation_key, number, in_use }) => ({
    key: workstation_key,
    icon: 'settings',
    title: translate('phone.workshop.machine_title', { n: number }),
    lines: [useText(in_use)],
    tone: in_use ? 'good' : 'default',
  }))

export const tailorMachineRows = ({ machines }: TailorStudioDetail): Row[] =>
  machines.map((machine) => {
    // The machine stays whole beside the unpacked fields, because `signature` needs it too.
    const { number: n, level, in_use, fee, minutes, upgrade_cost } = machine
    const terms = translate('phone.tailor_studio.machine_meta', { fee: formatMoney(fee), minutes })
    // An upgrade cost of null or undefined means that the machine is at its top level. The check
    // is not for falsy values, so a cost of 0 would still be shown as an upgrade.
    return {
      key: machine.workstation_key,
      icon: 'tailoring',
      title: translate('phone.tailor_studio.machine_title', { n, level: enumLabel('SewingMachineLevel', level) }),
      lines: [dotted(useText(in_use), terms, signature(machine))],
      side:
        upgrade_cost == null
          ? translate('phone.tailor_studio.machine_top')
          : translate('phone.tailor_studio.machine_upgrade', { cost: formatMoney(upgrade_cost) }),
      tone: in_use ? 'good' : 'default',
    }
  })
