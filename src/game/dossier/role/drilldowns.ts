import { computed } from 'vue'
import { translate } from '@/app/messages/catalogue'
import type { RoleDetail } from '@/game/navigation/pages-and-tabs'
import { useUiStore } from '@/game/navigation/ui-store'
import { skillPresentation } from './skills/skill-presentation'

export const DRILLDOWN_SCREENS: Record<RoleDetail['kind'], string> = {
  skill: 'role.skill-detail',
  attributes: 'role.attributes-detail',
  work: 'role.work-detail',
  skills: 'role.skills-detail',
}

const TITLES = {
  attributes: 'dossier.role.row_attributes',
  work: 'dossier.role.tab_work',
  skills: 'dossier.role.section_skills',
}

export function drilldownTitle(detail: RoleDetail | null): string {
  if (!detail) return ''
  return detail.kind === 'skill' ? skillPresentation(detail.skillKey).label : translate(TITLES[detail.kind])
}

/** `detail` is the dossier's open subpage. It is null if the resident isn't the player's, whatever the URL says. */
export function useDrilldown(isOwn: () => boolean) {
  const ui = useUiStore()
  return {
    detail: computed(() => (isOwn() ? ui.roleDetail : null)),
    open(wanted: RoleDetail): void {
      ui.openScreen(DRILLDOWN_SCREENS[wanted.kind], wanted.kind === 'skill' ? { skillKey: wanted.skillKey } : {})
    },
  }
}
