/**
 * Usage events. Every event says where in the client it happened and who the player is. Frequent events are not sent,
 * but counted by the usage summary, if the browser supports that. Nothing is sent if no project is configured.
 * Functions here never throw. The analytics library loads after the first screen; until then events wait here.
 */
import type { Router } from 'vue-router'
import { fnv1a } from '@/app/format/text-hash'
import { templateApiPath } from '@/app/http/api-path'
import { isAdmin, isGuest, storedUserId } from '@/app/session/session-keys'
import { entryScriptSrc } from '@/app/start/version-reload'
import { loadCode } from '@/app/waiting/code-files'
import type { AnalyticsClient } from './analytics-client'
import { attributionProperties, captureAttribution } from './attribution'
import { setReportUser } from './crash-reports'
import { createDailyEntryLedger } from './daily-entry'
import { errorName } from './error-for-logs'
import { errorFingerprint } from './fingerprints'
import { lateLibrary } from './late-library'
import { clientPlatform, pageSetting } from './page-facts'
import { isPanelEvent, type PlayerMessageDetails, type Properties } from './usage-recorder'
import { startUsageMeasurement, type UsageMeasurement } from './usage-summary'

interface PersonProperties {
  is_admin?: boolean
  is_guest?: boolean
}

const { use, load } = lateLibrary<AnalyticsClient>('analytics')
let usage: UsageMeasurement | null = null
let router: Router | null = null
let userId: string | null = null
let personProperties: PersonProperties = {}
let surface: string | null = null
let pageFacts: Properties = {} // the library adds them to every event
const dailyEntries = createDailyEntryLedger()

/** Called once at start-up, after `initCrashReports`. */
export function initAnalytics(appRouter: Router): void {
  router = appRouter
  userId = storedUserId()
  personProperties = userId === null ? {} : { is_admin: isAdmin(), is_guest: isGuest() }
  setReportUser(userId)
  const projectKey = pageSetting('analytics-key', import.meta.env.VITE_ANALYTICS_KEY)
  const apiHost = pageSetting('analytics-host', import.meta.env.VITE_ANALYTICS_HOST)
  if (!projectKey || !apiHost) return
  const bundle = entryScriptSrc()
  const attribution = attributionProperties(captureAttribution(location)) // before the router changes the address
  pageFacts = { ...(bundle && { app_bundle: bundle }), platform: clientPlatform(), ...attribution }
  const visitor = userId
  load(() => startClient(projectKey, apiHost, visitor))
}

async function startClient(
  projectKey: string,
  apiHost: string,
  visitor: string | null, // the user when the page started; `changeUser` reports later ones
): Promise<AnalyticsClient> {
  const { startAnalyticsClient } = await loadCode(() => import('./analytics-client'))
  const started = startAnalyticsClient(projectKey, apiHost)
  started.register(pageFacts)
  if (visitor !== null) started.identify(visitor)
  if (navigator.locks) {
    usage = startUsageMeasurement({
      identity: () => ({
        distinctId: started.get_distinct_id(),
        context: {
          ...routeProperties(),
          ...(userId !== null && { user_id: userId }),
          ...pageFacts,
          $process_person_profile: userId !== null,
          $set: personProperties,
          $session_id: started.get_session_id(),
          $host: location.host,
        },
      }),
      isGame: () => router?.currentRoute.value.name === 'game',
      allowed: () => !started.has_opted_out_capturing(),
      apiHost,
      token: projectKey,
    })
    router?.afterEach(() => usage?.sync())
  }
  return started
}

const routeProperties = () => {
  const route = router?.currentRoute.value
  return {
    route_name: route?.name?.toString() ?? null,
    route_path: route?.matched.at(-1)?.path ?? templateApiPath(location.pathname),
    surface,
  }
}

const commonProperties = (properties: object): Properties => ({
  ...routeProperties(),
  ...(userId !== null && { user_id: userId }),
  is_guest: isGuest(),
  ...properties,
  $set: personProperties,
  analytics_version: 2,
})

const measurement = (of: AnalyticsClient) => (of.has_opted_out_capturing() ? null : usage)

function send(name: string, properties: Properties, timestamp: Date): void {
  use((to) => to.capture(name, { ...properties, usage_measurement: usage !== null }, { timestamp }))
}

export function trackEvent(name: string, properties: object = {}): void {
  const common = commonProperties(properties)
  const now = new Date()
  if (name === 'game.enter_succeeded') return sendDailyEntry(common, now)
  use((to) => {
    const counter = measurement(to)
    if (counter && isPanelEvent(name)) counter.panel(name, { ...properties })
    else send(name, common, now)
  })
}

/** Sends the event at most once a day for each user, even if several tabs are open. */
function sendDailyEntry(properties: Properties, timestamp: Date): void {
  const user = userId
  if (user === null) return
  const entry = { ...properties, distinct_id: user, entry_reporting: 'daily_first' }
  use((to) => {
    const capture = () =>
      to.capture('game.enter_succeeded', { ...entry, usage_measurement: usage !== null }, { timestamp }) !== undefined
    dailyEntries.capture(user, timestamp.getTime(), capture).catch(() => {})
  })
}

/** Sends the event for a share of the users, always the same ones, and for everybody who isn't signed in. */
export function trackSampled(name: string, properties: object = {}, rate = 0.1): void {
  const isSampled = userId === null || (fnv1a(`sample:${userId}`) % 10_000) / 10_000 < rate
  if (rate > 0 && isSampled) trackEvent(name, { ...properties, sample_rate: rate })
}

function changeUser(id: string | null, properties: PersonProperties, tell: (client: AnalyticsClient) => void): void {
  use(() => usage?.changeIdentity())
  userId = id
  personProperties = properties
  setReportUser(id)
  use(tell)
  use(() => usage?.sync())
}

/** Sets the user of all later events. Call it after a sign-in, a completed sign-up or a guest start. */
export function identifyUser(id: string | number, properties: PersonProperties = {}): void {
  const text = String(id)
  changeUser(text, properties, (to) => to.identify(text))
}

export function resetIdentity(): void {
  changeUser(null, {}, (to) => {
    to.reset()
    to.register(pageFacts) // the library forgets them together with the user
  })
}

export function setAnalyticsSurface(name: string | null): void {
  surface = name
}

/** Tells the usage summary whether the live city is visible. The summary counts the seconds for each layout. */
export function setFishTankState(isActive: boolean, layout: 'phone' | 'wide' = 'phone'): void {
  use(() => usage?.setFish(isActive, layout))
}

export function trackPlayerMessage(details: PlayerMessageDetails): void {
  const common = commonProperties(details)
  const now = new Date()
  use((to) => {
    const counter = measurement(to)
    if (counter) counter.message(details)
    else send('player.message_sent', common, now)
  })
}

export const errorDimensions = (error: unknown, stage: string) => ({
  error_class: errorName(error),
  error_stage: stage,
  error_fingerprint: errorFingerprint(error, stage),
})

const BUCKETS = [
  [0, 'empty'],
  [10, '1-10'],
  [50, '11-50'],
  [100, '51-100'],
  [200, '101-200'],
] as const

export const messageLengthBucket = (text: string): string =>
  BUCKETS.find(([longest]) => text.trim().length <= longest)?.[1] ?? '201+'
