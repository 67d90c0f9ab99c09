/*
 * Plays farm chores, a slaughter and fishing as generators that yield pauses in game seconds. Farm
 * chores share one helper, which brings the resident to the job's pose, shows the work and only
 * then finishes and counts the job. Goods reach the bag after the pauses that show them being
 * earned, so a script stopped at a `yield` leaves out the gains still to come.
 */
import type { Beat, BeatAnchor, BeatBody, FarmAnimalCue } from '@/game/core/playback/beats'
import { OLD_BOOT } from '../../catalogue/things/goods'
import { gameTime } from '../../ground/game-time'
import { here, nextFor, type Life } from '../../ground/stage'
import { anchorOf } from '../../ground/stances'
import { fill, say } from '../../ground/words'
import { tally } from '../../state/console/census'
import { tellStatus } from '../../state/shown/tell'
import { give } from '../../state/things/bag'
import { landCatch } from '../../state/things/fishing'
import { FARM_JOBS, SLAUGHTER } from '../../texts/story/receipts'
import { animalToSlaughter, nextFieldJob, penJobs, restock, takeFromPen, type FarmJob } from '../farm'
import { act } from '../moving/beats'
import { emote, float, toast } from '../moving/bubbles'
import { perform, takeSpot } from '../moving/moves'
import { DOG, restingPlace } from '../moving/regulars-and-pets'
import { pointAt, standsAt, walkingTime } from '../moving/spots'
import { narrate, seconds, timeLeft, type Play, type Script } from './play'

const STRIP_YIELD = 2

/**
 * The pattern is anchored at both ends to match the whole name: without `$`, `row_1` would also
 * match `row_10`.
 */
const goToPose = ({ stage, me }: Play, pose: string) =>
  takeSpot(stage, me, { can: 'work', by: new RegExp(`^${pose}$`), body: 'idle', wardrobe: 'farm', quiet: true })

function* work(play: Play, { operation, pose, finish }: FarmJob, time: number): Life {
  const { stage, me, doing } = play
  doing.subkind = operation
  tellStatus(stage, me)
  yield* goToPose(play, pose)
  // `standsAt` is read after the walk, so the work is shown where the resident ended up.
  yield* perform(stage, me, [{ action: 'farm_work', operation, at: standsAt(me) }, time])
  finish()
  tally(stage.world, `farmed ${operation}`)
  if (operation === 'harvest') tally(stage.world, 'harvested', STRIP_YIELD)
}

/**
 * Nothing here waits for the dog. Its barking and joy alone take 3.5 s, so after the caller's
 * pause of 3 s the field work starts while the dog is still busy.
 */
function greetDog({ stage, world, me }: Play) {
  const { scene } = me
  const home = restingPlace(world, scene, DOG)
  const beats: Beat[] = [
    { scene, body: { action: 'run', to_anchor: { kind: 'actor', actor_id: me.id } } },
    { scene, body: { action: 'bark', face_actor_id: me.id }, duration_ms: 1500 },
    { scene, body: { action: 'happy', direction: 'down' }, bubble: { icon: 'heart' }, duration_ms: 2000 },
    { scene, body: { action: 'run', to_anchor: home } },
  ]
  const end_states = { [DOG]: { scene, body: { action: 'idle' as const, at: home } } }
  stage.tell(
    { kind: 'visual', payload: { playback: { kind: 'independent', tracks: { [DOG]: beats } }, end_states } },
    here(me),
  )
}

/** Does field jobs until the time is up. Visitors do shorter jobs, and their story mentions each kind of job once. */
export const fields: Script = function* (play) {
  const { stage, me, pastime } = play
  const isVisit = !pastime.wage
  if (isVisit) {
    greetDog(play)
    yield seconds(3)
  }
  const told = new Set<string>()
  // At least one job is done, however little time is left. A paid job takes 12 s, so none is begun
  // with 15 s or less to go.
  do {
    const job = nextFieldJob(stage)
    yield* work(play, job, isVisit ? 3.5 : 12)
    // In a do-while loop, `continue` still checks the condition below, so paid workers stop on
    // time too. They skip only the story entries and the tomatoes.
    if (!isVisit) continue
    if (!told.has(job.operation)) narrate(play, FARM_JOBS[job.operation]!)
    told.add(job.operation)
    if (job.operation === 'harvest') give(stage, me, 'tpl:ingredient.tomato', STRIP_YIELD, 'received')
  } while (timeLeft(play) > (isVisit ? 2 : 15))
}

/**
 * The jobs are listed once, after restocking, and all are done without a look at the time left.
 * The eggs are 2 however many jobs there were.
 */
function* tendPens(play: Play): Life {
  restock(play.stage)
  for (const job of penJobs(play.stage)) yield* work(play, job, 3.5)
  give(play.stage, play.me, 'tpl:ingredient.egg', 2, 'received')
}

/**
 * `yield*` applies to the whole conditional, so it runs whichever generator is chosen. Both
 * choices tend the pens, as `butcher` starts with that.
 */
export const pens: Script = function* (play) {
  yield* gameTime(play.world.time).day_of_week === 4 ? butcher(play) : tendPens(play)
}

/**
 * Tends the pens, then leads an animal to the butcher's block. All steps with the animal are sent in one packet,
 * because the client removes a led animal at the end of a packet.
 */
export const butcher: Script = function* (play) {
  const { stage, world, me, doing } = play
  yield* tendPens(play)
  const at: BeatAnchor = { kind: 'pose', id: 'butcher' }
  const [animal, block] = [animalToSlaughter(world), pointAt(world, me, at)]
  if (!animal || !block) return
  doing.subkind = 'slaughter'
  tellStatus(stage, me)
  const beside = anchorOf({ ...block, kind: 'point', x: block.x + 34 })
  const cue = (phase: FarmAnimalCue['phase']): FarmAnimalCue => ({ phase, animal, at: beside })
  const chop = (phase: FarmAnimalCue['phase']): BeatBody => ({
    action: 'farm_work',
    operation: 'slaughter',
    at,
    farm_animal: cue(phase),
  })
  const { scene } = me
  // Measured before `act` is given the block as the resident's final position. The result is
  // already in game seconds, hence no `seconds()` around it below.
  const way = walkingTime(world, me, standsAt(me), at)
  act(
    stage,
    me,
    [
      { scene, body: { action: 'walk', to_anchor: at, farm_animal: { phase: 'follow', animal } } },
      { scene, body: chop('place'), bubble: { icon: 'ellipsis' }, duration_ms: 2000 },
      { scene, body: chop('wait'), duration_ms: 1500 },
      { scene, body: chop('meat'), scene_anim: [{ target: 'butcher_meat', state: 'ready' }], duration_ms: 1500 },
      {
        scene,
        body: { action: 'pickup', at, farm_animal: cue('meat') },
        scene_anim: [{ target: 'butcher_meat', state: 'idle' }],
        duration_ms: 1500,
      },
    ],
    { action: 'idle', at },
  )
  // Ends with the `place` beat. The other three beats take 4.5 s, so the pork arrives 2.5 s after
  // the pickup is over.
  yield way + seconds(2)
  takeFromPen(stage, animal)
  narrate(play, SLAUGHTER)
  yield seconds(7)
  give(stage, me, 'tpl:ingredient.pork', 1, 'received')
}

const LANDED = [
  say('A tug, a splash: **{catch}**, {kg} kg.', '竿一沉，水花一响：**{catch}**，{kg} 公斤。'),
  say('**{catch}**, {kg} kg. Both look surprised.', '**{catch}**，{kg} 公斤，双方都很意外。'),
]

export const fish: Script = function* (play) {
  const { stage, me, pastime } = play
  yield* takeSpot(stage, me, { ...pastime, body: 'idle' })
  const at = standsAt(me)
  const rod = (phase: 'throw' | 'wait' | 'pull' | 'caught'): BeatBody => ({ action: 'fishing', phase, at })
  do {
    // The throw is part of the pause that follows: of 14 s, 1 s is the throw and 13 s are waiting.
    // With the catch and the last pause, a round takes 19 s, or 11 s on a tour.
    act(stage, me, [{ scene: me.scene, body: rod('throw'), duration_ms: 1000 }], rod('wait'))
    yield seconds(play.doing.onTour === undefined ? 14 : 6)
    me.body = { action: 'idle', at } // the pose to which `perform` returns after the catch
    yield* perform(stage, me, [rod('pull'), 1.8], [rod('caught'), 1.2])
    const { item, name, rarity, kg } = landCatch(stage, me)
    float(stage, me, name)
    emote(stage, me, item === OLD_BOOT ? 'angry' : 'exclaim_yellow')
    // Only the catch and its weight are filled in here; `narrate` then fills the line again with
    // the words of the doing.
    const line = fill(nextFor(me, 'landed', LANDED), { catch: name, kg: String(kg) })
    narrate(play, line)
    if (rarity !== 'common') toast(stage, me, fill(say('Caught: {name}!', '钓到了{name}！'), { name }), 'key')
    yield seconds(2)
  } while (timeLeft(play) > 6)
}
