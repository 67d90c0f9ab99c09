/** Covers the city while the player's resident changes place. */
import * as Phaser from 'phaser'
import { buildTransitionCard, type CardTexts, type TransitionCard } from './transition-card'
import { advanceTiming, startTiming } from './transition-timing'

interface TransitionRequest extends CardTexts {
  /** Called when the card has hidden the old place, to start the new one. */
  onCovered(): void
  isTargetReady(): boolean
  /** Called when the card has gone: at its end, or because it was stopped or replaced. */
  onComplete(): void
}

export const transitionOverlayKey = '__transition_overlay__'

export class TransitionOverlayScene extends Phaser.Scene {
  private request: TransitionRequest | null = null
  private card: TransitionCard | null = null
  private timing = startTiming()

  constructor(readonly deps: { world: { readonly uiScale: number } }) {
    super(transitionOverlayKey)
  }

  get isShowing(): boolean {
    return this.request !== null
  }

  play(request: TransitionRequest): void {
    this.dismiss()
    this.request = request
    this.timing = startTiming()
    this.game.scene.bringToTop(this).start(this)
  }

  dismiss(): void {
    const { request } = this
    if (!request) return
    this.request = null
    this.game.scene.stop(this)
    request.onComplete()
  }

  create(): void {
    this.scale.on('resize', this.draw, this)
    this.events.once('shutdown', () => {
      this.scale.off('resize', this.draw, this)
      this.card = null
    })
    this.draw()
  }

  private draw(): void {
    const alpha = this.card?.root.alpha ?? 0
    this.card?.root.destroy()
    this.card = this.request && buildTransitionCard(this, this.request)
    this.card?.root.setAlpha(alpha)
  }

  override update(_time: number, delta: number): void {
    const { request, card } = this
    if (!request || !card) return
    const { alpha, hasJustCovered, waitingMs, isOver } = advanceTiming(this.timing, delta, request.isTargetReady())
    card.root.setAlpha(alpha)
    card.showWaiting(waitingMs)
    // Deferred: scenes must not be started or stopped while the engine iterates over them.
    if (hasJustCovered) queueMicrotask(() => this.request === request && request.onCovered())
    if (isOver) queueMicrotask(() => this.request === request && this.dismiss())
  }
}
