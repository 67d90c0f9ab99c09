/**
 * A resident as its own player sees it. The current day comes from `world.keptUntil`: `world.time` reaches a new day a
 * little earlier, and a snapshot must not show that day before the event stream has announced it.
 */
import type { PackageItem, RoleCore, ViewerPackage } from '@/game/core/world/records'
import { combatAt, levelOf } from '../../catalogue/skills-and-effects'
import { dayOf } from '../../ground/game-time'
import type { Resident, World } from '../../memory'
import { bodyState, drunkenness } from '../body/body-state'
import { backgroundCard, tasteOf } from '../people/inner-life'
import { mayRedefine } from '../people/personality-reset'
import { declutterState, reachState } from '../player/contact-state'
import { contract, settlementsOf } from '../work/jobs'
import { farmDetails } from '../work/own-farm'

/**
 * `shownItem` spreads these nulls first, so an item that lacks one of the fields still shows the
 * key.
 */
const NOTHING = {
  id: null,
  quality: null,
  nutrition: null,
  cleanliness: null,
  durability: null,
  attribute: null,
  dish_effects: null,
  dish_effect_tier: null,
}

/** Returns a hash that shows clients whether the content has changed. A counter could repeat a value after a crash. */
export function digestOf(things: unknown): string {
  // Key order counts: the same fields written in another order give another digest. The value must
  // be one that JSON can write, because `undefined` would leave no text to measure.
  const text = JSON.stringify(things)
  let hash = 0
  // `Math.imul` keeps the product within 32 bits, and `>>> 0` makes the result unsigned, so no
  // minus sign gets into the digest. For an empty bag the text is "[]": the codes 91 and 93 give
  // 91 and then 1526763292.
  for (let at = 0; at < text.length; at += 1) hash = (Math.imul(hash, 16_777_619) ^ text.charCodeAt(at)) >>> 0
  return `${text.length.toString(36)}-${hash.toString(36)}`
}

/**
 * A quantity of 1 is left out, and a missing one counts as 1; a stack of 3 keeps its `quantity`.
 */
const shownItem = ({ quantity = 1, ...item }: PackageItem): PackageItem => ({
  ...NOTHING,
  ...item,
  ...(quantity > 1 && { quantity }),
})

/**
 * The digest is taken from the bag as stored, not from the shown items. `core` hashes the same bag
 * for `package_digest`, and the two values can only be compared while both use the same form.
 */
export const packageOf = ({ bag }: Resident): ViewerPackage => ({
  digest: digestOf(bag),
  package: { items: bag.map(shownItem) },
})

export function core(world: World, me: Resident): RoleCore {
  const { name, gender, appearance, job, vitals, skills } = me
  // Clothes without a recorded state of wear count as 100 further down, so zero remains a real
  // value.
  const { template_id, attribute, cleanliness, durability } = me.wearing
  // Later spreads win over earlier keys: the named fields override `details` and `tasteOf`, and
  // `farmDetails` and `reachState` override whatever stands above them. A new field has to be
  // placed with that in mind.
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
    drinking: { level: drunkenness(vitals), tolerance: 'average' },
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
