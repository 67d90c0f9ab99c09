/** Measures how often in a day a panel covers the watched resident or its words. */
import type { Page } from 'playwright-core'
import type { SceneCanvasElement } from '../dev/scene/city-view-of'
import type { Figure } from '../scripts/bench'
import { SOFTWARE_GPU, withBenchClient } from './bench-client'
import { sceneShown } from './scene-watch'

const WINDOWS = [
  { width: 1024, height: 768 },
  { width: 1440, height: 900 },
  { width: 1920, height: 1080 },
]
const SAMPLES = 12 // in each game hour
const SAMPLE_INTERVAL = 200 // ms

/** Whether a panel covers the resident or its words. Null while the resident is not drawn. */
const isCovered = (page: Page): Promise<boolean | null> =>
  page.evaluate(() => {
    const view = document.querySelector<SceneCanvasElement>('.scene-canvas')?.cityView
    const scene = view?.getActiveScene()
    const viewer = view?.registry.get(view.source.currentRoleId ?? '')
    if (!scene || !viewer?.sprite || viewer.scene !== scene) return null
    const canvas = scene.game.canvas.getBoundingClientRect()
    return [viewer.sprite, viewer.speechBubble?.image, viewer.thoughtBubble?.image].some((part) => {
      if (!part?.visible) return false
      const { centerX, centerY } = part.getBounds()
      const { x, y } = scene.cameraDirector.worldToScreen(centerX, centerY)
      const perPixel = canvas.width / scene.scale.width
      const top = document.elementFromPoint(canvas.left + x * perPixel, canvas.top + y * perPixel)
      const panel = top?.closest('.fishtank__hud .px-frame')
      return Boolean(panel && Number(getComputedStyle(panel).opacity) > 0.5)
    })
  })

export const measure = (): Promise<Figure[]> =>
  withBenchClient(async ({ controls, newcomer }) => {
    const { page, address } = await newcomer({ viewport: WINDOWS[0] })
    await page.goto(address)
    while (!(await sceneShown(page))) await page.waitForTimeout(100)
    const samples: boolean[] = []
    for (let hour = 8; hour < 32; hour++) {
      await page.setViewportSize(WINDOWS[hour % WINDOWS.length]!)
      controls.until(`${String(hour % 24).padStart(2, '0')}:00`)
      await page.waitForTimeout(2000) // lets the page settle after the jump in time, which players never see
      for (let sample = 0; sample < SAMPLES; sample++) {
        controls.step(SAMPLE_INTERVAL)
        await page.waitForTimeout(SAMPLE_INTERVAL)
        const covered = await isCovered(page)
        if (covered !== null) samples.push(covered)
      }
    }
    const covered = (100 * samples.filter(Boolean).length) / samples.length
    return [{ name: 'the resident lies under a panel, of all moments of a day', value: covered, unit: '%', limit: 1 }]
  }, SOFTWARE_GPU)
