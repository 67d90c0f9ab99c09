/** Lets a world live: its residents, its weather and its clock. */
import type { ClockState } from '@/game/core/world/records'
import { keepBooks } from '../books/clockwork'
import type { Resident, Weather, World } from '../memory'
import { STREET } from '../texts/places'
import { between, roll } from './chance'
import { gameTime, HOUR } from './game-time'
import { live } from './live'
import { weather as tellWeather } from './news'
import { sceneOf } from './places'
import { heedPlayers } from './reactions'
import { standOnMap } from './spots'
import { PACE, type Life, type Stage } from './stage'
import { forget } from './story'
import { pastimeOf, placeCounts } from './visible'

export interface Days {
  /** `ms` of real time pass. */
  pass(ms: number): void
  /** Everything happens that happens until then, only faster. */
  until(time: number): void
  welcome(me: Resident): void
  /** Its life goes on from what its memory says now. */
  startOver(me: Resident): void
}

interface Course {
  life: Life
  at: number // when it wants to go on
  me: Resident | null // the weather belongs to nobody
}

/** A life goes on from where it was when the city closed; only a ride through the city begins again, in the home street. */
function findFooting(world: World, me: Resident) {
  me.aside = null
  if (me.scene !== 'world_map') return standOnMap(world, me)
  Object.assign(me, { place: STREET, scene: sceneOf(STREET) })
  me.body = { action: 'idle', at: { kind: 'scene_door', scene: 'world_map' } }
}

export const clockState = ({ time, paused }: World): ClockState => ({ game_time: gameTime(time), paused })

const NIGHT_PACE = 8 * PACE
const BEAT = 1000 // ms

export function startDays(stage: Stage, failed: (error: unknown) => void): Days {
  const { world } = stage
  const courses: Course[] = []
  const begin = (life: Life, me: Resident | null = null) => courses.push({ life, at: world.time, me })
  begin(weather(stage))
  begin(keepBooks(stage))
  begin(heedPlayers(stage))
  for (const me of Object.values(world.residents)) {
    findFooting(world, me)
    begin(live(stage, me), me)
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
    const { me } = course
    try {
      const { done, value } = course.life.next()
      if (!done) {
        course.at = world.time + Math.max(1, value)
        return
      }
    } catch (error) {
      failed(error)
      if (me) {
        me.plan = me.walk = me.doing = null
        findFooting(world, me)
        Object.assign(course, { life: live(stage, me), at: world.time + HOUR / 6 })
        return
      }
    }
    courses.splice(courses.indexOf(course), 1)
  }

  /** At most the night clerk is awake, and no player looks on. */
  const isNight = () => {
    const awake = Object.values(world.residents).filter((me) => pastimeOf(me)?.body !== 'sleep')
    return awake.length < 2 && awake.every(({ owner }) => owner === null)
  }

  let sinceBeat = BEAT
  let counted = ''
  /** Once a second everybody hears the time, and how many are where if that has changed. */
  function beat() {
    sinceBeat = 0
    stage.tell({ kind: 'clock', payload: clockState(world) }, { everybody: true })
    const payload = { place_counts: placeCounts(world) }
    const count = JSON.stringify(payload)
    if (count === counted) return
    counted = count
    const part = 'place_counts'
    stage.tell({ kind: 'state', payload: { part, operation: 'replace', key: null, payload } }, { everybody: true })
  }

  return {
    until,
    pass(ms) {
      if (world.paused) return
      until(world.time + (ms / 1000) * (isNight() ? NIGHT_PACE : PACE))
      sinceBeat += ms
      if (sinceBeat >= BEAT) beat()
    },
    welcome: (me) => void begin(live(stage, me), me),
    startOver(me) {
      const course = courses.find((other) => other.me === me)
      if (course) Object.assign(course, { life: live(stage, me), at: world.time })
    },
  }
}

const AFTER: Record<Weather, Weather[]> = {
  sunny: ['sunny', 'cloudy', 'cloudy'],
  cloudy: ['sunny', 'sunny', 'rainy'],
  rainy: ['cloudy', 'sunny', 'cloudy', 'stormy'],
  stormy: ['cloudy', 'sunny'],
  snowy: ['cloudy'], // only the controls let it snow
}

function* weather(stage: Stage): Life {
  const { world, tell } = stage
  for (;;) {
    yield between(world, 3, 8) * HOUR
    for (const me of Object.values(world.residents)) forget(world, me)
    const choices = AFTER[world.weather]
    const next = choices[Math.floor(roll(world) * choices.length)]!
    if (next === world.weather) continue
    world.weather = next
    tell(
      { kind: 'state', payload: { part: 'weather', operation: 'replace', key: null, payload: { weather: next } } },
      { everybody: true },
    )
    for (const me of Object.values(world.residents)) tellWeather(stage, me)
  }
}
