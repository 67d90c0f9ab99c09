/*
 * Lands a random fish and puts it into the bag, the resident's fishing log and the city's tally.
 * `logCatch` is separate so that fish brought along by a newcomer can enter the log without
 * counting in that tally.
 */
import { CATCHES } from '../../catalogue/things/goods'
import { nameOf } from '../../catalogue/things/items'
import { between, pickByOdds } from '../../ground/chance'
import { dayOf } from '../../ground/game-time'
import type { Stage } from '../../ground/stage'
import type { Resident } from '../../memory'
import { tally } from '../console/census'
import { tellCore } from '../shown/tell'
import { add } from './bag'

const BITES = { common: 30, uncommon: 10, rare: 3, legendary: 1 }

export function logCatch({ details }: Resident, item: string, kg: number) {
  const [log, heaviest] = [(details.fishing_log ??= {}), (details.fishing_max_weight_kg ??= {})]
  log[item] = (log[item] ?? 0) + 1
  heaviest[item] = Math.max(heaviest[item] ?? 0, kg)
}

export function landCatch(stage: Stage, me: Resident) {
  const { world } = stage
  // The weight belongs to each catch, not to its rarity as a whole, so several catches of one
  // rarity each bring their own.
  const { item, rarity, kg: usual } = pickByOdds(world, CATCHES, (one) => BITES[one.rarity])
  // Between 60 and 150 percent of the usual weight, to two decimals: 1.25 kg at 87 percent gives
  // 1.09.
  const kg = Math.round(usual * between(world, 60, 150)) / 100
  add(world, me, item, 1, 'caught')
  logCatch(me, item, kg)
  tally(world, 'caught')
  me.footprints.fishing ??= dayOf(world.time)
  tellCore(stage, me)
  return { item, name: nameOf(item), rarity, kg }
}
