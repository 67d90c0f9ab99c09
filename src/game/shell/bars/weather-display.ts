import { reportDisplayGap } from '@/app/labels/display-gaps'
import { seasonLabel, weatherLabel } from '@/app/labels/enum-labels'
import type { GameConfig } from '@/game/core/stores/game-config'

type Tables = Pick<GameConfig, 'season_display' | 'weather_display'>

const ROOM = 6 // the top bar's space for weather and season, in Latin letters; a Chinese character takes two

const widthOf = (text: string): number => text.replace(/[\u2E80-\u9FFF\uF900-\uFAFF]/g, '..').length

function entryOf(config: Tables | null, table: keyof Tables, value: string) {
  const entry = config?.[table]?.[value]
  if (config && !entry) reportDisplayGap(`topbar.${table}`, value)
  return entry ?? { icon: '', short: value }
}

export function weatherDisplay(config: Tables | null, season: string, weather: string) {
  const { icon, short } = entryOf(config, 'weather_display', weather)
  const both = `${entryOf(config, 'season_display', season).short}·${short}`
  return {
    icon,
    text: widthOf(both) > ROOM ? short : both,
    title: `${seasonLabel(season)} · ${weatherLabel(weather)}`,
  }
}
