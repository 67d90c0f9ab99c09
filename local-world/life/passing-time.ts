/** Runs a world: its clock, its weather, its residents, and what happens at fixed times. */
import type { ClockState } from '@/game/core/world/records'
import { sceneOf } from '../catalogue/places/city-plan'
import { STREET } from '../catalogue/places/places'
import { gameTime, HOUR, PACE } from '../ground/game-time'
import type { Attempt, Life, Stage } from '../ground/stage'
import type { Resident, World } from '../memory'
import { keepBooks } from '../state/clockwork'
import { pastimeOf, placeCounts } from '../state/shown/visible'
import { standOnMap } from './moving/spots'
import { heedPlayers } from './player/heeding'
import { live } from './resident-life'
import { changeWeather } from './weather'

export interface Days {
  /** Lets `ms` of real time pass. */
  pass(ms: number): void
  /** Simulates all that happens until this game second, as fast as possible. */
  until(time: number): void
  welcome(me: Resident): void
  /** Restarts a resident's behaviour from its stored state. */
  startOver(me: Resident): void
}

interface Course {
  begin: () => Life // creates `life`; called again after an error, and by `startOver`
  life: Life
  at: number // game second of its next step
  me: Resident | null // null for what isn't about one resident, such as the weather
}

/** Places a resident after a restart or an error: if possible where it was, but never on the city map. */
function findFooting(world: World, me: Resident) {
  me.aside = null
  if (me.scene !== 'world_map') return standOnMap(world, me)
  Object.assign(me, { place: STREET, scene: sceneOf(STREET) })
  me.body = { action: 'idle', at: { kind: 'scene_door', scene: 'world_map' } }
}

export const clockState = ({ time, paused }: World): ClockState => ({ game_time: gameTime(time), paused })

const NIGHT_PACE = 8 * PACE
const TELL_EVERY = 1000 // ms between two updates of the clock

export function startDays(stage: Stage, failed: (error: unknown) => void): Days {
  const { world } = stage
  const courses: Course[] = []
  const start = (begin: () => Life, me: Resident | null = null) =>
    void courses.push({ begin, life: begin(), at: world.time, me })
  const startLife = (me: Resident) => start(() => live(stage, me), me)
  const attempt: Attempt = (step) => {
    try {
      step()
    } catch (error) {
      failed(error)
    }
  }

  start(() => changeWeather(stage, attempt))
  start(() => keepBooks(stage, attempt))
  start(() => heedPlayers(stage, attempt))
  for (const me of Object.values(world.residents)) {
    findFooting(world, me)
    startLife(me)
  }

  function until(time: number) {
    for (;;) {
      const course = courses.reduce((first, other) => (other.at < first.at ? other : first))
      if (course.at > time) break
      world.time = Math.max(world.time, course.at)
      goOn(course)
    }
    world.time = Math.max(world.time, time)
  }

  function goOn(course: Course) {
    const { me, begin } = course
    try {
      const { done, value } = course.life.next()
      if (done) courses.splice(courses.indexOf(course), 1)
      else course.at = world.time + Math.max(1, value)
    } catch (error) {
      failed(error)
      if (me) {
        me.plan = me.walk = me.doing = null
        findFooting(world, me)
      }
      Object.assign(course, { life: begin(), at: world.time + HOUR / 6 })
    }
  }

  /** Whether time may run faster, because hardly anybody is awake. */
  const isNight = () => {
    const awake = Object.values(world.residents).filter((me) => pastimeOf(me)?.body !== 'sleep')
    return awake.length < 2 && awake.every(({ owner }) => owner === null)
  }

  let toldCounts = ''
  /** Tells everybody how many residents are in each place, if that has changed. */
  function tellPlaceCounts() {
    const payload = { place_counts: placeCounts(world) }
    const now = JSON.stringify(payload)
    if (now === toldCounts) return
    toldCounts = now
    const part = 'place_counts'
    stage.tell({ kind: 'state', payload: { part, operation: 'replace', key: null, payload } }, { everybody: true })
  }

  let sinceTold = TELL_EVERY

  return {
    until,
    pass(ms) {
      if (world.paused) return
      tellPlaceCounts()
      until(world.time + (ms / 1000) * (isNight() ? NIGHT_PACE : PACE))
      tellPlaceCounts()
      sinceTold += ms
      if (sinceTold < TELL_EVERY) return
      sinceTold = 0
      stage.tell({ kind: 'clock', payload: clockState(world) }, { everybody: true })
    },
    welcome: startLife,
    startOver(me) {
      const course = courses.find((other) => other.me === me)
      if (course) Object.assign(course, { life: course.begin(), at: world.time })
    },
  }
}
