/** Checks a place's map data by the client's own rules. Each fault is a sentence that says what is wrong, and where. */
import { lanes, needs, plots, routes, stageLamps, uniqueNames } from './check/contents'
import { doors } from './check/doors'
import { bareFloor, freeWalls, furnitureRules, sharedBed } from './check/homes'
import { lights } from './check/lights'
import { motion, objects } from './check/objects'
import { poses } from './check/poses'
import { rooms } from './check/rooms'
import type { Rule, Shipped } from './check/rule'
import { pockets, ways } from './check/ways'

const RULES: Rule[] = [
  needs,
  routes,
  uniqueNames,
  rooms,
  ways,
  pockets,
  poses,
  doors,
  objects,
  motion,
  lights,
  furnitureRules,
  bareFloor,
  freeWalls,
  sharedBed,
  plots,
  lanes,
  stageLamps,
]

export const faultsOf = (asset: string, place: Shipped): string[] =>
  RULES.flatMap((rule) => [...rule(place, asset)]).map((fault) => `${asset}: ${fault}`)
