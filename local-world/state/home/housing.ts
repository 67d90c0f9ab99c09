import type { Housing } from '@/game/core/world/records'
import { addressOf, APPLIANCES, BUILDING_SITE, homeId } from '../../catalogue/places/city-plan'
import { warmthOf } from '../../catalogue/things/furniture'
import { dayOf } from '../../ground/game-time'
import { say } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { layoutOf, piecesAround } from './furniture-placement'

export const RENT = 20 // a day
export const PESTS_BELOW = 30 // cleanliness in percent. It can't sink lower by itself: only `troubles.ts` causes pests.

export function freeHome({ residents }: World): string {
  const taken = new Set([BUILDING_SITE, ...Object.values(residents).map(({ home }) => home)])
  let home = 0
  while (taken.has(homeId(home))) home += 1
  return homeId(home)
}

export function housing(world: World, me: Resident): Housing {
  const { homeless, cleanliness, layoutResult = null } = me.household
  if (homeless) return noHome(me)
  const furniture = piecesAround(world, me).map(({ id, template_id, room }) => ({
    id,
    template_id,
    room,
    warmth: warmthOf(template_id),
  }))
  const warmth = furniture.reduce((sum, piece) => sum + piece.warmth, 0)
  return {
    kind: 'rented',
    kind_display: say('Rented flat', '租的公寓'),
    address_label: addressOf(me.home),
    daily_rent: RENT,
    cleanliness,
    has_pest: cleanliness < PESTS_BELOW,
    warmth,
    warmth_recovery_bonus: warmth / 500,
    sellback_price: null,
    public_room: null,
    public_stay_proposals: [],
    furniture,
    appliances: APPLIANCES,
    furniture_layout: layoutOf(world, me),
    furniture_layout_result: layoutResult,
  }
}

/** This backend's only example of an `owned_unit`. Its renovation makes no progress. */
const noHome = ({ home, arrivedAt }: Resident): Housing => ({
  kind: 'homeless',
  kind_display: say('No home', '无家可归'),
  address_label: '',
  daily_rent: 0,
  furniture: [],
  appliances: [],
  furniture_layout: null,
  owned_unit: {
    address_label: addressOf(home),
    layout_display: say('One bedroom', '一居室'),
    stage: 'renovating',
    ordered_day: dayOf(arrivedAt),
    required_hours: 40,
    worked_hours: 14,
    workers_on_site: 1,
    living_there: false,
  },
})
