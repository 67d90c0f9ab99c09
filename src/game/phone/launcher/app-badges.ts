import { computed } from 'vue'
import { useBulletinStore } from '@/game/core/stores/bulletin-store'
import { useGameStore } from '@/game/core/stores/game-store'
import type { TileId } from './app-faces'

interface Badge {
  badge?: number | boolean // true: a dot
  badgeTone?: 'notice'
}

export function useAppBadges() {
  const [game, bulletins] = [useGameStore(), useBulletinStore()]
  return computed((): Partial<Record<TileId, Badge>> => ({
    comms: { badge: game.phone?.sms?.total_unread_count },
    requests: { badge: game.role?.pending_relationship_requests?.length, badgeTone: 'notice' },
    delivery: { badge: game.phone?.delivery?.active_order_count, badgeTone: 'notice' },
    news: { badge: bulletins.unreadCount > 0 },
  }))
}
