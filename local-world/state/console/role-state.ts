import type { AdminRoleJob, AdminRoleState } from '@/app/api/admin-records'
import { RoleTitleId } from '@/app/labels/data/residents'
import { gameTime } from '../../ground/game-time'
import type { Resident, World } from '../../memory'
import type { Job } from '../records'
import { core } from '../shown/role-core'
import { publicStatus } from '../shown/visible'
import { jobPostings } from '../work/jobs'
import { inChinese } from './role-logs'

function jobOf({ posting, daysWorked, settlements }: Job): AdminRoleJob {
  const { title, level = 'entry', terms } = jobPostings('zh').find(({ id }) => id === posting)!
  const ratio = settlements.at(-1)?.performance_ratio
  return {
    title,
    level,
    days_worked: daysWorked,
    latest_performance_ratio: typeof ratio === 'number' ? ratio : null,
    terms: { engagement: terms.engagement, compensation: terms.compensation ?? { kind: 'sales_revenue' } },
  }
}

/** State fields that residents and hired cooks have in common. For residents, the request handler replaces some. */
export function sharedStateIn(world: World) {
  const { day_number, current_datetime } = gameTime(world.time)
  return {
    user_email: null,
    world_id: world.id,
    world_name: world.name,
    status: 'offline',
    retirement_reason: null,
    data_source: 'delivery',
    freshness_at: new Date().toISOString(),
    game_day: day_number,
    game_datetime: current_datetime,
  } satisfies Partial<AdminRoleState>
}

/** The state that the resident's own player sees, in the form that operators read. */
export function roleState(world: World, me: Resident): AdminRoleState {
  const { stamina, full_degree, sick_state, injury, days_without_bath } = core(world, me).body_state!
  return {
    role_id: me.id,
    name: me.name,
    user_id: me.owner,
    ...sharedStateIn(world),
    money: me.money,
    body_state: {
      stamina: Math.round(stamina),
      full_degree: Math.round(full_degree),
      sick_state: sick_state ? { ...sick_state, symptom: '身体不适' } : null,
      injury: injury ?? null,
      days_without_bath,
    },
    location: { place_id: me.place },
    current_activity: inChinese(publicStatus(me).active_activity?.description),
    titles: Object.entries(RoleTitleId).flatMap(([title, [zh]]) => (title in me.titles ? zh : [])),
    job: me.job && jobOf(me.job),
  }
}
