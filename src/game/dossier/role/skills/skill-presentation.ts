/*
 * Supplies the icon, name and introduction of a skill. The map stores message keys, and
 * skillPresentation translates them on every call, so the texts follow the locale in force at that
 * moment.
 */
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { translate } from '@/app/messages/catalogue'

/**
 * In the map, label and intro are message keys; in the result of skillPresentation they are
 * display text. The type is the same for both, so entries read directly from the map still need
 * translating.
 */
interface SkillPresentation {
  icon: string
  label: string
  intro: string
}

// prettier-ignore
export const skillPresentations: ReadonlyMap<string, SkillPresentation> = new Map([
  ['singing', { icon: 'singer', label: 'dossier.skills.singing_label', intro: 'dossier.skills.singing_intro' }],
  ['cooking', { icon: 'cooking', label: 'dossier.skills.cooking_label', intro: 'dossier.skills.cooking_intro' }],
  ['fitness', { icon: 'gym', label: 'dossier.skills.fitness_label', intro: 'dossier.skills.fitness_intro' }],
  ['programming', { icon: 'computer', label: 'dossier.skills.programming_label', intro: 'dossier.skills.programming_intro' }],
  ['service', { icon: 'store', label: 'dossier.skills.service_label', intro: 'dossier.skills.service_intro' }],
  ['farming', { icon: 'farm', label: 'dossier.skills.farming_label', intro: 'dossier.skills.farming_intro' }],
  ['taming', { icon: 'heart', label: 'dossier.skills.taming_label', intro: 'dossier.skills.taming_intro' }],
  ['fishing', { icon: 'fishing', label: 'dossier.skills.fishing_label', intro: 'dossier.skills.fishing_intro' }],
  ['medical', { icon: 'medical', label: 'dossier.skills.medical_label', intro: 'dossier.skills.medical_intro' }],
  ['tailoring', { icon: 'tailoring', label: 'dossier.skills.tailoring_label', intro: 'dossier.skills.tailoring_intro' }],
  ['bartending', { icon: 'cocktail_shaker', label: 'dossier.skills.bartending_label', intro: 'dossier.skills.bartending_intro' }],
])

/**
 * An unknown skill does not fail: it is reported and shown with a star and its raw key as the
 * name. A new skill therefore needs a map entry and both of its texts.
 */
export function skillPresentation(skill: string): SkillPresentation {
  const known = skillPresentations.get(skill)
  if (known) return { icon: known.icon, label: translate(known.label), intro: translate(known.intro) }
  reportDisplayGap('skill.presentation', skill)
  return { icon: 'star', label: skill, intro: '' }
}
