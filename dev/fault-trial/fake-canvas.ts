/** A scene canvas that draws nothing: loading and playing only take time, and fail when the trial says so. */
import { EnvironmentFailure } from '@/app/telemetry/fault-or-environment'
import type { Beat, VisualState } from '@/game/core/playback/beats'
import type { GameStore } from '@/game/core/stores/game-store'
import { mountFakeStage, Puppet } from '@/game/scene/runtime/testing/fake-stage'
import { actorAppearance, appearanceSheetKey } from '@/game/sprites/looks/actor-look'
import type { Chance } from './seeded-chance'

/** Each happens only once, to the next beat or to the next pictures that are loaded. */
export type Mishap = 'failed beat' | 'endless beat' | 'lost pictures'

export type FakeCanvas = ReturnType<typeof mountFakeCanvas>

/** The pose of each actor on the stage, by id. */
type Picture = Record<string, VisualState | null>

/** `lostPlace`: the key of a scene whose pictures never load. */
export function mountFakeCanvas(game: GameStore, chance: Chance, lostPlace?: string | null) {
  const mishaps = new Set<Mishap>()
  let unanswered: string | null = null // sheet key of an actor whose pictures neither load nor fail for now
  const waiting = new Set<(answer: 'come' | 'given up') => void>()

  class TrialPuppet extends Puppet {
    override dispatchBeat(beat: Beat): Promise<void> {
      if (mishaps.delete('failed beat')) return Promise.reject(new Error('This beat fails for the trial'))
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

    picture() {
      const people = stage.shown().filter(({ actorId }) => canDraw(actorId))
      const poses: Picture = Object.fromEntries(people.map(({ actorId, stands }) => [actorId, stands]))
      return { scene: stage.activeScene(), poses }
    },
    canDraw,

    /** Lists where the canvas differs from the client's world copy: the scene, missing actors and wrong poses. */
    undrawn(): string[] {
      const scene = game.gameState?.scene ?? null
      if (stage.activeScene() !== scene) return [`${stage.activeScene()} instead of ${scene}`]
      const shown = new Map(stage.shown().map(({ actorId, stands }) => [actorId, JSON.stringify(stands)]))
      return Object.entries({ ...game.allActors, ...game.allRolePresences }).flatMap(([id, { visual_state }]) => {
        const told = JSON.stringify(visual_state)
        return canDraw(id) && shown.get(id) !== told ? [`${id}: ${shown.get(id)} instead of ${told}`] : []
      })
    },

    /** From now on, a random actor's pictures neither load nor fail. */
    leaveUnanswered(): boolean {
      const people = [...Object.keys(game.allRolePresences), ...Object.keys(game.allActors)]
      if (unanswered || people.length === 0) return false
      unanswered = sheetOf(chance.pick(people))
      return true
    },
    /** Ends `leaveUnanswered`: the pictures load, or fail and are requested again. */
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
