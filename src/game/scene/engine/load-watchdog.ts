/**
 * Stops a scene if its files stop loading, or if one of them fails. The engine itself would wait for ever in the first
 * case, and build the scene without the file in the second.
 */
import { AssetMissingError, EnvironmentFailure } from '@/app/telemetry/fault-or-environment'
import type { SceneAssetLoadState } from '@/game/core/playback/stage'

/** The longest time without any progress. Single files have no limit: large ones take minutes on a slow connection. */
const assetStallTimeoutMs = 30_000

interface File {
  key: string
  src: string
  state: number
  data: unknown
  xhrLoader: Pick<XMLHttpRequest, 'status' | 'abort'> | null
}

interface Emitter {
  on(event: string, listener: CallableFunction): this
  off(event: string, listener: CallableFunction): this
}

interface LoadingScene {
  sys: { settings: { key: string } }
  load: Emitter
  events: Emitter
  game: { scene: { stop(key: string): unknown } }
}

interface Watch {
  state: SceneAssetLoadState
  fail(error: unknown): void
  cancel(): void
}

const watches = new WeakMap<LoadingScene, Watch>()

/** Watches a scene's loading; call it before the first file is queued. `onFail` runs after the scene was stopped. */
export function watchSceneAssetLoad(scene: LoadingScene, onFail: (error: unknown) => void): void {
  watches.get(scene)?.cancel()
  const { key: sceneKey } = scene.sys.settings
  const pending = new Map<string, File>()
  const watch: Watch = { state: { status: 'ready' }, fail, cancel }
  const isLoading = () => watch.state.status === 'loading'
  let isCancelled = false
  let stall: ReturnType<typeof setTimeout> | undefined

  function arm(): void {
    clearTimeout(stall)
    if (!isLoading() || document.hidden) return
    const stalled = () => failLoad(new EnvironmentFailure('asset_download', `场景资源加载无进展: scene=${sceneKey}`))
    stall = setTimeout(stalled, assetStallTimeoutMs)
  }

  const loaderListeners = Object.entries({
    addfile(key: string, _type: string, _loader: unknown, file: File) {
      if (watch.state.status === 'ready') watch.state = { status: 'loading' }
      pending.set(key, file)
      arm()
    },
    fileprogress: arm,
    loadretry: arm,
    filecomplete(key: string) {
      pending.delete(key)
      arm()
    },
    loaderror({ src, xhrLoader }: File) {
      const where = `scene=${sceneKey}, asset=${src}`
      if (xhrLoader?.status === 404) failLoad(new AssetMissingError(`场景资源不存在: ${where}`, src))
      else failLoad(new EnvironmentFailure('asset_download', `场景资源加载失败: ${where}`))
    },
    complete() {
      if (pending.size > 0) {
        const assets = [...pending.keys()].join(',')
        failLoad(new EnvironmentFailure('image_decode', `场景资源解码失败: scene=${sceneKey}, assets=${assets}`))
      } else if (isLoading()) watch.state = { status: 'ready' }
      stopListening()
    },
  })

  function failLoad(error: Error): void {
    if (!isLoading()) return
    const sceneAssets = [...pending.values()].map(({ key, src, state }) => ({ key, src, state }))
    fail(Object.assign(error, { sceneAssets }))
  }

  function fail(error: unknown): void {
    if (watch.state.status === 'failed') return
    watch.state = { status: 'failed', error }
    // Deferred: the engine may be in the middle of a step of this scene, and would finish it even on a stopped scene.
    queueMicrotask(() => {
      if (isCancelled) return
      cancel()
      scene.game.scene.stop(sceneKey)
      onFail(error)
    })
  }

  function stopListening(): void {
    clearTimeout(stall)
    for (const [event, listener] of loaderListeners) scene.load.off(event, listener)
    document.removeEventListener('visibilitychange', arm)
  }

  function cancel(): void {
    isCancelled = true
    if (isLoading()) watch.state = { status: 'cancelled' }
    stopListening()
    scene.events.off('shutdown', cancel).off('destroy', cancel)
    for (const file of pending.values()) abandon(file)
    pending.clear()
  }

  watches.set(scene, watch)
  for (const [event, listener] of loaderListeners) scene.load.on(event, listener)
  scene.events.on('shutdown', cancel).on('destroy', cancel)
  document.addEventListener('visibilitychange', arm)
}

/** Aborts a download, whose callbacks would otherwise still run after the scene has ended. */
function abandon({ xhrLoader: request, data }: File): void {
  if (request) {
    Object.assign(request, { onload: null, onerror: null, onprogress: null, ontimeout: null, onabort: null })
    request.abort()
  }
  if (data instanceof HTMLImageElement) {
    Object.assign(data, { onload: null, onerror: null })
    if (data.src.startsWith('blob:')) URL.revokeObjectURL(data.src)
  }
}

/** Stops a scene whose own code has thrown an error, as if one of its files had failed. */
export const failSceneAssetLoad = (scene: LoadingScene, error: unknown): void => watches.get(scene)?.fail(error)

export const sceneAssetLoadState = (scene: LoadingScene | null): SceneAssetLoadState | null =>
  (scene && watches.get(scene)?.state) ?? null

export function sceneAssetsUsable(scene: LoadingScene): boolean {
  const status = sceneAssetLoadState(scene)?.status
  return status !== 'failed' && status !== 'cancelled'
}
