/** Group chats of neighbours and housemates. They write at fixed hours, so messages are computed, not stored. */
import type { GroupChatState } from '@/game/core/world/records'
import { DAY, gameTime, HOUR, MINUTE } from '../../ground/game-time'
import { say, type Pair } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { COURT_ROUNDS, FLAT_ROUNDS, type Round } from '../../texts/phone/neighbours-texts'

export const SCOPES = ['unit', 'compound'] as const
type Scope = (typeof SCOPES)[number]

const LINES = 3 // in each round of messages

const GROUPS: Record<Scope, { label: Pair; rounds: Round[]; hours: number[] }> = {
  compound: {
    label: say('Willow Court', '柳苑'),
    rounds: COURT_ROUNDS,
    hours: [7, 8.5, 10, 11.5, 13, 14.5, 16, 17.5, 19, 20.5, 22],
  },
  unit: { label: say('Housemates', '合租群'), rounds: FLAT_ROUNDS, hours: [19] },
}

/** The residents who write in the group. In the compound's group, newcomers only read. */
function membersOf({ residents }: World, me: Resident, scope: Scope): Resident[] {
  const members = Object.values(residents).filter(({ home, persona }) =>
    scope === 'unit' ? home === me.home : persona !== 'newcomer',
  )
  return members.length > 1 ? members : []
}

function roundsBy(time: number, scope: Scope): number {
  const { hours } = GROUPS[scope]
  return Math.floor(time / DAY) * hours.length + hours.filter((hour) => hour * HOUR <= time % DAY).length
}

export const isRoundDue = (time: number): boolean =>
  SCOPES.some((scope) => roundsBy(time, scope) > roundsBy(time - 1, scope))

export function groupState(world: World, me: Resident, scope: Scope): GroupChatState | null {
  if (!membersOf(world, me, scope).length) return null
  const { label, rounds } = GROUPS[scope]
  const held = roundsBy(world.keptUntil, scope)
  // Older messages are left out, because their texts repeat.
  return { label, message_count: Math.min(held, rounds.length) * LINES, last_message_id: held * LINES || null }
}

export function groupMessages(world: World, me: Resident, scope: Scope) {
  const state = groupState(world, me, scope)
  if (!state) return null
  const [members, { rounds, hours }] = [membersOf(world, me, scope), GROUPS[scope]]
  const first = Number(state.last_message_id ?? 0) - state.message_count
  return Array.from({ length: state.message_count }, (_, index) => {
    const [round, line] = [Math.floor((first + index) / LINES), (first + index) % LINES]
    const over = Math.floor(round / hours.length) * DAY + hours[round % hours.length]! * HOUR
    const sender = members[(round * 5 + (line % 2)) % members.length]!
    return {
      message_id: first + index + 1,
      sender_name: sender.name,
      content: rounds[round % rounds.length]![line]!,
      sent_at: gameTime(over - (LINES - line) * 2 * MINUTE).current_datetime,
    }
  })
}
