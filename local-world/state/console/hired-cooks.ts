/** The cooks of residents' restaurants. They are not residents, but the food report links to a page about each. */
import type { AdminRoleState } from '@/app/api/admin-records'
import { SHOPPING_STREET } from '../../catalogue/places/places'
import type { Memory, World } from '../../memory'
import { businessOf } from '../shops/businesses'
import { sharedStateIn } from './role-state'
import { shopsIn, type OwnedShop } from './shop-list'

export const COOK = '厨师'

/**
 * Cooks have no stored vitals, so all of them show this same body state.
 */
const RESTED_AND_FED = { stamina: 80, full_degree: 80, sick_state: null, injury: null }

/**
 * The number is the cook's place in the shop's list, counted from 1, so the first cook of shop `x`
 * is `cook_1_x`. `hiredCook` relies on the id ending with the shop's id.
 */
export const cookId = (shop: OwnedShop, index: number) => `cook_${index + 1}_${shop.id}`

/**
 * Other kinds of shop give an empty list. Days worked are counted from the opening to the last
 * booked day, both included: opened on day 10 and booked on day 12 makes 3.
 */
function cooksOf(world: World, owned: OwnedShop): AdminRoleState[] {
  const { kind, name, detail } = businessOf(world, owned.me, owned.shop, 'zh')
  if (kind !== 'restaurant') return []
  return detail.employees.map((cook, index) => ({
    role_id: cookId(owned, index),
    name: cook.name,
    user_id: null,
    ...sharedStateIn(world),
    money: 0,
    body_state: RESTED_AND_FED,
    location: { place_id: SHOPPING_STREET },
    current_activity: cook.on_duty ? `在${name}当班` : '',
    titles: [],
    job: {
      title: COOK,
      level: 'entry',
      days_worked: owned.shop.bookedDay - owned.shop.openedDay + 1,
      latest_performance_ratio: null,
      terms: { engagement: 'unit_work', compensation: { kind: 'hourly', hourly_amount: cook.hourly_wage } },
    },
  }))
}

/**
 * The ending only narrows the search, so that staff lists are not built for every shop. The exact
 * comparison at the end decides, since one shop's id could be the ending of another's.
 */
export const hiredCook = ({ worlds }: Memory, id: string): AdminRoleState | undefined =>
  Object.values(worlds)
    .flatMap((world) => shopsIn(world).flatMap((owned) => (id.endsWith(owned.id) ? cooksOf(world, owned) : [])))
    .find(({ role_id }) => role_id === id)
