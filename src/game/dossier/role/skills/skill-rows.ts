/*
 * Turns a role's skill records into display rows and condenses the best two into one line of text.
 * Both need the experience thresholds from the config.
 */
import { proficiencyLevelLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { GameConfig } from '@/game/core/stores/game-config'
import type { ViewerRole } from '@/game/core/world/viewer-state'
import { formatExp, standingOf } from './ladder'
import { skillPresentation } from './skill-presentation'

type Role = Pick<ViewerRole, 'life_skill_proficiency'>
type Config = Pick<GameConfig, 'proficiency_exp_thresholds'> | null

export function skillRows({ life_skill_proficiency: skills }: Role, config: Config) {
  // Thrown even for a role without skills, so callers must wait until the config is loaded.
  if (!config?.proficiency_exp_thresholds) throw new Error('游戏配置缺少 proficiency_exp_thresholds')
  return Object.entries(skills ?? {}).map(([key, proficiency]) => {
    const standing = standingOf(key, proficiency, config)
    const { level, next, remaining } = standing
    const nextText = next
      ? translate('dossier.role.skill_next', { n: formatExp(remaining), level: proficiencyLevelLabel(next) })
      : translate('dossier.role.skill_maxed')
    // The standing is spread last, so its fields would win over presentation fields of the same
    // name.
    return { key, ...skillPresentation(key), ...standing, levelLabel: proficiencyLevelLabel(level), nextText }
  })
}

/**
 * Joining no rows gives an empty string, which is falsy, so the text for having no skills replaces
 * it.
 */
export const topSkillsText = (role: Role, config: Config): string =>
  skillRows(role, config)
    .sort((a, b) => b.levelNumber - a.levelNumber || b.exp - a.exp)
    .slice(0, 2)
    .map(({ label, levelLabel }) => `${label} ${levelLabel}`)
    .join(translate('dossier.list_sep')) || translate('dossier.role.skills_empty')
