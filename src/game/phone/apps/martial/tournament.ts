/** A tournament's current round, and the texts for its phases and bouts. Unknown values are reported, not thrown. */
import type { MartialAppPayload, MartialMatch, MartialRound } from '@/app/api/phone-records'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { translate } from '@/app/messages/catalogue'
import type { StatusTone } from '@/ui-kit/tokens/status-tone'

/**
 * Holds message keys, not texts. Translating here would fix the language at the moment the module
 * loads.
 */
const phase = (tone: StatusTone, title: string, chip: string, noBracket = 'phone.martial.bracket_empty') => ({
  tone,
  title,
  chip,
  noBracket,
})

const IDLE = phase('default', 'phone.martial.phase_none', 'phone.martial.chip_idle')
/**
 * A Map can have null itself as a key, which here means that no tournament is on.
 */
const PHASES = new Map([
  [null, IDLE],
  [
    'signup',
    phase('info', 'phone.martial.phase_signup', 'phone.martial.chip_signup', 'phone.martial.bracket_signup_empty'),
  ],
  ['scheduled', phase('warn', 'phone.martial.phase_scheduled', 'phone.martial.chip_active')],
  ['concluded', phase('good', 'phone.martial.phase_concluded', 'phone.martial.chip_concluded')],
  [
    'cancelled',
    phase(
      'danger',
      'phone.martial.phase_cancelled',
      'phone.martial.chip_cancelled',
      'phone.martial.bracket_cancelled_empty',
    ),
  ],
])

/**
 * The default turns undefined into null, so a missing phase counts as idle and is not reported. An
 * unknown name is reported and then shown as idle too.
 */
export function describePhase(name: string | null = null) {
  if (!PHASES.has(name)) reportDisplayGap('martial.phase', name)
  const { tone, title, chip, noBracket } = PHASES.get(name) ?? IDLE
  return { tone, title: translate(title), chip: translate(chip), noBracket: translate(noBracket) }
}

export function focusRound({ rounds, default_round_size: size }: MartialAppPayload): MartialRound | undefined {
  const named = rounds.find((round) => round.size === size)
  // Without rounds no size could match, so a named size is worth reporting only when there are
  // some.
  if (rounds.length && size != null && !named) reportDisplayGap('martial.default_round_size', size)
  // The round named by the payload wins even if it has ended. Otherwise the first unfinished round
  // is taken, and the last one when all have ended. With sizes 8 (ended) and 4 (open), a requested
  // 16 gives 4. An empty list gives undefined.
  return named ?? rounds.find(({ concluded }) => !concluded) ?? rounds.at(-1)
}

/**
 * Kept apart from the table because an unknown status falls back to it.
 */
const PENDING = { label: 'phone.martial.status_pending', tone: 'info' } as const
const STATUSES = new Map<string, { label: string; tone: StatusTone }>([
  ['pending', PENDING],
  ['scheduled', { label: 'phone.martial.status_scheduled', tone: 'warn' }],
  ['fought', { label: 'phone.martial.status_fought', tone: 'good' }],
  ['walkover', { label: 'phone.martial.status_walkover', tone: 'info' }],
  ['bye', { label: 'phone.martial.status_bye', tone: 'info' }],
])

export function describeMatch({ first_name, second_name, status, winner_side }: MartialMatch) {
  if (!STATUSES.has(status)) reportDisplayGap('martial.match_status', status)
  const { label, tone } = STATUSES.get(status) ?? PENDING
  const nobody = translate(status === 'bye' ? 'phone.martial.bye' : 'phone.martial.tbd')
  // An empty name is replaced too, which ?? would let through. In a bye the gap reads as a bye,
  // otherwise as still to be decided.
  const names = { first: first_name || nobody, second: second_name || nobody }
  // The winner is looked up among the names already filled in, so side "second" of Ada × Jun gives
  // Jun. No winner leaves the outcome empty.
  return {
    title: `${names.first} × ${names.second}`,
    status: translate(label),
    statusTone: tone,
    outcome: winner_side ? translate('phone.martial.advances', { name: names[winner_side] }) : '',
  }
}
