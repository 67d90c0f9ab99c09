import { reportDisplayGap } from '@/app/labels/display-gaps'
import type { EnumValue } from '@/app/labels/enum-labels'

const ICONS: Record<EnumValue<'RoleEventGroup'>, string> = {
  relationship: '❤',
  work: '💼',
  money: '💰',
  body: '🩺',
  skill: '✨',
  routine: '🌅',
  housing: '🏠',
  justice: '🚔',
  medical: '🏥',
  player: '🎁',
  phone: '📱',
  safety: '⚠',
  achievement: '🏆',
  hardship: '🥀',
  mood: '💭',
}

const roleEventIcons: ReadonlyMap<string, string> = new Map(Object.entries(ICONS))

export function roleEventIcon(group: string): string {
  const icon = roleEventIcons.get(group)
  if (!icon) reportDisplayGap('role_event_icon', group)
  return icon ?? ''
}
