/** What operators read about the end of each day: a reflection, memories, and what has changed. Newest first. */
import type { AdminReflectionTask, AdminRoleChange, AdminRoleMemory } from '@/app/api/admin-records'
import type { DaySummary } from '@/app/api/dossier'
import { DAY, dayOf, gameTime } from '../../ground/game-time'
import type { Resident, World } from '../../memory'
import { daySummary } from '../story/day-summary'
import { realTimeOf } from './role-logs'

const NIGHTS_SHOWN = 14

const sequenceOf = (me: Resident, day: number) => day - dayOf(me.arrivedAt) + 1

function lastDays(world: World, me: Resident): number[] {
  const today = dayOf(world.time)
  return Array.from({ length: Math.min(NIGHTS_SHOWN, sequenceOf(me, today)) }, (_, back) => today - back)
}

export function memoriesOf(world: World, me: Resident): AdminRoleMemory[] {
  const entries =
    me.diary ??
    me.highlights.map(({ at, text }) => ({ id: at, day: dayOf(at), kind: 'daily_event' as const, content: text }))
  return [...new Map(entries.map((entry) => [entry.id, entry])).values()]
    .toReversed()
    .map(({ id, day, kind, content }) => ({
      id,
      window_end_day_number: day,
      memory_type: kind,
      reflection_job_id: String(sequenceOf(me, day)),
      created_at: realTimeOf(world, day * DAY),
      content: content[world.locale],
      evidence_json: { source: me.diary ? 'diary' : 'moments', day_number: day },
    }))
}

export function reflectionsOf(world: World, me: Resident): AdminReflectionTask[] {
  const remembered = new Set(memoriesOf(world, me).map(({ window_end_day_number }) => window_end_day_number))
  return lastDays(world, me).map((day) => {
    const [sequence, over] = [sequenceOf(me, day), day < dayOf(world.time)]
    return {
      id: day,
      reflection_sequence: sequence,
      window_start_current_datetime: sequence > 1 ? gameTime((day - 1) * DAY).current_datetime : null,
      window_end_current_datetime: gameTime(day * DAY - 1).current_datetime,
      window_end_day_number: day,
      status: over ? 'completed' : 'pending',
      attempts: Number(over),
      memory_status: over ? (remembered.has(day) ? 'completed' : 'skipped') : null,
      completed_at: over ? realTimeOf(world, day * DAY) : null,
      error: null,
    }
  })
}

const signed = (amount: number) => (amount > 0 ? `+${amount}` : String(amount))

function inBrief({ finance_money_delta, work, skills, items }: DaySummary): AdminRoleChange['summary'] {
  const changes = {
    money: finance_money_delta && signed(finance_money_delta),
    wages: work?.salary_delta,
    skills: skills?.map(({ skill_type, exp_delta }) => `${skill_type} +${exp_delta}`).join(', '),
    items: items?.map(({ name, delta }) => `${name} ${signed(delta)}`).join(', '),
  }
  return Object.fromEntries(Object.entries(changes).filter(([, value]) => value))
}

export const changesOf = (world: World, me: Resident): AdminRoleChange[] =>
  lastDays(world, me).map((day) => ({
    id: day,
    day_number: day,
    summary: inBrief(daySummary(world, me, day, 'zh')),
    updated_at: realTimeOf(world, day * DAY),
  }))
