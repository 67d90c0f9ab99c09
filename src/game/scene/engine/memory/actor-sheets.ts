/** Frees the sprite sheets that no actor needs any more. Waits a moment, so that many departures cause one sweep. */
import type * as Phaser from 'phaser'
import { sweepActorSheetTextures } from '@/game/sprites/sheets/sheet-sweep'
import type { SceneActor } from '../../actor/scene-actor'
import { isRole } from '../../runtime/cast/cast-types'
import { displayedTextureKeys } from '../display-objects'

interface SheetSweeperOptions {
  getGame(): Phaser.Game | null
  getActors(): SceneActor[]
  isCapped(roleId: string): boolean
}

const actorSheetSweepDelayMs = 250

export function createSheetSweeper({ getGame, getActors, isCapped }: SheetSweeperOptions) {
  let timer: ReturnType<typeof setTimeout> | undefined

  function sweep(): void {
    timer = undefined
    const game = getGame()
    if (!game) return
    const holding = getActors().filter((actor) => actor.scene || !isRole(actor) || !isCapped(actor.actorId))
    const looks = holding.flatMap(({ sheetKey, shownSheetKey }) => [sheetKey, shownSheetKey ?? sheetKey])
    sweepActorSheetTextures(game, new Set([...looks, ...displayedTextureKeys(game)]))
  }

  return {
    request(): void {
      timer ??= setTimeout(sweep, actorSheetSweepDelayMs)
    },
    stop: (): void => clearTimeout(timer),
  }
}
