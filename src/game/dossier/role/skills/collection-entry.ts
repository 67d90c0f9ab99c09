import { translate } from '@/app/messages/catalogue'
import type { GameConfig, ItemTemplate } from '@/game/core/stores/game-config'
import type { ViewerRole } from '@/game/core/world/viewer-state'
import { fishingProgressText, namesIn, summarizeFishingLog } from '../../assets/collection/fishing-log'

export interface CollectionEntry {
  icon: string
  title: string
  meta: string
  screenId: string
}

interface Content {
  config: GameConfig | null
  items: Record<string, ItemTemplate>
}

/** Returns the link from a skill to the list of its results, such as songs. Null if the skill has no such list. */
export function collectionEntryOf(skill: string, role: ViewerRole, { config, items }: Content): CollectionEntry | null {
  switch (skill) {
    case 'fishing': {
      const log = summarizeFishingLog(config, role, namesIn(items))
      const meta = log.unlocked ? fishingProgressText(log) : translate('assets.collection.fishing_locked')
      const title = translate('dossier.role.section_fishing_log')
      return { icon: '🎣', title, meta, screenId: 'assets.fishing-log-detail' }
    }
    case 'singing': {
      const [title, meta] = [translate('phone.singer.songs'), translate('phone.singer.materials')]
      return { icon: 'songbook', title, meta, screenId: 'assets.songs-detail' }
    }
    case 'cooking': {
      const [title, meta] = [
        translate('phone.restaurant.signature_title'),
        translate('dossier.role.recipes_entry_meta'),
      ]
      return { icon: '🍳', title, meta, screenId: 'assets.recipes-detail' }
    }
    default:
      return null
  }
}
