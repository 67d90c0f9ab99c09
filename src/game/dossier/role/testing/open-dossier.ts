/** For tests: Mei's dossier, or a neighbour's, in a world that says only what the test tells it to. */
import { mount } from '@vue/test-utils'
import { onTestFinished } from 'vitest'
import type { RoleProfile } from '@/app/api/dossier'
import '@/app/testing/all-texts'
import { samplePresence, sampleSnapshot, STREET } from '@/game/core/testing/sample-snapshot'
import { openScriptedWorld, wait } from '@/game/core/testing/scripted-world'
import type { RoleCore } from '@/game/core/world/records'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import { useUiStore } from '@/game/navigation/ui-store'
import RoleDossier from '../RoleDossier.vue'

export const PROFILE = '/game/role-profile'

export const sampleProfile = (name: string, changes: Partial<RoleProfile> = {}): RoleProfile => ({
  name,
  gender: 'male',
  appearance: samplePresence(name).appearance,
  condition: 'working',
  mood_level: 'good',
  relation_to_viewer: '',
  job_title: null,
  home_name: null,
  bonds: [],
  familiar_contacts: [],
  ...changes,
})

/** An answer that the test gives when it likes. */
export function held() {
  let give: (answer: unknown) => void
  const answer = new Promise((resolve) => (give = resolve))
  return {
    answer: () => answer,
    async give(body: unknown): Promise<void> {
      give(body)
      await wait()
    },
  }
}

interface Setting {
  roleId?: string
  core?: Partial<RoleCore>
  answers?: Parameters<typeof openScriptedWorld>[0]
}

export async function openDossier({ roleId = 'mei', core, answers }: Setting = {}) {
  const world = await openScriptedWorld({
    '/config': () => ({
      scene_by_place: { [STREET]: 'residential_street' },
      job_postings: [],
      proficiency_exp_thresholds: { fishing: { apprentice: 100 } },
    }),
    [PROFILE]: ({ role_id = '' }) => sampleProfile(role_id.toUpperCase()),
    ...answers,
  })
  const { viewer } = sampleSnapshot()
  await world.enter({ viewer: { ...viewer, core: { ...viewer.core, ...core } } })
  const [ui, notify] = [useUiStore(), useNotifyStore()]
  ui.openRoleProfile(roleId === 'mei' ? null : roleId)

  const dossier = mount(RoleDossier, {
    props: { roleId, managedNavigation: true },
    global: { stubs: { PixelPortrait: true, PixelFullBody: true } },
  })
  onTestFinished(async () => {
    if (dossier.exists()) dossier.unmount()
    await wait(6000) // toasts leave, and Vue stops waiting for the developers' tools
  })
  await wait()

  const button = (words: string) => dossier.findAll('button').find((one) => one.text().includes(words))
  return {
    ...world,
    ui,
    dossier,
    button,
    toasts: () => notify.toasts.map(({ text, tone }) => `${tone}: ${text}`),
    async press(words: string): Promise<void> {
      const found = button(words)
      if (!found) throw new Error(`No button says ${words}: ${dossier.text()}`)
      await found.trigger('click')
      await wait()
    },
  }
}
