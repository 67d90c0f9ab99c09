/*
 * Sorts recipes into groups by the level they require, ready for a list of collapsible sections.
 * Groups come out in ascending level order, and defaultOpenLevel depends on that order to pick the
 * one to expand.
 */
import { dotted } from '@/app/format/dotted'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { proficiencyLevelLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { RecipeTemplate } from '@/game/core/stores/game-config'
import { proficiencyLadder } from './ladder'

interface RecipeGroup {
  level: number
  title: string
  unlocked: boolean
  recipes: RecipeTemplate[]
}

/**
 * Level numbers count from 1 while the ladder is indexed from 0, so 2 reads index 1. A number
 * beyond the ladder is reported and still gets a numeric label, such as "Level 7".
 */
function requiredLevelLabel(n: number): string {
  if (n === 0) return translate('dossier.job_posting.no_threshold')
  const level = proficiencyLadder[n - 1]
  if (!level) reportDisplayGap('skill.recipe_required_level', n)
  return level ? proficiencyLevelLabel(level) : translate('dossier.skill.level_n', { n })
}

export function recipeGroups(all: readonly RecipeTemplate[], levelNumber: number): RecipeGroup[] {
  const levels = [...new Set(all.map((recipe) => recipe.required_proficiency_level))].sort((a, b) => a - b)
  return levels.map((level) => {
    const recipes = all.filter((recipe) => recipe.required_proficiency_level === level)
    const unlocked = levelNumber >= level
    const title = dotted(
      requiredLevelLabel(level),
      unlocked ? translate('dossier.skill.recipe_group_craftable') : translate('dossier.skill.recipe_group_locked'),
      translate('dossier.skill.recipe_group_count', { n: recipes.length }),
    )
    return { level, title, unlocked, recipes }
  })
}

/**
 * The last unlocked group is the highest one reached: with groups 0, 1, 3, 4 and level 2 it is 1.
 * If all are locked, the lowest opens; without groups the result is null.
 */
export const defaultOpenLevel = (groups: readonly RecipeGroup[]): number | null =>
  (groups.filter(({ unlocked }) => unlocked).at(-1) ?? groups[0])?.level ?? null

export function equipmentOf({ required_equipment: equipment }: RecipeTemplate): { icon: string; text: string } {
  if (equipment === 'stove') return { icon: 'fire', text: translate('dossier.skill.equipment_stove') }
  // Equipment that is merely absent gets the fallback unreported.
  if (equipment) reportDisplayGap('skill.cooking_equipment', equipment)
  return { icon: 'category', text: translate('dossier.skill.equipment_fallback') }
}
