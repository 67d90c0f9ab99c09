import type { FeedRecord } from '@/game/core/story/log-records'
import type { ScratchCell } from '@/game/core/story/receipt-records'
import { BY_RARITY } from '../../catalogue/things/cards'
import { nameOf } from '../../catalogue/things/items'
import { dayOf } from '../../ground/game-time'
import { nextFor, type Stage } from '../../ground/stage'
import { say } from '../../ground/words'
import type { KeptCard, Resident } from '../../memory'
import { earn, pay } from '../../state/money/purse'
import { writePhase } from '../../state/story/story'
import { drawCards } from '../../state/things/card-draw'
import { TICKETS } from '../../texts/story/receipts'
import { floatSum } from '../moving/bubbles'
import { step, type RecordedAction } from './recorded-action'

const onThePhone = (stage: Stage, me: Resident, card: KeptCard, steps: FeedRecord[]) =>
  writePhase(stage, me, card, { kind: 'interaction', interaction_type: 'phone', name: say('On the phone', '用手机') }, [
    ...steps,
    step('leave', say('Puts the phone away.', '收起手机。')),
  ])

export const idlePhone: RecordedAction = (stage, me, card) => onThePhone(stage, me, card, [])

export const guide: RecordedAction = (stage, me, card) =>
  onThePhone(stage, me, card, [
    step('open', say('Means to check the time.', '本来只想看一眼几点了。')),
    step('read', say('Reads up on this instead.', '结果研究起了这个。'), {
      guide_key: nextFor(me, 'guides', ['fishing', 'pets', 'tailoring', 'farm', 'singer', 'dish_research']),
    }),
  ])

export const draw: RecordedAction = (stage, me, card) => {
  const { price, cards } = drawCards(stage, me, 3)
  const drawn = cards.map(({ template_id, setName, rarity, duplicate, description }) => ({
    template_id,
    name: nameOf(template_id),
    card_set: setName,
    rarity,
    is_new: !duplicate,
    value: BY_RARITY[rarity].price,
    description,
  }))
  onThePhone(stage, me, card, [
    step('open', say('Opens the card club and blows on one thumb.', '打开卡牌俱乐部，朝拇指吹了口气。'), {
      guide_key: 'gacha',
    }),
    step('draw', say('Draws three cards.', '抽了三张卡。'), {
      result_detail: { kind: 'gacha_draw', cards: drawn, price },
    }),
  ])
  floatSum(stage, me, -price)
}

/** Scratches two tickets: one wins, the other doesn't. From the second time on, they cost more than they win. */
export const tickets: RecordedAction = (stage, me, card) => {
  const prize = 'won on tickets' in me.marks ? 5 : 30
  me.marks['won on tickets'] = stage.world.time
  const { cells, ...kind } = nextFor(me, 'tickets', TICKETS)
  const scratch = (sum: number) => ({
    ...kind,
    cells: cells(sum).map((value): ScratchCell => ({
      kind: value ? 'amount' : 'jackpot',
      value,
      win: sum > 0 && value === sum,
      revealed: true,
    })),
    total_win: sum,
    lucky_star: false,
  })
  const price = 2 * kind.price
  me.footprints.scratch ??= dayOf(stage.world.time)
  pay(stage, me, price, { kind: 'scratch_ticket', party: 'lottery' })
  earn(stage, me, prize, { kind: 'scratch_prize', party: 'lottery' })
  onThePhone(stage, me, card, [
    step('open', say('Picks the two tickets that look friendliest.', '挑了两张看着最面善的刮刮乐。')),
    step('scratch', say('Scratches both.', '两张都刮了。'), {
      result_detail: { kind: 'scratch_ticket', tickets: [scratch(prize), scratch(0)] },
    }),
  ])
  floatSum(stage, me, prize - price)
}
