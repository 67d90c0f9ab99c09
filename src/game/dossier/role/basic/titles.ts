/*
 * Shows the first three titles by label and counts the rest as one last tag.
 */
import { roleTitleLabel } from '@/game/core/world/role-title'

const TITLES_SHOWN = 3

export function titleTags(titles: readonly string[]): string[] {
  const shown = titles.slice(0, TITLES_SHOWN).map(roleTitleLabel)
  return titles.length > TITLES_SHOWN ? [...shown, `+${titles.length - TITLES_SHOWN}`] : shown
}
