/** For tests: opens Mei's dossier, or a neighbour's, with a fake backend whose answers the test defines. */
import { onTestFinished } from 'vitest'
import type { RoleProfile } from '@/app/api/dossier'
import { samplePresence, sampleSnapshot, STREET } from '@/game/core/testing/sample-snapshot'
import { openScriptedWorld, wait } from '@/game/core/testing/scripted-world'
import { show } from '@/game/core/testing/show'
import type { RoleCore } from '@/game/core/world/records'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import { useUiStore } from '@/game/navigation/ui-store'
import RoleDossier from '../RoleDossier.vue'

/**
 * Key of the profile answer in the fake backend; a test uses it in its answers to replace the
 * default profile.
 */
export const PROFILE = '/game/role-profile'

/**
 * The changes are spread last, so a test names just the fields it cares about.
 */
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

interface Setting {
  roleId?: string
  core?: Partial<RoleCore>
  canOperate?: boolean
  answers?: Parameters<typeof openScriptedWorld>[0]
}

export async function openDossier({ roleId = 'mei', core, canOperate = true, answers }: Setting = {}) {
  // Storage can outlive a single test, so it is emptied before the world opens.
  localStorage.clear()
  const world = await openScriptedWorld({
    '/config': () => ({
      scene_by_place: { [STREET]: 'residential_street' },
      job_postings: [],
      proficiency_exp_thresholds: { fishing: { apprentice: 100 }, cooking: { apprentice: 100 } },
    }),
    // By default the name is the requested id in capitals, so "bo" becomes "BO". The test's
    // answers come afterwards and replace a whole route: a custom '/config' must bring its own
    // thresholds.
    [PROFILE]: ({ role_id = '' }) => sampleProfile(role_id.toUpperCase()),
    ...answers,
  })
  const { viewer } = sampleSnapshot()
  // The given core fields are laid over the sample viewer's core, leaving its other fields intact.
  await world.enter({ can_operate: canOperate, viewer: { ...viewer, core: { ...viewer.core, ...core } } })
  const [ui, notify] = [useUiStore(), useNotifyStore()]
  // The store takes null for the viewer's own dossier, whereas the component below receives the id
  // in both cases.
  ui.openRoleProfile(roleId === 'mei' ? null : roleId)

  onTestFinished(async () => void (await wait(6000))) // until the toasts have disappeared
  const { view: dossier, press } = await show(RoleDossier, { roleId })

  // Searches the current buttons at each call and returns the first whose text contains the words,
  // or undefined.
  const button = (words: string) => dossier.findAll('button').find((one) => one.text().includes(words))
  return {
    ...world,
    ui,
    dossier,
    button,
    // A function, so that it reads the toasts present at the time of the call.
    toasts: () => notify.toasts.map(({ text, tone }) => `${tone}: ${text}`),
    press,
  }
}
