/** The city's scenes as the trial sees them: loading and playing only take their time, and go wrong when told to. */
import { EnvironmentFailure } from '@/app/telemetry/fault-or-environment'
import type { Beat, VisualState } from '@/game/core/playback/beats'
import type { GameStore } from '@/game/core/stores/game-store'
import { mountFakeStage, Puppet } from '@/game/scene/runtime/testing/fake-stage'
import { actorAppearance, appearanceSheetKey } from '@/game/sprites/looks/actor-look'
import type { Chance } from './seeded-chance'

/** What goes wrong next: a beat fails or never ends, or the pictures for one can't be loaded. */
export type Mishap = 'failed beat' | 'endless beat' | 'lost pictures'

export type FakeCanvas = ReturnType<typeof mountFakeCanvas>

/** Of the stage's people, by id. */
type Picture = Record<string, VisualState | null>

/** `lostPlace`: a scene whose pictures never come. */
export function mountFakeCanvas(game: GameStore, chance: Chance, lostPlace?: string | null) {
  const mishaps = new Set<Mishap>()
  let unanswered: string | null = null // the look whose pictures are neither sent nor refused, by its sheet key
  const waiting = new Set<(answer: 'come' | 'given up') => void>()

  class TrialPuppet extends Puppet {
    override dispatchBeat(beat: Beat): Promise<void> {
      if (mishaps.delete('failed beat')) return Promise.reject(new Error('stumbled'))
      if (mishaps.delete('endless beat')) return new Promise((end, fail) => (this.beat = { end, fail }))
      return super.dispatchBeat(
        beat.beat_type ? beat : { ...beat, duration_ms: chance.below(beat.duration_ms ?? 3000) },
      )
    }
  }

  async function loadPictures(sheet: string): Promise<void> {
    await new Promise((resolve) => setTimeout(resolve, chance.below(80)))
    const isLost = mishaps.delete('lost pictures')
    const answer = sheet === unanswered ? await new Promise((resolve) => waiting.add(resolve)) : 'come'
    if (isLost || answer !== 'come') throw new EnvironmentFailure('asset_download', `load failed: ${sheet}`)
  }

  const stage = mountFakeStage({
    createActor: (actor, keeper) => new TrialPuppet(actor, keeper),
    loadPictures,
    placeLoads: () => chance.below(1500),
    cardLasts: () => chance.below(2500),
    isLost: (sceneKey) => sceneKey === lostPlace,
  })

  function sheetOf(id: string): string {
    const actor = game.allActors[id]
    const look = game.allRolePresences[id]?.appearance ?? (actor && actorAppearance(actor))
    return look ? appearanceSheetKey(look) : ''
  }
  const canDraw = (id: string) => sheetOf(id) !== unanswered

  return {
    mishaps,

    /** The scene, and how everybody stands on it whose pictures can be had. */
    picture() {
      const people = stage.shown().filter(({ actorId }) => canDraw(actorId))
      const poses: Picture = Object.fromEntries(people.map(({ actorId, stands }) => [actorId, stands]))
      return { scene: stage.activeScene(), poses }
    },
    canDraw,

    /** The place if it isn't there yet, or who is missing or stands otherwise than the world copy says, without good reason. */
    undrawn(): string[] {
      const scene = game.gameState?.scene ?? null
      if (stage.activeScene() !== scene) return [`${stage.activeScene()} instead of ${scene}`]
      const shown = new Map(stage.shown().map(({ actorId, stands }) => [actorId, JSON.stringify(stands)]))
      return Object.entries({ ...game.allActors, ...game.allRolePresences }).flatMap(([id, { visual_state }]) => {
        const told = JSON.stringify(visual_state)
        return canDraw(id) && shown.get(id) !== told ? [`${id}: ${shown.get(id)} instead of ${told}`] : []
      })
    },

    /** Somebody's pictures are neither sent nor refused from now on. Answers false when nobody is there. */
    leaveUnanswered(): boolean {
      const people = [...Object.keys(game.allRolePresences), ...Object.keys(game.allActors)]
      if (unanswered || people.length === 0) return false
      unanswered = sheetOf(chance.pick(people))
      return true
    },
    /** They come after all, or the page has given up waiting and asks anew. Answers whether any were missing. */
    answer(): boolean {
      const wereMissing = unanswered !== null
      unanswered = null
      for (const settle of waiting) settle(chance.toss() ? 'come' : 'given up')
      waiting.clear()
      return wereMissing
    },

    unmount: stage.unmount,
  }
}
