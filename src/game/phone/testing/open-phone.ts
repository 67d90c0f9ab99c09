/** For tests: opens the phone of the sample resident, with a fake backend whose answers the test chooses. */
import type { GameConfig } from '@/game/core/stores/game-config'
import { sampleSnapshot, STREET } from '@/game/core/testing/sample-snapshot'
import { openScriptedWorld } from '@/game/core/testing/scripted-world'
import { show } from '@/game/core/testing/show'
import type { RoleCore, RolePhoneState, StockQuote } from '@/game/core/world/records'
import { useUiStore } from '@/game/navigation/ui-store'
import { type LauncherId, PHONE_APP_IDS } from '@/ui-kit/registry/phone-apps'
import PhoneSheet from '../PhoneSheet.vue'

export const SAMPLE_APPS = PHONE_APP_IDS.map((id) => ({
  id,
  icon: `${id} icon`,
  title: `${id} app`,
  required_footprint: id === 'singer' ? id : null,
}))

interface Setting {
  answers?: Parameters<typeof openScriptedWorld>[0]
  config?: Partial<GameConfig>
  role?: Partial<RoleCore>
  quotes?: StockQuote[]
}

export const versioned =
  (payload: object, version: string | number = 'v1') =>
  () => ({ version, payload })

export const unchanged = () => new Response(null, { status: 304 })

export const slowly = (answer: () => unknown) => () =>
  new Promise((resolve) => setTimeout(() => resolve(answer()), 1000))

export async function openPhone(app: LauncherId, { answers, config, role, quotes = [] }: Setting = {}) {
  const world = await openScriptedWorld({
    '/config': () => ({
      scene_by_place: { [STREET]: 'residential_street' },
      job_postings: [],
      phone_apps: SAMPLE_APPS,
      ...config,
    }),
    ...answers,
  })
  const { viewer, market } = sampleSnapshot()
  const core = { ...viewer.core, ...role }
  await world.enter({ viewer: { ...viewer, core }, market: { ...market, quotes } })

  const ui = useUiStore()
  if (app !== 'home') ui.openScreen(`phone.${app}`)
  const { view: phone, press } = await show(PhoneSheet)

  const to = { operation: 'replace', key: 'mei' } as const
  return {
    ...world,
    ui,
    phone,
    press,
    textsOf: (selector: string) => phone.findAll(selector).map((element) => element.text()),
    screenId: () => phone.get('[data-screen-id]').attributes('data-screen-id'),
    tellRole: (changes: Partial<RoleCore>) =>
      world.tellState({ part: 'role_core', ...to, payload: { ...core, ...changes } }),
    tellPhone: (changes: Partial<RolePhoneState>) =>
      world.tellState({ part: 'role_phone', ...to, payload: { ...viewer.phone, ...changes } }),
  }
}
