/** Lets browser tests look into the scene, and change its speed. */
import type { BrowserContext, Page } from 'playwright-core'
import type { SceneCanvasElement } from '../dev/scene/city-view-of'

declare global {
  interface Window {
    sceneSpeed?: number
  }
}

/** Returns the name and zoom of the shown scene, and the viewer's position. Null until the viewer is drawn. */
export const sceneShown = (page: Page) =>
  page.evaluate(() => {
    const view = document.querySelector<SceneCanvasElement>('.scene-canvas')?.cityView
    const scene = view?.getActiveScene()
    const viewer = view?.registry.get(view.source.currentRoleId ?? '')
    if (!scene || !viewer?.sprite) return null
    return { scene: scene.mapKey, x: viewer.sprite.x, zoom: scene.cameras.main.zoom }
  })

/** Returns whose copy of the world the page holds, and the copy's game time. */
export const worldCopyOf = (page: Page) =>
  page.evaluate(() => {
    const source = document.querySelector<SceneCanvasElement>('.scene-canvas')?.cityView.source
    return { viewer: source?.currentRoleId, time: source?.gameTime?.modern_time }
  })

/** Returns a function that lists the repairs of the scene from now on, and counts how often the world was loaded. */
export function repairsOf(page: Page) {
  const found: string[] = []
  page.on('console', (message) => {
    const text = message.text()
    // Leaves out forced repairs: they follow each restored GPU context, and are no sign of a defect.
    if (text.startsWith('[visualRepair]') && !text.endsWith('forced')) found.push(text)
  })
  const countWorlds = () =>
    document.querySelector<SceneCanvasElement>('.scene-canvas')?.cityView.source.hardResetRevision
  return async () => ({ worlds: await page.evaluate(countWorlds), found: [...found] })
}

/** Limits scenes to ten frames a second, because drawing them is slow without a graphics card. */
export const paceScenes = (context: BrowserContext) =>
  context.addInitScript(() => {
    const paced = new WeakSet<object>()
    setInterval(() => {
      const view = document.querySelector<SceneCanvasElement>('.scene-canvas')?.cityView
      const game = view ? view.getActiveScene()?.game : window.stage?.game // `stage`: on /dev/sprites/
      if (!game || paced.has(game)) return
      paced.add(game)
      const step = game.loop.callback
      let owed = 0
      game.loop.callback = (time, delta) => {
        owed += delta
        if (owed < 100) return
        step(time, owed)
        owed = 0
      }
      const speed = window.sceneSpeed
      if (!speed) return
      const update = game.scene.update.bind(game.scene)
      game.scene.update = (time, delta) => {
        for (const scene of game.scene.getScenes(true)) scene.tweens.timeScale = speed // tweens have their own clock
        update(time, delta * speed)
      }
    }, 100)
  })

/** Makes the scenes play this many times as fast, from the page's next load on. Works only with `paceScenes`. */
export const hurryScenes = (page: Page, times: number) =>
  page.addInitScript((speed) => void (window.sceneSpeed = speed), times)

/** Lists where the canvas differs from the world copy, and what is still under way. Empty when all is right. */
export const sceneDefects = (page: Page): Promise<string[]> =>
  page.evaluate(() => {
    const view = document.querySelector<SceneCanvasElement>('.scene-canvas')?.cityView
    const scene = view?.getActiveScene()
    if (!view || !scene) return [`no scene: ${view?.status.value}`]
    const { source, runtime, registry } = view
    const { context_lost, consecutive_step_failures, ms_since_step } = view.diagnostics()
    const defects = Object.entries({
      [`the stream is ${source.realtimeStatus}`]: source.realtimeStatus !== 'connected',
      [`${scene.mapKey} is shown for ${source.committedScene}`]: scene.mapKey !== source.committedScene,
      'a hard reset is under way': source.justHardReset,
      'more than the place is running': scene.game.scene.getScenes(true).length > 1,
      [`the canvas says ${view.status.value}`]: view.status.value !== 'shown',
      'the engine stands still': Number(ms_since_step) > 1000,
      'nothing is drawn': context_lost || consecutive_step_failures,
    }).flatMap(([defect, holds]) => (holds ? [defect] : []))

    const here = [
      ...Object.entries(source.allRolePresences).filter(([, presence]) => presence.scene === scene.mapKey),
      ...Object.entries(source.allActors).filter(
        ([, state]) => runtime.actorRuntime.actorMountKey(state) === scene.mapKey,
      ),
    ]
    for (const { actorId } of scene.actors())
      if (!here.some(([id]) => id === actorId)) defects.push(`${actorId} is too many`)
    for (const [id, { visual_state }] of here) {
      const { body } = visual_state
      const actor = registry.get(id)
      const at = body && 'at' in body ? body.at : null
      const isFixed = at?.kind === 'pose' || at?.kind === 'point' || at?.kind === 'target'
      // Actors that swim, play or roam move around their point, so their position isn't compared.
      const point =
        isFixed && !actor?.isInLoop && !actor?.hasRenovationVisual && scene.anchors.resolveAnchorStaticPoint(at, id)
      if (source.isVisualLaneBusyFor(id)) defects.push(`the lane of ${id} is busy`)
      else if (!actor?.sprite?.active || actor.scene !== scene) defects.push(`${id} is missing`)
      else if (actor.shownSheetKey !== actor.sheetKey) defects.push(`${id} has an old look`)
      else if (point && Math.hypot(actor.sprite.x - point.x, actor.sprite.y - point.y) > 2)
        defects.push(`${id} is at ${actor.sprite.x}, ${actor.sprite.y} for ${JSON.stringify(body)}`)
    }
    return defects
  })

/** Returns the point of the window at which an actor is drawn. */
export const placeOfActor = (page: Page, id: string) =>
  page.evaluate((id) => {
    const view = document.querySelector<SceneCanvasElement>('.scene-canvas')!.cityView
    const { cameraDirector, game, scale } = view.getActiveScene()!
    const { centerX, centerY } = view.registry.get(id)!.sprite!.getBounds()
    const { x, y } = cameraDirector.worldToScreen(centerX, centerY)
    const box = game.canvas.getBoundingClientRect()
    return { x: box.left + (x * box.width) / scale.width, y: box.top + (y * box.height) / scale.height }
  }, id)
