/** Hosts the game engine (Phaser): starts it, adapts its size, recovers it from failures and destroys it. */
import * as Phaser from 'phaser'
import { trackEvent } from '@/app/telemetry/analytics'
import { addBreadcrumb, reportError, reportMessage } from '@/app/telemetry/crash-reports'
import { purgeBrokenDisplayObjects } from './broken-objects'
import { computeCanvasSizing, gpuSizeLimit, isParentCollapsed, type Size } from './canvas-sizing'
import { guardContextRestore } from './context-guard'
import { rendererFacts } from './crash-report'
import { redrawTexts } from './display-objects'
import { guardMainLoop, type LoopHealth, type StepFailure, stepFailurePolicy } from './main-loop'
import {
  filterInPlace,
  keepTextsInMemory,
  mixColours,
  rendererName,
  skipCompressedPictures,
  tintByMultiplying,
  webglOf,
} from './renderer'
import { pixelRatioKey } from './ui-pixels'
import { waitUntilVisible } from './wait-until-visible'

type BootPhase = 'textures' | 'waiting_visible' | 'starting' | 'ready' | 'failed' | 'disposed'

interface GameHostOptions {
  parent: HTMLElement
  backgroundColor: string
  designSize(): Size // used while the parent has no size
  /** While true, no frame is drawn. */
  isStageHeld(): boolean
  /** Called when scenes can be added and started. */
  onReady(game: Phaser.Game): void
  onContextRestored(): void
  onRepeatedStepFailure(failure: StepFailure): void
  /** Called after removing objects whose textures were lost. Receives the keys of these textures. */
  onPurged(textureKeys: string[]): void
  /** Called when the engine can't start or go on. The host then destroys itself. */
  onBootError(): void
}

export interface GameHost {
  game: Phaser.Game
  resize(): void
  destroy(): void
  loopHealth(): LoopHealth
  bootPhase(): BootPhase
}

const MOST_AT_ONCE = 2048 // more pictures than any place shows; the engine reserves memory for this many
/** A transparent pixel, drawn instead of missing pictures: scenes start before decorations are loaded. */
const NO_PICTURE =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAAC0lEQVR42mNgAAIAAAUAAen63NgAAAAASUVORK5CYII='
const BOOT_TEXTURES = ['__DEFAULT', '__MISSING', '__WHITE']

export function createGameHost(options: GameHostOptions): GameHost {
  const { parent } = options
  if (!(parent instanceof HTMLElement)) throw new TypeError('[gameHost] parent 必须是 HTMLElement')
  const life = new AbortController()
  let phase: BootPhase = 'textures'
  let isCollapsed = isParentCollapsed(parent)
  let isSizeStale = false
  let appliedSizing = ''
  let stopGuardingContext: (() => void) | undefined
  const isOver = () => phase === 'failed' || phase === 'disposed'

  skipCompressedPictures()
  // Scenes must not use filters, masks or transparent cameras: each would need another buffer on the GPU.
  // With `maxTextures` above 1, the GPU would compile a shader for each number of textures during the game.
  const game = new Phaser.Game({
    type: Phaser.AUTO,
    parent,
    width: 1,
    height: 1,
    backgroundColor: options.backgroundColor,
    images: { missing: NO_PICTURE },
    render: { pixelArt: true, stencil: false, maxTextures: 1, batchSize: MOST_AT_ONCE },
    scale: { mode: Phaser.Scale.NONE, expandParent: false },
    fps: { smoothStep: false }, // smoothing slows the scenes' clocks in a window without the focus
    input: { activePointers: 2, keyboard: false },
    audio: { noAudio: true },
    autoFocus: false,
    banner: false,
    callbacks: { preBoot: watchBootTextures, postBoot: () => void start() },
  })
  keepTextsInMemory()

  const loop = guardMainLoop(game, {
    // Resizing clears the canvas. It is done right before a frame is drawn, to prevent flickering.
    beforeStep: () => isSizeStale && !isCollapsed && phase === 'ready' && fitToParent(),
    skipRender: () => isCollapsed || phase !== 'ready' || options.isStageHeld(),
    onStepError,
  })

  // Prevents a leak: the engine's listeners would keep removed animations in memory, with their frames and sheets.
  game.anims.on('remove', (_key: string, animation: Phaser.Animations.Animation) => {
    game.anims.off('pauseall', animation.pause, animation).off('resumeall', animation.resume, animation)
  })

  // Prevents a leak: a picture's handlers would keep its finished request in memory, with the whole response.
  game.textures.on(Phaser.Textures.Events.ADD, (_key: string, { source }: Phaser.Textures.Texture) => {
    for (const { image } of source)
      if (image instanceof HTMLImageElement) Object.assign(image, { onload: null, onerror: null })
  })

  const observer = new ResizeObserver(resize)
  observer.observe(parent)
  window.addEventListener('resize', resize, { signal: life.signal })
  window.visualViewport?.addEventListener('resize', resize, { signal: life.signal })
  // The game's font loads in parts. Texts that were drawn before may show another font, so they are drawn again.
  document.fonts.addEventListener('loadingdone', followFont, { signal: life.signal })

  /** Reports a boot texture that can't be loaded. The engine would count it as loaded, and throw when using it. */
  function watchBootTextures({ textures }: Phaser.Game): void {
    textures.on('onerror', (key: string) => {
      if (phase !== 'textures' || !BOOT_TEXTURES.includes(key)) return
      textures.removeAllListeners('ready')
      fail('engine_boot', new Error(`Engine bootstrap texture failed: ${key}`))
    })
  }

  async function start(): Promise<void> {
    if (isOver()) return
    try {
      watchContext()
      phase = 'waiting_visible'
      await waitUntilVisible(life.signal)
      if (isOver()) return
      phase = 'starting'
      fitToParent()
      if (isOver()) return
      game.renderer.preRender() // fills the canvas with the background's colour: until the first frame, it would be black
      phase = 'ready'
      options.onReady(game)
    } catch (error) {
      fail('engine_boot', error)
    }
  }

  function watchContext(): void {
    const webgl = webglOf(game)
    if (!webgl) return mixColours(game)
    filterInPlace(webgl)
    tintByMultiplying(webgl)
    stopGuardingContext = guardContextRestore(webgl, (error) => fail('webgl_restore', error))
    webgl.on(Phaser.Renderer.Events.LOSE_WEBGL, () => {
      const about = { fingerprint: ['webgl-context-lost'], tags: { renderer: 'webgl' } }
      reportMessage('WebGL context 丢失', { stage: 'webgl_context', errorClass: 'environment', ...about })
    })
    webgl.on(Phaser.Renderer.Events.RESTORE_WEBGL, () => {
      addBreadcrumb('webgl', 'WebGL context 已恢复')
      trackEvent('webgl.context_restored', { renderer: 'webgl' })
      options.onContextRestored()
    })
  }

  function resize(): void {
    isCollapsed = isParentCollapsed(parent)
    isSizeStale = true
  }

  function followFont(): void {
    redrawTexts(game)
    resize() // centres the labels again, because their width has changed
  }

  function fitToParent(): void {
    const gl = webglOf(game)?.gl
    const isUsable = !gl?.isContextLost() && !webglOf(game)?.contextLost
    if (!isUsable && appliedSizing) return // `isSizeStale` stays true until the context is back
    isSizeStale = false
    try {
      const sizing = computeCanvasSizing(parent, options.designSize(), gl && isUsable ? gpuSizeLimit(gl) : undefined)
      game.registry.set(pixelRatioKey, sizing.pixelRatio)
      Object.assign(game.canvas.style, {
        width: `${sizing.cssWidth}px`,
        height: `${sizing.cssHeight}px`,
        display: 'block',
        imageRendering: 'pixelated',
        touchAction: 'none',
      })
      // Emits "resize" even if the canvas keeps its size: the scenes then adapt their texts to the interface's scale,
      // which may have changed.
      const size = `${sizing.renderWidth}x${sizing.renderHeight}`
      if (size === appliedSizing) game.scale.refresh()
      else game.scale.resize(sizing.renderWidth, sizing.renderHeight)
      appliedSizing = size
    } catch (error) {
      fail('engine_resize', error)
    }
  }

  function onStepError(failure: StepFailure): void {
    if (isOver()) return
    const { error, consecutiveFailures, totalFailures } = failure
    const purged = purgeBrokenDisplayObjects(game)
    const { remount, report } = stepFailurePolicy(consecutiveFailures)
    if (purged.length > 0) options.onPurged(purged.flatMap(({ texture_key }) => texture_key ?? []))
    if (remount) options.onRepeatedStepFailure(failure)
    if (!report) return
    const recovery = remount ? 'remount' : purged.length > 0 ? 'purged' : 'continue'
    reportError(error, {
      stage: 'engine_step',
      errorClass: 'bug',
      tags: { step_recovery: recovery, renderer: rendererName(game) },
      extra: { consecutive_failures: consecutiveFailures, total_failures: totalFailures, purged_objects: purged },
    })
  }

  function fail(stage: string, error: unknown): void {
    if (isOver()) return
    const extra = { boot_phase: phase, ...rendererFacts(game) }
    phase = 'failed'
    reportError(error, { stage, errorClass: 'environment', tags: { renderer: rendererName(game) }, extra })
    // Deferred, so that the engine first finishes what it is doing.
    queueMicrotask(() => {
      if (phase === 'disposed') return
      options.onBootError()
      destroy()
    })
  }

  function destroy(): void {
    if (phase === 'disposed') return
    const hasFailed = phase === 'failed'
    phase = 'disposed'
    life.abort()
    observer.disconnect()
    stopGuardingContext?.()
    const context = webglOf(game)?.gl.getExtension('WEBGL_lose_context')
    for (const scene of game.scene.getScenes(false)) game.scene.stop(scene)
    game.destroy(true)
    // `destroy` takes effect only in the engine's next step. A hidden page runs no steps, so run one here. An engine
    // that is still booting destroys itself in its first step, so only its canvas is removed here.
    const { isRunning } = game
    if (isRunning) game.headlessStep(0, 0)
    else game.canvas.remove()
    // A page may have only a few WebGL contexts, and garbage collection is slow to free them.
    if (isRunning || hasFailed) context?.loseContext()
  }

  return { game, resize, destroy, loopHealth: loop.health, bootPhase: () => phase }
}
