import { translate } from '@/app/messages/catalogue'
import type { TabItem } from '@/ui-kit/components/PxTabs.vue'

const LABELS = {
  basic: 'dossier.role.tab_basic',
  personality: 'dossier.role.tab_personality',
  memories: 'dossier.role.tab_memories',
  changes: 'dossier.role.tab_changes',
  rels: 'dossier.role.tab_rels',
}

export type DossierTab = keyof typeof LABELS

const tabsOf = (isOwn: boolean): DossierTab[] =>
  isOwn ? ['basic', 'personality', 'memories', 'changes', 'rels'] : ['basic', 'rels']

export const visibleTab = (isOwn: boolean, wanted: unknown): DossierTab =>
  tabsOf(isOwn).find((tab) => tab === wanted) ?? 'basic'

interface Waiting {
  tasks: number
  hasPersonalityChoice: boolean // the player still has the one chance to change the personality
}

export function tabItems(isOwn: boolean, { tasks, hasPersonalityChoice }: Waiting): TabItem[] {
  const badges: Partial<Record<DossierTab, number>> = { basic: tasks, personality: Number(hasPersonalityChoice) }
  return tabsOf(isOwn).map((id) => ({ id, label: translate(LABELS[id]), badge: badges[id], badgeTone: 'notice' }))
}
