/** Writes story lines about the current pastime, and pauses and resumes it around an interruption. */
import { nextFor, type Stage } from '../../ground/stage'
import { fill, type Pair } from '../../ground/words'
import type { Aside, Doing, Resident } from '../../memory'
import { tellStatus } from '../../state/shown/tell'
import { pastimeOf } from '../../state/shown/visible'
import { writeActivity, type Activity, type Lifecycle } from '../../state/story/story'
import { RESUMES } from '../../texts/story/around'

/**
 * Null if the resident is doing nothing or `pastimeOf` finds no pastime. `writeDoing` then writes
 * nothing, so `finish` must write its line before it clears `me.doing`.
 */
export function activityOf(me: Resident): Activity | null {
  const pastime = pastimeOf(me)
  return me.doing && pastime && { ...me.doing, title: fill(pastime.title, me.doing.words), type: pastime.type }
}

export function writeDoing(stage: Stage, me: Resident, lifecycle: Lifecycle, content: Pair) {
  const activity = activityOf(me)
  if (activity) writeActivity(stage, me, activity, lifecycle, content)
}

export function pause(stage: Stage, me: Resident, seconds: number, aside: Aside, why: Pair) {
  const { doing } = me
  if (doing) {
    doing.pausedUntil = stage.world.time + seconds + 2 // 2 more seconds, so that the interruption is over by then
    // The end moves by the interruption alone: 60 seconds from time 1000 pause until 1062, but add
    // 60 to `until`. A pastime without `minutes` keeps its end.
    if (pastimeOf(me)?.minutes) doing.until += seconds
    writeDoing(stage, me, 'pause', why)
  }
  // An idle resident gets its aside too, but no story line.
  me.aside = aside
  tellStatus(stage, me)
}

export function resume(stage: Stage, me: Resident, doing: Doing) {
  // Both are cleared before the status is told. While `pausedUntil` is set, `carryOn` only waits.
  doing.pausedUntil = me.aside = null
  writeDoing(stage, me, 'resume', fill(nextFor(me, 'resumes', RESUMES), doing.words))
  tellStatus(stage, me)
}
