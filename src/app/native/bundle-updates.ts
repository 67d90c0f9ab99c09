/** Updates the client in the native shell: looks for a newer bundle on the game server, and switches to it. */
import type { CapacitorUpdaterPlugin } from '@capgo/capacitor-updater'
import { requestWithLimit } from '@/app/http/other-requests'
import type { BootFailure, BootProgress } from '@/app/native/update-screen'
import { untilQuiet } from '@/app/http/running-requests'
import { untilResting } from '@/app/sending/untouched-screen'
import { registerBundleRecovery } from '@/app/start/version-reload'
import { trackEvent } from '@/app/telemetry/analytics'
import { errorText } from '@/app/telemetry/error-for-logs'
import { loadLateLibrariesNow } from '@/app/telemetry/late-library'
import { shellPlugin, untilStalled } from '@/app/waiting/shell-calls'
import { isNativeApp, nativeBuildNumber, onAppStateChange, type Platform, platformName, serverOrigin } from './shell'

/** The newest bundle of client code, as the server describes it. */
export interface BundleManifest {
  bundle_id: string
  min_native_build: number
  min_android_build?: number // without it the bundle is not for Android
  entry_src: string
  zip_path: string
  sha256: string
  bytes: number
  built_at: string
}

/** A bundle that the shell's updater has downloaded. */
export interface Bundle {
  id: string // given by the updater
  version: string // the manifest's bundle_id
  status: string
}

type BundleCheckOutcome =
  'no_bundle_on_server' | 'native_too_old' | 'up_to_date' | 'skipped_failed' | 'queued_existing' | 'downloaded'

type Stage = BootProgress['stage']
type OnStage = (stage: Stage, percent?: number) => void

export interface BundleUpdater {
  runningBundleId(): string
  nativeBuild(): number
  platform(): Platform
  fetchManifest(): Promise<BundleManifest | null>
  listBundles(): Promise<Bundle[]>
  download(manifest: BundleManifest, onPercent: (percent: number) => void): Promise<Bundle>
  queueNext(bundle: Bundle): Promise<void>
}

export class AppBundleStartupError extends Error {
  override name = 'AppBundleStartupError'
  constructor(readonly reason: BootFailure) {
    super(`App bundle startup blocked: ${reason}`)
  }
}

const SLOW_MS = 30_000
const MANIFEST_MS = 60_000 // long, because the boot screen offers a reload after `SLOW_MS`
const RECOVERY_WAIT_MS = 30_000
const PENDING_APPLY = 'app_bundle_pending_apply'

const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null
const isBuild = (value: unknown): value is number => Number.isInteger(value) && Number(value) >= 1

export function parseBundleManifest(value: unknown): BundleManifest {
  if (!isRecord(value)) throw new Error('热更新清单不是对象')
  const { bytes, min_native_build, min_android_build } = value
  if (typeof bytes !== 'number' || !(bytes > 0)) throw new Error('热更新清单 bytes 无效')
  if (!isBuild(min_native_build)) throw new Error('热更新清单 min_native_build 无效')
  if (min_android_build !== undefined && !isBuild(min_android_build))
    throw new Error('热更新清单 min_android_build 无效')
  const text = (field: string): string => {
    const content = value[field]
    if (typeof content !== 'string' || !content) throw new Error(`热更新清单缺少 ${field}`)
    return content
  }
  const manifest = {
    bytes,
    min_native_build,
    min_android_build,
    bundle_id: text('bundle_id'),
    entry_src: text('entry_src'),
    zip_path: text('zip_path'),
    sha256: text('sha256'),
    built_at: text('built_at'),
  }
  if (manifest.zip_path !== `/app-bundle/${manifest.bundle_id}.zip`)
    throw new Error(`热更新清单 zip_path 与 bundle_id 不符：${manifest.zip_path}`)
  return manifest
}

const CapacitorUpdater = shellPlugin<CapacitorUpdaterPlugin>('CapacitorUpdater', {
  limitMs: 60_000, // more than usual: without this plugin, the game can't start
  waitsFor: { download: 'progress' },
})

let queuedVersion: string | null = null // the `bundle_id` that the next reload starts

const bundleUpdaterAdapter: BundleUpdater = {
  runningBundleId() {
    const id = document.querySelector<HTMLMetaElement>('meta[name=app-bundle-id]')?.content ?? ''
    if (!/^b-[0-9a-f]{16}$/.test(id)) throw new Error(`页面缺少合法的 app-bundle-id meta：${id || '(空)'}`)
    return id
  },
  nativeBuild: nativeBuildNumber,
  platform: platformName,
  fetchManifest: () =>
    requestWithLimit(
      `${serverOrigin()}/app-bundle/manifest.json`,
      { limitMs: MANIFEST_MS, cache: 'no-store' },
      async (answer) => {
        if (answer.status === 404) return null
        if (!answer.ok) throw new Error(`热更新清单请求失败：${answer.status}`)
        return parseBundleManifest(await answer.json())
      },
    ),
  listBundles: async () => (await CapacitorUpdater.list()).bundles,
  async download({ bundle_id: version, zip_path, sha256: checksum }, onPercent) {
    let noteProgress = () => {}
    const progress = await CapacitorUpdater.addListener('download', ({ bundle, percent }) => {
      if (bundle.version !== version) return
      noteProgress()
      onPercent(percent)
    })
    return untilStalled((moved) => {
      noteProgress = moved
      return CapacitorUpdater.download({ url: serverOrigin() + zip_path, version, checksum })
    }).finally(() => void progress.remove())
  },
  async queueNext({ id, version }) {
    await CapacitorUpdater.next({ id })
    queuedVersion = version
  },
}

export async function runBundleCheck(updater: BundleUpdater, onStage?: OnStage): Promise<BundleCheckOutcome> {
  onStage?.('checking')
  const manifest = await updater.fetchManifest()
  if (!manifest) return 'no_bundle_on_server'
  const leastBuild = updater.platform() === 'android' ? manifest.min_android_build : manifest.min_native_build
  if (leastBuild === undefined) return 'no_bundle_on_server'
  if (leastBuild > updater.nativeBuild()) return 'native_too_old'
  if (manifest.bundle_id === updater.runningBundleId()) return 'up_to_date'
  const copies = (await updater.listBundles()).filter(({ version }) => version === manifest.bundle_id)
  if (copies.some(({ status }) => status === 'error')) return 'skipped_failed' // this bundle has failed to start before
  const ready = copies.find(({ status }) => status === 'success' || status === 'pending')
  if (!ready) onStage?.('downloading', 0)
  const next = ready ?? (await updater.download(manifest, (percent) => onStage?.('downloading', percent)))
  onStage?.('installing')
  await updater.queueNext(next)
  return ready ? 'queued_existing' : 'downloaded'
}

type Trigger = 'launch' | 'resume' | 'recover'

let check: Promise<BundleCheckOutcome | null> | null = null

const checkBundle = (trigger: Trigger, onStage?: OnStage): Promise<BundleCheckOutcome | null> =>
  (check ??= loggedCheck(trigger, onStage).finally(() => (check = null)))

async function loggedCheck(trigger: Trigger, onStage?: OnStage): Promise<BundleCheckOutcome | null> {
  try {
    const outcome = await runBundleCheck(bundleUpdaterAdapter, onStage)
    const running_bundle = bundleUpdaterAdapter.runningBundleId()
    console.info(`[app-bundle] ${trigger}: ${outcome}（running ${running_bundle}）`)
    trackEvent('app.bundle_update_checked', { trigger, outcome, running_bundle })
    return outcome
  } catch (error) {
    const message = errorText(error)
    console.warn(`[app-bundle] ${trigger} 失败：${message}`)
    trackEvent('app.bundle_update_failed', { trigger, message })
    return null
  }
}

const hasQueued = (outcome: BundleCheckOutcome | null) => outcome === 'downloaded' || outcome === 'queued_existing'

async function reloadIntoQueuedBundle(): Promise<void> {
  if (!queuedVersion) throw new Error('No queued app bundle to reload')
  await loadLateLibrariesNow() // else the reload would lose the events that wait for these libraries
  localStorage.setItem(PENDING_APPLY, queuedVersion)
  await CapacitorUpdater.reload()
}

/** Returns the id of the bundle that the last reload should have started, if it didn't. */
function checkPendingBundleApply(): string | null {
  const target = localStorage.getItem(PENDING_APPLY)
  if (!target) return null
  localStorage.removeItem(PENDING_APPLY)
  const running_bundle = bundleUpdaterAdapter.runningBundleId()
  if (target === running_bundle) {
    trackEvent('app.bundle_update_applied', { trigger: 'reload', running_bundle })
    return null
  }
  const message = `reload 后仍在 ${running_bundle}，目标 ${target}`
  trackEvent('app.bundle_update_failed', { trigger: 'reload', message })
  return target
}

/**
 * Returns a function that looks for a newer bundle and switches to it. That function resolves to true if it switches.
 * If the check takes longer than `waitMs`, that function resolves to false, but the switch may still happen later.
 */
export function createBundleRecovery(
  check: () => Promise<BundleCheckOutcome | null>,
  reload: () => Promise<void>,
  waitMs: number,
): () => Promise<boolean> {
  let switching: Promise<boolean> | null = null

  async function switchBundle(): Promise<boolean> {
    try {
      await reload()
      return true
    } catch (error) {
      const message = errorText(error)
      console.warn(`[app-bundle] 切换新包失败：${message}`)
      trackEvent('app.bundle_update_failed', { trigger: 'recover', message })
      switching = null
      return false
    }
  }

  return async () => {
    if (switching) return switching
    let timer: ReturnType<typeof setTimeout> | undefined
    const tooLate = new Promise<{ switched: false }>((resolve) => {
      timer = setTimeout(resolve, waitMs, { switched: false })
    })
    const checked = check().then(
      (outcome) => ({ switched: hasQueued(outcome) && (switching ??= switchBundle()) }),
      () => ({ switched: false }),
    )
    const { switched } = await Promise.race([checked, tooLate])
    clearTimeout(timer)
    return switched
  }
}

const recoverBundle = createBundleRecovery(
  () => checkBundle('recover'),
  () => untilQuiet(untilResting).then(reloadIntoQueuedBundle),
  RECOVERY_WAIT_MS,
)
registerBundleRecovery(recoverBundle)

const STAGE_FAILURES: Record<Stage, BootFailure> = {
  checking: 'unavailable',
  downloading: 'download_failed',
  installing: 'install_failed',
}

/** Runs before the first screen opens. Checks whether the running bundle is the newest, and switches to a newer one. */
export async function runBundleStartupGate(
  onProgress: (progress: BootProgress) => void,
): Promise<'ready' | 'reloading'> {
  let stage: Stage = 'checking'
  let percent: number | null = null
  let slowTimer: ReturnType<typeof setTimeout> | undefined

  const report: OnStage = (newStage, newPercent) => {
    const whole = newPercent === undefined ? null : Math.min(100, Math.max(0, Math.trunc(newPercent)))
    if (slowTimer && newStage === stage && whole === percent) return
    stage = newStage
    percent = whole
    clearTimeout(slowTimer)
    onProgress({ stage, percent, slow: false })
    slowTimer = setTimeout(() => onProgress({ stage, percent, slow: true }), SLOW_MS)
  }

  try {
    report('checking')
    await CapacitorUpdater.notifyAppReady()
    const ineffective = checkPendingBundleApply()
    const outcome = await checkBundle('launch', report)
    if (outcome === 'up_to_date') {
      checkOnResume()
      return 'ready'
    }
    if (!hasQueued(outcome)) throw new AppBundleStartupError(blockedBy(outcome) ?? STAGE_FAILURES[stage])
    report('installing')
    // Stops if the last reload should have started this bundle but didn't. Otherwise the app could reload for ever.
    if (queuedVersion === ineffective) throw new AppBundleStartupError('install_failed')
    await reloadIntoQueuedBundle()
    return 'reloading'
  } catch (error) {
    if (error instanceof AppBundleStartupError) throw error
    trackEvent('app.bundle_update_failed', { trigger: 'launch', stage, message: errorText(error) })
    throw new AppBundleStartupError(STAGE_FAILURES[stage])
  } finally {
    clearTimeout(slowTimer)
  }
}

function blockedBy(outcome: BundleCheckOutcome | null): BootFailure | null {
  if (outcome === 'native_too_old' || outcome === 'skipped_failed') return outcome
  return outcome && 'unavailable'
}

let checksOnResume = false

function checkOnResume() {
  if (checksOnResume) return
  checksOnResume = true
  void onAppStateChange((isActive) => {
    if (isActive) void checkBundle('resume')
  })
}

let gate: Promise<'ready' | 'reloading'> | null = null

export async function bundleStartupGate(onProgress: (progress: BootProgress) => void): Promise<'ready' | 'reloading'> {
  if (!isNativeApp()) return 'ready'
  return (gate ??= runBundleStartupGate(onProgress).finally(() => (gate = null)))
}
