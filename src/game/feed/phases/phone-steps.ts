import { translate } from '@/app/messages/catalogue'
import type { CommerceLine } from '@/game/core/story/receipt-records'
import type { Localized } from '@/game/core/world/texts-in-two-languages'
import type { ShownRecord } from './phase-display'

type Lines = Localized<CommerceLine>[]

export function phoneVisibleItems(items: ShownRecord[]): ShownRecord[] {
  const done = items.filter(({ action_kind: action }) => action !== 'leave' && action !== 'back')
  const leave = items.find(({ action_kind: action }) => action === 'leave')
  return done.length || !leave ? done : [{ ...leave, content: translate('feed.phone_noop') }]
}

export const outcomeIndex = (steps: ShownRecord[]): number =>
  steps.map((step) => Boolean(step.result_detail || step.commerce_lines?.length)).lastIndexOf(true)

const showsItsPrice = ({ result_detail: result }: ShownRecord) =>
  result?.kind === 'gacha_draw' || result?.kind === 'scratch_ticket'

/** The purchases to list below the steps, without card draws and scratch tickets: their own receipts show the price. */
export function phoneCommerceLines(steps: ShownRecord[], ofPhase?: Lines | null): Lines {
  if (!steps.some(showsItsPrice)) return ofPhase ?? []
  return steps.flatMap((step) => (showsItsPrice(step) ? [] : (step.commerce_lines ?? [])))
}
