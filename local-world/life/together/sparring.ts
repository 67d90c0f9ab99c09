/** Who wins a friendly fight, blow by blow, and how the story tells of it. */
import type { CombatAction, CombatResultDetail, CombatSide } from '@/game/core/story/receipt-records'
import { between, pick, roll } from '../../ground/chance'
import type { Stage } from '../../ground/stage'
import { callName, fill, say } from '../../ground/words'
import type { KeptCard, Resident, World } from '../../memory'
import { writePhase } from '../../state/story/story'
import { AFTERMATH, MOVES, VERDICT } from '../../texts/story/receipts'
import { answer, shared, type Somebody } from './shared-events'

const HP = 40.1

/** Computes a fight. In its result, `me` is the side `first`, which also strikes first. */
export function fight(world: World, me: Resident, other: Somebody): CombatResultDetail {
  const hp = { first: HP, second: HP }
  const actions: CombatAction[] = []
  for (let turn = 0; hp.first > 0 && hp.second > 0; turn++) {
    const [actor_side, target_side]: [CombatSide, CombatSide] = turn % 2 ? ['second', 'first'] : ['first', 'second']
    const luck = roll(world)
    const damage = Math.min(hp[target_side], luck < 0.2 ? 0 : between(world, 7, 12) * (luck > 0.85 ? 2.2 : 1.1))
    const target_hp_after = (hp[target_side] -= damage)
    const outcome = !target_hp_after ? 'decisive' : !damage ? 'miss' : luck > 0.85 ? 'critical' : 'hit'
    actions.push({
      action_index: turn + 1,
      actor_side,
      target_side,
      skill_name: pick(world, MOVES),
      damage,
      target_hp_after,
      outcome,
    })
  }
  const [winner, loser] = (hp.first > 0 ? [me, other] : [other, me]).map(({ name }) => callName(name, world.locale))
  const names = { winner: winner!, loser: loser! }
  const fighter = (side: CombatSide, { id, name }: Somebody, against: CombatSide) => ({
    side,
    name,
    role_id: id,
    hp_remaining: hp[side],
    max_hp: HP,
    damage_dealt: HP - hp[against],
  })
  return {
    kind: 'combat_result',
    context: 'friendly_spar',
    summary: fill(VERDICT, names),
    action_count: actions.length,
    winner_side: hp.first > 0 ? 'first' : 'second',
    actors: [fighter('first', me, 'second'), fighter('second', other, 'first')],
    actions,
    aftermath: AFTERMATH.map((line) => fill(line, names)),
  }
}

export const writeFight = (
  stage: Stage,
  me: Resident,
  card: KeptCard,
  other: Somebody,
  result_detail: CombatResultDetail,
) =>
  writePhase(stage, me, card, shared('sparring', say('Gloves on', '戴上拳套')), [
    answer(other, 'accepted'),
    { record_type: 'shared_ctx_result', content: result_detail.summary, result_detail },
  ])
