import type { BodyState } from '@/game/core/world/role-details'
import type { Vitals } from '../records'

export const moodLevel = (mood: number) => (mood >= 70 ? 'good' : mood >= 35 ? 'normal' : 'low')

export const bodyState = ({ satiety, stamina, mood, ailing, ...last }: Vitals, today: number): BodyState => ({
  full_degree: satiety,
  stamina,
  mood_score: mood,
  mood_level: moodLevel(mood),
  sick_state: ailing?.sick_state ?? null,
  injury: ailing?.injury ?? null,
  days_without_bath: Math.max(0, today - last.bathedOn),
  bathed_today: last.bathedOn >= today,
  days_without_exercise: Math.max(0, today - last.exercisedOn),
  exercised_today: last.exercisedOn >= today,
  went_outdoors_today: last.outdoorsOn >= today,
})

const DRUNK = ['sober', 'tipsy', 'tipsy', 'drunk', 'drunk']

export const drunkenness = ({ glasses }: Vitals): string => DRUNK[glasses] ?? 'wasted'
