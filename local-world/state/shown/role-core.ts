/** A resident as its own player is told of it. What depends on the time goes by the clockwork, which tells of it. */
import type { RoleCore, ViewerPackage } from '@/game/core/world/records'
import type { BodyState } from '@/game/core/world/role-details'
import { combatAt, levelOf } from '../../catalogue/skills-and-effects'
import { dayOf } from '../../ground/game-time'
import { REAL_DAY } from '../../ground/real-time'
import type { Resident, World } from '../../memory'
import { backgroundCard, tasteOf } from '../friends/inner-life'
import { declutterState } from '../player/declutter-requests'
import { reachState } from '../player/gestures-notes-calls'
import type { Vitals } from '../records'
import { contract, settlementsOf } from '../work/jobs'
import { farmDetails } from '../work/own-farm'

/** Made of the things themselves: a counter could come round again after a crash. */
export function digestOf(things: unknown): string {
  const text = JSON.stringify(things)
  let hash = 0
  for (let at = 0; at < text.length; at += 1) hash = (Math.imul(hash, 16_777_619) ^ text.charCodeAt(at)) >>> 0
  return `${text.length.toString(36)}-${hash.toString(36)}`
}

export const packageOf = ({ bag }: Resident): ViewerPackage => ({ digest: digestOf(bag), package: { items: bag } })

export const moodLevel = (mood: number) => (mood >= 70 ? 'good' : mood >= 35 ? 'normal' : 'low')

const bodyState = ({ satiety, stamina, mood, ailing, ...last }: Vitals, today: number): BodyState => ({
  full_degree: satiety,
  stamina,
  mood_score: mood,
  mood_level: moodLevel(mood),
  sick_state: ailing?.sick_state ?? null,
  injury: ailing?.injury ?? null,
  days_without_bath: Math.max(0, today - last.bathedOn),
  bathed_today: last.bathedOn >= today,
  days_without_exercise: Math.max(0, today - last.exercisedOn),
  exercised_today: last.exercisedOn >= today,
  went_outdoors_today: last.outdoorsOn >= today,
})

/** Once, and until it has slept on it. Whoever was made up only today knows what they chose. */
const mayRedefine = ({ owner, redefined, createdAt }: Resident) =>
  owner !== null && redefined !== 'slept on' && Date.parse(createdAt) < Date.now() - REAL_DAY

const DRUNK = ['sober', 'tipsy', 'tipsy', 'drunk', 'drunk']

export function core(world: World, me: Resident): RoleCore {
  const { name, gender, appearance, job, vitals, skills } = me
  const { template_id, attribute, cleanliness, durability } = me.wearing
  return {
    ...me.details,
    ...tasteOf(me),
    basic_info: {
      name,
      gender,
      appearance,
      background_card: backgroundCard(world, me),
      personality_reset_available: mayRedefine(me),
    },
    titles: Object.keys(me.titles),
    money: me.money,
    package_digest: digestOf(me.bag),
    name_label_priority_role_ids: Object.keys(me.friends),
    gameplay_footprints: me.footprints,
    body_state: bodyState(vitals, dayOf(world.keptUntil)),
    drinking: { level: DRUNK[vitals.glasses] ?? 'wasted', tolerance: 'average' },
    combat_loadout: combatAt(levelOf(skills.fitness ?? 0), me.reads ?? world.locale),
    wearing: {
      template_id,
      attribute: attribute ?? null,
      cleanliness: cleanliness ?? 100,
      durability: durability ?? 100,
    },
    life_skill_proficiency: Object.fromEntries(
      Object.entries(skills).map(([skill, exp]) => [skill, { level: levelOf(exp), exp }]),
    ),
    jobs: job ? [contract(world, job, me.reads)] : [],
    work_settlements: job ? settlementsOf(job) : [],
    businesses: Object.fromEntries(me.shops.map(({ kind, openedDay }) => [kind, { opened_day: openedDay }])),
    ...farmDetails(world, me),
    player_declutter: declutterState(me),
    finance: me.finance,
    stock_portfolio: me.shares,
    ...reachState(world, me),
  }
}
