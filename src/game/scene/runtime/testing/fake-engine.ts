/** For tests: runs the real stores and runtime with fake scenes and actors, which take time but draw nothing. */
import { onTestFinished } from 'vitest'
import { openScriptedWorld, wait } from '@/game/core/testing/scripted-world'
import type { WorldSnapshot } from '@/game/core/world/records'
import { mountFakeStage, Puppet } from './fake-stage'

export const PICTURES_MS = 50
const SCENE_LOAD_MS = 500
export const CARD_MS = 2100

/** How a look's pictures load, by the look's sheet key: they fail with the error, or take this many milliseconds. */
export type PictureTroubles = Map<string, Error | number>

/** Enters the world and waits until Mei's street is shown. */
export async function openFakeEngine(snapshot: Partial<WorldSnapshot> = {}, troubles: PictureTroubles = new Map()) {
  const world = await openScriptedWorld()
  await world.enter(snapshot)
  const stage = mountFakeStage({
    createActor: (actor, keeper) => new Puppet(actor, keeper),
    async loadPictures(sheet) {
      const trouble = troubles.get(sheet)
      const ms = typeof trouble === 'number' ? trouble : PICTURES_MS
      await new Promise<void>((resolve) => setTimeout(resolve, ms))
      if (trouble instanceof Error) throw trouble
    },
    placeLoads: () => SCENE_LOAD_MS,
    cardLasts: () => CARD_MS,
  })
  onTestFinished(async () => {
    stage.unmount()
    await wait(PICTURES_MS)
  })
  await wait(1000)

  return {
    ...world,
    ...stage,
    /** Returns who stands on the active scene, and in which pose. */
    picture: () =>
      Object.fromEntries(stage.shown().map(({ actorId, stands }) => [actorId, stands?.body?.action ?? 'idle'])),
  }
}
