/** What a resident owns, and how money comes and goes. */
import type { CommerceLine } from '@/game/core/story/log-records'
import type { RoleCore } from '@/game/core/world/records'
import type { Doing, Resident } from '../memory'
import { say } from '../words'
import type { Stage } from './stage'
import { newId, write } from './story'

export function pay(stage: Stage, me: Resident, doing: Doing, amount: number, lines: CommerceLine[]) {
  const { world } = stage
  if (me.money + amount < 0) drawOnSavings(stage, me)
  me.money += amount
  const card = me.story.cards[doing.card]
  const name = amount < 0 ? say('Paid', '花费') : say('Earned', '收入')
  if (card) {
    write(stage, me, card, {
      phaseId: newId(world, 'phase'),
      phase: { kind: 'interaction', interaction_type: 'store', name, commerce_lines: lines },
      items: [],
    })
  }
  tellCore(stage, me)
}

export const FIRST_MONEY = 300

/** Students, pensioners and newcomers earn nothing, and still nobody eats on credit. */
function drawOnSavings(stage: Stage, me: Resident) {
  me.money += FIRST_MONEY
  const content = say(
    `The purse is nearly empty. ${FIRST_MONEY} come out of the savings.`,
    `钱包快空了，从存款里取了 ${FIRST_MONEY}。`,
  )
  write(stage, me, null, {
    notice: { record_type: 'system_notice', category: 'ledger', title: say('Savings', '存款'), content },
  })
}

export const tellCore = ({ tell }: Stage, me: Resident) =>
  tell(
    { kind: 'state', payload: { part: 'role_core', operation: 'replace', key: me.id, payload: core(me) } },
    { resident: me.id },
  )

export const core = (me: Resident): RoleCore => ({
  basic_info: {
    name: me.name,
    gender: me.gender,
    appearance: me.appearance,
    personality_reset_available: false,
  },
  money: me.money,
  jobs: [],
  package_digest: PACKAGE_DIGEST,
  name_label_priority_role_ids: Object.keys(me.friends).slice(0, 5),
})

export const PACKAGE_DIGEST = 'empty'
