/*
 * Runs a world's weather as an endless life: it waits for a random number of hours between 3 and
 * 8, draws a successor from a table, stores it in the world, tells everybody and then lets each
 * resident react.
 */
import { between, roll } from '../ground/chance'
import { HOUR } from '../ground/game-time'
import type { Attempt, Life, Stage } from '../ground/stage'
import type { Weather, World } from '../memory'
import { weather as tellWeather } from './telling/news'

/**
 * A repeated entry raises its odds: after cloudy, sunny comes two times in three.
 */
const AFTER: Record<Weather, Weather[]> = {
  sunny: ['sunny', 'cloudy', 'cloudy'],
  cloudy: ['sunny', 'sunny', 'rainy'],
  rainy: ['cloudy', 'sunny', 'cloudy', 'stormy'],
  stormy: ['cloudy', 'sunny'],
  snowy: ['cloudy'], // only tests make it snow, through `controls.ts`
}

export const isWet = ({ weather }: World) => weather !== 'sunny' && weather !== 'cloudy'

export function* changeWeather(stage: Stage, attempt: Attempt): Life {
  const { world, tell } = stage
  for (;;) {
    yield between(world, 3, 8) * HOUR
    const choices = AFTER[world.weather]
    const next = choices[Math.floor(roll(world) * choices.length)]!
    // Only sunny can follow itself; such a draw announces nothing and waits again.
    if (next === world.weather) continue
    world.weather = next
    tell(
      { kind: 'state', payload: { part: 'weather', operation: 'replace', key: null, payload: { weather: next } } },
      { everybody: true },
    )
    for (const me of Object.values(world.residents)) attempt(() => tellWeather(stage, me))
  }
}
