/** What a farmer earns beside what it sells from the field. */
import { PRODUCE_PRICE } from '../catalogue/farm'
import { FARM, MARKET } from '../catalogue/places'
import type { Stage } from '../ground/stage'
import type { Resident } from '../memory'
import { isFarmer } from '../readings/own-farm'
import { earn } from './purse'

/** What so many hours have yielded: the crops go to the market, the eggs to whoever comes to the gate. */
export function sellHarvest(stage: Stage, me: Resident, hours: number) {
  if (!isFarmer(me)) return
  earn(stage, me, Math.round(hours) * PRODUCE_PRICE, { kind: 'crop_sale', party: MARKET })
  earn(stage, me, Math.round(hours / 2) * PRODUCE_PRICE, { kind: 'livestock_sale', party: FARM })
}
