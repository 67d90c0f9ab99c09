/** The farm: two fields of four strips each, two pens, and the jobs that change them. A third pen is never built. */
import type { FarmPlot, FarmState, RanchAnimal, ScenePenState } from '@/game/core/world/records'
import { FARM } from '../catalogue/places/places'
import { FIRST_FARM, STRIPS } from '../catalogue/work/farm'
import type { Stage } from '../ground/stage'
import type { Farm, Resident, Strip, World } from '../memory'
import { tellCore } from '../state/shown/tell'
import { isFarmer } from '../state/work/own-farm'

const CROPS = ['tomato', 'vegetable']

const farmOf = (world: World): Farm => (world.farm ??= structuredClone(FIRST_FARM))

/** The farm as the scene draws it. All farmers share it, so each of them gets its own id as the owner's. */
export function farmState({ farm = FIRST_FARM }: World, viewer?: Resident): FarmState {
  const built = farm.pens.map(({ livestock, animals, fed, eggs }, index): ScenePenState => ({
    pen_id: String(index + 1),
    construction: 'built',
    livestock,
    heads: animals.length,
    animals,
    feed_filled: fed,
    eggs_filled: eggs,
  }))
  const empty = { livestock: null, heads: 0, animals: [], feed_filled: false, eggs_filled: false }
  return {
    farm_place_id: FARM,
    ...(viewer && isFarmer(viewer) && { owner_role_id: viewer.id }),
    plots: CROPS.map((crop, index) => plot(index, crop, farm.strips.slice(index * STRIPS))),
    pens: [...built, { pen_id: '3', construction: 'unbuilt', ...empty }],
  }
}

function plot(index: number, crop: string, strips: Strip[]): FarmPlot {
  const cells = Array.from({ length: 24 }, (_, cell_index) => {
    const [column, row] = [cell_index % 8, Math.floor(cell_index / 8)]
    const strip = strips[column >> 1]!
    const isBare = strip === 'fallow' || strip === 'tilled'
    const visual_stage = strip === 'dry' || strip === 'wet' ? 'growing' : strip
    return { cell_index, column, row, visual_stage, crop: isBare ? null : crop, wet: strip === 'wet' }
  })
  const isRipe = cells.some(({ visual_stage }) => visual_stage === 'mature')
  return { plot_id: String(index + 1), visual_stage: isRipe ? 'mature' : 'growing', crop, wet: false, cells }
}

function change(stage: Stage, how: (farm: Farm) => void) {
  const { world, tell } = stage
  how(farmOf(world))
  for (const me of Object.values(world.residents)) {
    if (stage.unheard || (me.scene !== FARM && !isFarmer(me))) continue
    const payload = farmState(world, me)
    tell({ kind: 'state', payload: { part: 'farm', operation: 'replace', key: FARM, payload } }, { resident: me.id })
    if (isFarmer(me)) tellCore(stage, me)
  }
}

export interface FarmJob {
  operation: string
  pose: string // name of the map's pose where the job is done
  finish(): void
}

const FIELD_JOBS: Record<Strip, [operations: string[], after: Strip]> = {
  fallow: [['till'], 'tilled'],
  tilled: [['sow'], 'dry'],
  dry: [['water'], 'wet'],
  wet: [['weed', 'fertilize', 'pest_control'], 'mature'],
  mature: [['harvest'], 'dead'], // the stalks are left standing
  dead: [['clear_dead_crop'], 'fallow'],
}

/** The strips take turns, so that the fields always show several stages of growth. */
export function nextFieldJob(stage: Stage): FarmJob {
  const farm = farmOf(stage.world)
  const turn = farm.next++
  const index = turn % farm.strips.length
  const [operations, after] = FIELD_JOBS[farm.strips[index]!]
  return {
    operation: operations[turn % operations.length]!,
    pose: `plot_${Math.floor(index / STRIPS) + 1}_${index % STRIPS}`,
    finish: () => change(stage, ({ strips }) => (strips[index] = after)),
  }
}

export const penJobs = (stage: Stage): FarmJob[] => [
  {
    operation: 'collect_eggs',
    pose: 'pen_1',
    finish: () => change(stage, ({ pens }) => Object.assign(pens[0]!, { eggs: false, fed: true })),
  },
  { operation: 'feed', pose: 'pen_2', finish: () => change(stage, ({ pens }) => (pens[1]!.fed = true)) },
]

/** Resets the pens before somebody tends them: empty troughs, new eggs, and the first animals again. */
export const restock = (stage: Stage) => change(stage, (farm) => (farm.pens = structuredClone(FIRST_FARM.pens)))

/** The animal to be slaughtered next. Null if only two are left: they always stay. */
export function animalToSlaughter(world: World): RanchAnimal | null {
  const { animals, livestock } = farmOf(world).pens[1]!
  const [first] = animals
  return first && animals.length > 2 ? { animal_id: first.animal_id, livestock, stage: first.stage } : null
}

export const takeFromPen = (stage: Stage, { animal_id }: RanchAnimal) =>
  change(stage, ({ pens }) => {
    for (const pen of pens) pen.animals = pen.animals.filter((animal) => animal.animal_id !== animal_id)
  })
