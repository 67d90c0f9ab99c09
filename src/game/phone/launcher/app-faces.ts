import type { LauncherId } from '@/ui-kit/registry/phone-apps'

export type TileId = Exclude<LauncherId, 'home'>

/** An app's tile, and its header's colours. For most apps, the header's title and icon are in the backend's config. */
interface AppFace {
  title: string // text key of the app's name on the launcher
  colour: string // of the app's tile and header
  /** The border below the app's header. Without one, the header isn't coloured, either. */
  trim?: 'awning' | 'lights' | 'bricks' | 'rules' | 'ticks'
}

export const APP_FACES: Record<TileId, AppFace> = {
  comms: { title: 'phone.sheet.launcher.comms', colour: 'green', trim: 'rules' },
  requests: { title: 'phone.sheet.launcher.requests', colour: 'red', trim: 'ticks' },
  jobs: { title: 'phone.sheet.launcher.jobs', colour: 'blue', trim: 'rules' },
  bank: { title: 'phone.sheet.launcher.bank', colour: 'yellow', trim: 'rules' },
  housing: { title: 'phone.sheet.launcher.housing', colour: 'green', trim: 'bricks' },
  delivery: { title: 'phone.sheet.launcher.delivery', colour: 'orange', trim: 'awning' },
  shopping: { title: 'phone.sheet.launcher.shopping', colour: 'red', trim: 'awning' },
  stocks: { title: 'phone.sheet.launcher.stocks', colour: 'blue', trim: 'ticks' },
  gacha: { title: 'phone.sheet.launcher.gacha', colour: 'purple', trim: 'awning' },
  my_business: { title: 'phone.sheet.launcher.my_business', colour: 'green', trim: 'awning' },
  singer: { title: 'phone.sheet.launcher.singer', colour: 'purple', trim: 'lights' },
  martial: { title: 'phone.sheet.launcher.martial', colour: 'yellow', trim: 'lights' },
  news: { title: 'phone.sheet.launcher.news', colour: 'red', trim: 'rules' },
  moments: { title: 'phone.sheet.launcher.moments', colour: 'blue' },
}
