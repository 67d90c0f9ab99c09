/** Sends the actions of residents to the clients. Each client gets only the actions in the scene that it shows. */
import type { Beat, GroupStep } from '@/game/core/playback/beats'
import type { TopologyPlace } from '@/game/core/world/records'
import { topology } from '../../catalogue/places/city-plan'
import { here, type Stage } from '../../ground/stage'
import { switched } from '../../ground/stances'
import type { Resident } from '../../memory'
import { visualState } from '../../state/shown/visible'

/** Sends a resident's beats. Afterwards, the resident has the pose `body`, and uses the machines in `running`. */
export function act(
  stage: Stage,
  me: Resident,
  beats: Beat[],
  body = me.body,
  running = body === me.body ? me.running : [],
) {
  const { world, tell } = stage
  const before = me.running ?? []
  Object.assign(me, { body, running: running?.length ? running : undefined })
  const isUsed = (machine: string) =>
    Object.values(world.residents).some((user) => user.scene === me.scene && user.running?.includes(machine))
  const stopped = before.filter((machine) => !isUsed(machine))
  const first = stopped.length ? [{ scene: me.scene, ...switched(stopped, 'idle') }] : []
  const playback = { kind: 'independent' as const, tracks: { [me.id]: [...first, ...beats] } }
  tell({ kind: 'visual', payload: { playback, end_states: { [me.id]: visualState(me) } } }, here(me))
}

/** Sends steps that two residents play together. After the last step, each takes the pose in its `body`. */
export function actTogether({ tell }: Stage, both: [Resident, Resident], steps: GroupStep[]) {
  const playback = { kind: 'group' as const, participants: both.map(({ id }) => id), steps }
  const end_states = Object.fromEntries(both.map((who) => [who.id, visualState(who)]))
  tell({ kind: 'visual', payload: { playback, end_states } }, here(both[0]))
}

export function tellPlaces({ world, tell }: Stage, before: Record<string, TopologyPlace>) {
  const now = topology(world)
  const part = 'place_topology'
  for (const place of Object.values(now)) {
    if (place.id in before) continue
    tell({ kind: 'state', payload: { part, operation: 'replace', key: place.id, payload: place } }, { everybody: true })
  }
  for (const id of Object.keys(before)) {
    if (id in now) continue
    tell({ kind: 'state', payload: { part, operation: 'remove', key: id, payload: null } }, { everybody: true })
  }
}
