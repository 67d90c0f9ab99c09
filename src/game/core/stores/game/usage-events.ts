import { trackEvent } from '@/app/telemetry/analytics'
import type { GameTime } from '../../world/records'

export type TrackWorldEvent = (name: string, properties: Record<string, unknown>) => void

export function createWorldEvents(subject: {
  worldId(): string | null
  roleId(): string | null
  gameTime(): GameTime | null
}): TrackWorldEvent {
  return (name, properties) => {
    const time = subject.gameTime()
    trackEvent(name, {
      world_id: subject.worldId(),
      role_id: subject.roleId(),
      game_day_number: time?.day_number ?? null,
      game_current_datetime: time?.current_datetime ?? null,
      game_clock: time?.modern_time ?? null,
      game_hour: /^\d\d(?=:)/.test(time?.modern_time ?? '') ? Number.parseInt(time?.modern_time ?? '', 10) : null,
      game_day_of_week: time?.day_of_week_name ?? null,
      ...properties,
    })
  }
}
