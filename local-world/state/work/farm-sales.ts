/** Pays farmers for what they sell, in addition to their pay for each shift. */
import { FARM, MARKET } from '../../catalogue/places/places'
import { PRODUCE_PRICE } from '../../catalogue/work/farm'
import type { Stage } from '../../ground/stage'
import type { Resident } from '../../memory'
import { earn } from '../money/purse'
import { isFarmer } from './own-farm'

export function sellHarvest(stage: Stage, me: Resident, hours: number) {
  if (!isFarmer(me)) return
  earn(stage, me, Math.round(hours) * PRODUCE_PRICE, { kind: 'crop_sale', party: MARKET })
  earn(stage, me, Math.round(hours / 2) * PRODUCE_PRICE, { kind: 'livestock_sale', party: FARM })
}
