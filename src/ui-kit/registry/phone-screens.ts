import { LAUNCHER_IDS, type LauncherId } from './phone-apps'
import { defineScreen, type ScreenContract, type ScreenEntry } from './screen-contract'

type PhoneAppScreenSpec = Pick<
  ScreenEntry,
  'label' | 'pattern' | 'modifiers' | 'segments' | 'stateModel' | 'scrollMode'
> &
  Partial<Pick<ScreenEntry, 'scrollOwner'>>

const phoneAppScreenSpecs: Record<Exclude<LauncherId, 'home'>, PhoneAppScreenSpec> = {
  comms: {
    label: 'communications',
    pattern: 'conversation',
    stateModel: 'collection',
    scrollMode: 'nested',
    scrollOwner: 'the messages',
    modifiers: ['segmented'],
    segments: [
      { id: 'sms', pattern: 'browse' },
      { id: 'contacts', pattern: 'browse' },
      { id: 'unitGroup', pattern: 'conversation' },
      { id: 'compoundGroup', pattern: 'conversation' },
    ],
  },
  requests: { label: 'pending requests', pattern: 'browse' },
  jobs: { label: 'job ads', pattern: 'browse', stateModel: 'collection', modifiers: ['filtered'] },
  bank: { label: 'bank', pattern: 'dashboard', stateModel: 'collection' },
  housing: {
    label: 'housing',
    pattern: 'dashboard',
    stateModel: 'collection',
    modifiers: ['segmented'],
    segments: [
      { id: 'public', pattern: 'dashboard' },
      { id: 'market', pattern: 'dashboard' },
    ],
  },
  delivery: {
    label: 'food delivery',
    pattern: 'dashboard',
    stateModel: 'collection',
    modifiers: ['segmented'],
    segments: [
      { id: 'menu', pattern: 'dashboard' },
      { id: 'shops', pattern: 'dashboard' },
      { id: 'orders', pattern: 'dashboard' },
    ],
  },
  shopping: {
    label: 'shopping',
    pattern: 'dashboard',
    stateModel: 'resource',
    modifiers: ['segmented'],
    segments: [
      { id: 'shops', pattern: 'dashboard' },
      { id: 'orders', pattern: 'dashboard' },
    ],
  },
  stocks: {
    label: 'stocks',
    pattern: 'dashboard',
    modifiers: ['segmented', 'filtered'],
    segments: [
      { id: 'portfolio', pattern: 'dashboard' },
      { id: 'market', pattern: 'browse' },
    ],
  },
  gacha: { label: 'card draws', pattern: 'dashboard' },
  my_business: {
    label: 'my business',
    pattern: 'dashboard',
    stateModel: 'resource',
    modifiers: ['segmented'],
    segments: [
      { id: 'overview', pattern: 'dashboard' },
      { id: 'menu', pattern: 'dashboard' },
      { id: 'stock', pattern: 'dashboard' },
      { id: 'staff', pattern: 'dashboard' },
    ],
  },
  singer: { label: 'the singer app', pattern: 'dashboard', stateModel: 'resource' },
  martial: {
    label: 'martial arts tournament',
    pattern: 'dashboard',
    stateModel: 'collection',
    modifiers: ['segmented'],
    segments: [
      { id: 'overview', pattern: 'dashboard' },
      { id: 'bracket', pattern: 'browse' },
    ],
  },
  news: {
    label: 'city news',
    pattern: 'browse',
    stateModel: 'collection',
    modifiers: ['segmented', 'paginated'],
    segments: [
      { id: 'bulletins', pattern: 'browse' },
      { id: 'newspaper', pattern: 'browse' },
      { id: 'campaigns', pattern: 'browse' },
    ],
  },
  moments: { label: 'moments feed', pattern: 'browse', stateModel: 'collection', modifiers: ['paginated'] },
}

export function phoneAppScreens(specs: Partial<typeof phoneAppScreenSpecs> = phoneAppScreenSpecs): ScreenContract[] {
  return LAUNCHER_IDS.filter((id) => id !== 'home').map((id) => {
    const spec = specs[id]
    if (!spec) throw new Error(`屏幕清单缺少手机 App: ${id}`)
    return defineScreen({
      id: `phone.${id}`,
      area: 'phone',
      shell: 'drilldown',
      parents: ['surface.phone'],
      navigationOwner: 'ui-store',
      scrollOwner: 'the surface body',
      ...spec,
    })
  })
}
