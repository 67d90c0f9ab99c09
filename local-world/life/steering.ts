/** For tests: starts an activity or writes a story entry at once, or replaces the machines of a place. */
import { fittings, isHome, placeOfScene } from '../catalogue/places/city-plan'
import { here, type Stage } from '../ground/stage'
import { say } from '../ground/words'
import type { Resident } from '../memory'
import { isPastime, type PastimeName } from '../texts/people/personas'
import { finish } from './day/doing'
import { placeFor } from './day/hours'
import { abandonWay, transport } from './moving/ways'
import type { Days } from './passing-time'
import { resolveOn } from './resident-life'
import type { ScriptName } from './scripts/all'
import { ENTRY_WRITERS, type EntryKind } from './telling/kinds-of-entries'

export interface BeginOptions {
  there?: boolean // the resident and its companion skip the walk
  script?: ScriptName // replaces the pastime's own script
}

/**
 * Old ties are cut before `resolveOn`, so a companion found afterwards comes from the new
 * resolution. The companion is interrupted and moved only with `there`; otherwise its own doings
 * are left alone.
 */
export function beginNow(stage: Stage, days: Days, me: Resident, name: PastimeName, { there, script }: BeginOptions) {
  const place = placeFor(me, name)
  const bring = (who: Resident) => {
    // A resident on the world map is moved even without `there`. One already at the place stays
    // where it is, but its day is started over all the same.
    if ((there || who.scene === 'world_map') && who.place !== place) transport(stage, who, place)
    days.startOver(who)
  }
  me.tour = me.companion = me.host = me.askedByHost = undefined
  dropEverything(stage, me)
  resolveOn(stage, me, { name, script })
  bring(me)
  const companion = stage.world.residents[me.companion ?? '']
  if (!companion || !there) return
  dropEverything(stage, companion)
  bring(companion)
}

function dropEverything(stage: Stage, me: Resident) {
  const { doing } = me
  const why = say('Something else has come up.', '临时有别的事。')
  // `finish` is called only for names that are pastimes; any other doing is left to the two steps
  // below.
  if (doing && isPastime(doing.pastime)) finish(stage, me, doing, doing.pastime, why)
  abandonWay(stage, me)
  me.plan = null
}

export function writeNow(stage: Stage, me: Resident, kind: EntryKind | 'all') {
  for (const tell of kind === 'all' ? Object.values(ENTRY_WRITERS) : [ENTRY_WRITERS[kind]]) tell(stage, me)
}

/** Replaces the machines in the resident's scene; null restores the original ones. Homes can't be changed. */
export function refitNow({ world, tell }: Stage, me: Resident, machines: string[] | null) {
  if (isHome(me.scene)) return
  const key = placeOfScene(me.scene)
  // `??=` also stores the new record in the world, so the changes below last beyond this call.
  const refitted = (world.refitted ??= {})
  if (machines) refitted[me.scene] = { place_id: key, installed_appliances: [], active_workstations: machines }
  else delete refitted[me.scene]
  // Must come after the change above, so that players get the new fittings. If none remain, the
  // place's entry is removed on their side.
  const [payload] = fittings(world, me.scene)
  const change = payload ? { operation: 'replace' as const, payload } : { operation: 'remove' as const, payload: null }
  tell({ kind: 'state', payload: { part: 'place_runtime', key, ...change } }, here(me))
}
