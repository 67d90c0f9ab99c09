/** The almanac's articles. They are long, so they stand apart from the catalogue and come only with an entry's page. */
import type { WikiEntryId } from '@/game/core/world/wiki-categories'

/**
 * True to what the screens show; prices, hours and limits are the backend's, and are not stated. A tab, a button or an
 * app goes by its name on the screen, as `Assets › My Home` or 「我的家」: a test looks those up.
 */
export interface Article {
  body: string[] // paragraphs; `{wageSupport}` stands for the config's words on it
  you?: string // what the player can do
  facts: [label: string, value: string][]
}

export type Articles = Record<WikiEntryId, Article>
