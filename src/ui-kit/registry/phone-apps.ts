/**
 * The phone's apps, in the order of its launcher. `checkedPhoneApps` throws if the backend's config lists other apps or
 * another order.
 */
export const PHONE_APP_IDS = Object.freeze([
  'jobs',
  'bank',
  'housing',
  'delivery',
  'shopping',
  'stocks',
  'gacha',
  'my_business',
  'singer',
  'martial',
  'news',
  'moments',
] as const)

/** The launcher itself (`home`), and everything that it opens. `comms` is the messages. */
export const LAUNCHER_IDS = Object.freeze(['home', 'comms', 'requests', ...PHONE_APP_IDS] as const)

export type PhoneAppId = (typeof PHONE_APP_IDS)[number]
export type LauncherId = (typeof LAUNCHER_IDS)[number]

/** Leaves out apps whose activity, for example singing, the resident has never tried. */
export function filterAppsByFootprint<App extends { required_footprint?: string | null }>(
  apps: readonly App[],
  footprints: Readonly<Record<string, unknown>>,
): App[] {
  return apps.filter(({ required_footprint: key }) => key == null || Object.hasOwn(footprints, key))
}
