/** Functions that the benchmark calls in the page, which it opens with ?measure. */
import * as Phaser from 'phaser'
import type { Beat } from '@/game/core/playback/beats'
import type { RoleIntro } from '@/game/core/playback/packets'
import { appearanceFromActorId } from '@/game/sprites/looks/passer-by-look'
import { viewerId } from './studio-world'

const strangers = (count: number, round: number) => Array.from({ length: count }, (_, n) => `stranger ${round} ${n}`)

/** Waits until the engine has stepped `count` frames, drawn or not. */
export async function frames(count: number): Promise<void> {
  const { loop } = window.studio.scene().game
  const last = loop.frame + count
  while (loop.frame < last) await new Promise((resolve) => setTimeout(resolve, 100))
}

/** Counts each frame as 1/60 s, however long it takes, so that the engine simulates equally much in each. */
export function countFramesAsSixtieths(): void {
  const { loop } = window.studio.scene().game
  const step = loop.callback
  loop.callback = (time: number) => step(time, 1000 / 60)
}

export const stopLoop = (): void => window.studio.scene().game.loop.sleep()
export const resumeLoop = (): void => window.studio.scene().game.loop.wake()

export const frameNumber = (): number => window.studio.scene().game.loop.frame

/** Stops the scene and shows a bare one instead: its background, and for each actor a walking sprite with a name. */
export function showBareScene(): void {
  const real = window.studio.scene()
  const bare = new Phaser.Scene('bare')
  real.sys.setVisible(false).events.removeAllListeners('update')
  Object.assign(real.sys, { step() {} })
  real.game.scene.add('bare', bare, true)
  bare.add.image(0, 0, `${real.assetKey}_bg`).setOrigin(0)
  const walkers = real.actors().map((actor) => ({
    sprite: bare.add.sprite(actor.sprite!.x, actor.sprite!.y, actor.sheetKey).play(actor.animKey('walk', 'down')),
    label: bare.add.text(0, 0, actor.name),
  }))
  bare.events.on('update', (_: number, delta: number) => {
    for (const { sprite, label } of walkers) {
      sprite.setY((sprite.y + delta * 0.06) % real.mapHeight).setDepth(sprite.y)
      label.setPosition(sprite.x, sprite.y - 70)
    }
  })
}

/**
 * Prepares one packet with `count` newcomers and a walk for each. `arrive` resolves when all are walking. `parse`
 * only parses the packet, as a reference.
 */
export function prepareArrival(count: number, round: number) {
  const { studio } = window
  const ids = strangers(count, round)
  const like = studio.world.presences[viewerId]!
  const intro = (id: string): RoleIntro => ({ ...like, role_id: id, name: id, appearance: appearanceFromActorId(id) })
  const walk = (): Beat[] => [{ body: { action: 'walk', to_anchor: studio.somewhere() } }]
  const role_intros = Object.fromEntries(ids.map((id) => [id, intro(id)]))
  const tracks = Object.fromEntries(ids.map((id) => [id, walk()]))
  const packet = { role_intros, playback: { kind: 'independent' as const, tracks } }
  const text = JSON.stringify(packet)
  return {
    async parse(times: number): Promise<void> {
      for (let time = 0; time < times; time++) JSON.parse(text)
      await frames(1) // else the trace may lack this task
    },
    async arrive(): Promise<void> {
      void studio.send(packet)
      while (!ids.every((id) => studio.actor(id)?.sprite)) await frames(1)
      await frames(3)
    },
  }
}

/** Moves the viewer from place to place, with new residents in each. Time runs 20 times as fast, to save waiting. */
export async function changePlaces(from: number, to: number): Promise<void> {
  const { studio } = window
  const { scene: scenes } = studio.scene().game
  const { update } = scenes
  scenes.update = (time, delta) => update.call(scenes, time, delta * 20)
  const round = studio.places.slice(0, 20)
  for (let change = from; change < to; change++) {
    await studio.travel(round[change % round.length]!)
    await Promise.all(strangers(3, change).map((id) => studio.add(id)))
  }
  scenes.update = update
  await frames(60) // unused sheets are freed only after a moment
}

export function engineHoldings() {
  const { game } = window.studio.scene()
  const emitters = [game.events, game.scale, game.textures, game.anims, game.renderer, game.input.events]
  const counts = emitters.flatMap((emitter) => emitter.eventNames().map((event) => emitter.listenerCount(event)))
  return { textures: game.textures.getTextureKeys().length, listeners: counts.reduce((sum, count) => sum + count, 0) }
}
