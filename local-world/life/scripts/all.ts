/** All scripts by name. A script says what a resident does during a pastime, step by step. */
import { drink, feast, sing } from './evening'
import { bake, bath, browse, cookFirst, draw, petCat, phone, tea, tickets, unpack } from './home'
import { butcher, fields, fish, pens } from './land'
import type { Script } from './play'
import { checkUp, dressmaking, groceries, haircut, makeover, serve, stall } from './shops'
import { circuit, hoops, jog, spar, swim } from './sport'

export type ScriptName =
  | 'unpack'
  | 'petCat'
  | 'tea'
  | 'phone'
  | 'draw'
  | 'tickets'
  | 'cookFirst'
  | 'bake'
  | 'bath'
  | 'browse'
  | 'groceries'
  | 'haircut'
  | 'makeover'
  | 'dressmaking'
  | 'stall'
  | 'serve'
  | 'checkUp'
  | 'swim'
  | 'circuit'
  | 'jog'
  | 'hoops'
  | 'spar'
  | 'fields'
  | 'pens'
  | 'butcher'
  | 'fish'
  | 'drink'
  | 'sing'
  | 'feast'

export const SCRIPTS: Record<ScriptName, Script> = {
  unpack,
  petCat,
  tea,
  phone,
  draw,
  tickets,
  cookFirst,
  bake,
  bath,
  browse,
  groceries,
  haircut,
  makeover,
  dressmaking,
  stall,
  serve,
  checkUp,
  swim,
  circuit,
  jog,
  hoops,
  spar,
  fields,
  pens,
  butcher,
  fish,
  drink,
  sing,
  feast,
}

export const isScript = (name: string): name is ScriptName => Object.hasOwn(SCRIPTS, name)
