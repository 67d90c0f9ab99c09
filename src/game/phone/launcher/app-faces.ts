import type { LauncherId } from '@/ui-kit/registry/phone-apps'

export type TileId = Exclude<LauncherId, 'home'>

/** Each app's name on the launcher, and the colour that its icon lies on. */
export const APP_FACES: Record<TileId, { title: string; colour: string }> = {
  comms: { title: 'phone.sheet.launcher.comms', colour: 'green' },
  requests: { title: 'phone.sheet.launcher.requests', colour: 'red' },
  jobs: { title: 'phone.sheet.launcher.jobs', colour: 'blue' },
  bank: { title: 'phone.sheet.launcher.bank', colour: 'yellow' },
  housing: { title: 'phone.sheet.launcher.housing', colour: 'green' },
  delivery: { title: 'phone.sheet.launcher.delivery', colour: 'orange' },
  shopping: { title: 'phone.sheet.launcher.shopping', colour: 'red' },
  stocks: { title: 'phone.sheet.launcher.stocks', colour: 'blue' },
  gacha: { title: 'phone.sheet.launcher.gacha', colour: 'purple' },
  my_business: { title: 'phone.sheet.launcher.my_business', colour: 'green' },
  singer: { title: 'phone.sheet.launcher.singer', colour: 'purple' },
  martial: { title: 'phone.sheet.launcher.martial', colour: 'yellow' },
  news: { title: 'phone.sheet.launcher.news', colour: 'red' },
  moments: { title: 'phone.sheet.launcher.moments', colour: 'blue' },
}
