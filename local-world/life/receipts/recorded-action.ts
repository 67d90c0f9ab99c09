/**
 * A recorded action is a function for something that a resident does, such as buying groceries. It changes the
 * resident's money, things or looks, if the action has such effects, and writes the details into the resident's story
 * in the same step. The client shows most of these details as receipts.
 */
import type { FeedRecord } from '@/game/core/story/log-records'
import type { ResultDetail } from '@/game/core/story/receipt-records'
import type { Stage } from '../../ground/stage'
import type { Pair } from '../../ground/words'
import type { KeptCard, Resident } from '../../memory'
import { pay } from '../../state/money/purse'
import { floatSum } from '../moving/bubbles'

export type RecordedAction = (stage: Stage, me: Resident, card: KeptCard) => void

export const result = (content: Pair, result_detail?: ResultDetail): FeedRecord => ({
  record_type: 'interaction_result',
  content,
  result_detail,
})

export const step = (action_kind: string, content: Pair, more: FeedRecord = {}) => ({
  ...result(content),
  action_kind,
  ...more,
})

export function charge(stage: Stage, me: Resident, fee: number, deal: Parameters<typeof pay>[3]) {
  pay(stage, me, fee, deal)
  floatSum(stage, me, -fee)
}
