/** The one instance of the engine: its start, its size, its survival and its end. */
import * as Phaser from 'phaser'
import { trackEvent } from '@/app/telemetry/analytics'
import { addBreadcrumb, reportError, reportMessage } from '@/app/telemetry/crash-reports'
import { purgeBrokenDisplayObjects } from './broken-objects'
import { computeCanvasSizing, gpuSizeLimit, isParentCollapsed, type Size } from './canvas-sizing'
import { guardContextRestore } from './context-guard'
import { rendererFacts } from './crash-report'
import { handOverDecoded } from './decoded-pictures'
import { redrawTexts } from './display-objects'
import { guardMainLoop, type LoopHealth, type StepFailure, stepFailurePolicy } from './main-loop'
import { filterInPlace, mixColours, rendererName, tintByMultiplying, webglOf } from './renderer'
import { pixelRatioKey } from './ui-pixels'
import { waitUntilVisible } from './wait-until-visible'

type BootPhase = 'textures' | 'waiting_visible' | 'starting' | 'ready' | 'failed' | 'disposed'

interface GameHostOptions {
  parent: HTMLElement
  backgroundColor: string
  designSize(): Size // while the parent has none
  /** While it does, no frame is drawn. */
  isStageHeld(): boolean
  /** Scenes can be added and started from here on. */
  onReady(game: Phaser.Game): void
  onContextRestored(): void
  onRepeatedStepFailure(failure: StepFailure): void
  /** Objects that showed these lost textures were taken away. */
  onPurged(textureKeys: string[]): void
  /** The host destroys itself after this. */
  onBootError(): void
}

export interface GameHost {
  game: Phaser.Game
  resize(): void
  destroy(): void
  loopHealth(): LoopHealth
  bootPhase(): BootPhase
}

const MOST_AT_ONCE = 2048 // more pictures than any place shows; the engine reserves room for them at its start
/** A clear pixel. What only decorates is not waited for, and shows as nothing until its picture has come. */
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

  // Filters, masks and see-through cameras each cost a buffer as large as the canvas: the scenes use none. With more than
  // one texture at a time, the GPU would compile another program for each number of them, in the midst of play.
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

  const loop = guardMainLoop(game, {
    // Sizing clears the canvas; right before a frame is drawn, nobody sees it blink.
    beforeStep: () => isSizeStale && !isCollapsed && phase === 'ready' && fitToParent(),
    skipRender: () => isCollapsed || phase !== 'ready' || options.isStageHeld(),
    onStepError,
  })

  // The engine would go on holding every animation that was removed, with its frames and their sheet.
  game.anims.on('remove', (_key: string, animation: Phaser.Animations.Animation) => {
    game.anims.off('pauseall', animation.pause, animation).off('resumeall', animation.resume, animation)
  })

  // By its handlers a picture would hold the request that brought it, with the whole answer.
  game.textures.on(Phaser.Textures.Events.ADD, (_key: string, { source }: Phaser.Textures.Texture) => {
    for (const { image } of source)
      if (image instanceof HTMLImageElement) Object.assign(image, { onload: null, onerror: null })
  })

  const observer = new ResizeObserver(resize)
  observer.observe(parent)
  window.addEventListener('resize', resize, { signal: life.signal })
  window.visualViewport?.addEventListener('resize', resize, { signal: life.signal })
  // A part of the font is fetched when one of its characters is first drawn, for now in another font.
  document.fonts.addEventListener('loadingdone', followFont, { signal: life.signal })

  /** The engine counts a texture that failed as done, and would throw when it boots without it. */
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
    handOverDecoded(webgl)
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
    resize() // at which the labels, now of another width, are centred again
  }

  function fitToParent(): void {
    const gl = webglOf(game)?.gl
    const isUsable = !gl?.isContextLost() && !webglOf(game)?.contextLost
    if (!isUsable && appliedSizing) return // stays stale until the context is back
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
      // Either tells the scenes, whose texts may have to follow another scale of the interface.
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
    // First the engine gets to the end of whatever it is doing.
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
    // The engine acts on it at its next step: a hidden page has none, and one still booting does so by itself.
    const { isRunning } = game
    if (isRunning) game.headlessStep(0, 0)
    else game.canvas.remove()
    if (isRunning || hasFailed) context?.loseContext() // a page may hold only a few, and the collector takes its time
  }

  return { game, resize, destroy, loopHealth: loop.health, bootPhase: () => phase }
}
