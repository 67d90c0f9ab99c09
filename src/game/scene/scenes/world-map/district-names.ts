/** Shows the names of the six districts, equally large on the screen at any zoom. */
import { keysOf } from '@/app/labels/keys-of'
import { translate } from '@/app/messages/catalogue'
import { worldMapDistricts, type District } from '@/game/core/world/city-map-layout'
import { colorTokenToInt, readTokenNumber, tokenTextStyle } from '@/ui-kit/tokens/read-tokens'
import { depths } from '../../engine/depths'
import { fixTextSize, pixelTextMetrics } from '../../engine/pixel-text'
import { pixelFontSize, uiPixels } from '../../engine/ui-pixels'
import type { BaseScene } from '../base-scene'

const names: Record<District, string> = {
  residential: 'chrome.map.roots.residential',
  commercial: 'chrome.map.roots.commercial',
  downtown: 'chrome.map.roots.downtown',
  office: 'chrome.map.roots.office',
  outdoor: 'chrome.map.roots.outdoor',
  agriculture: 'chrome.map.roots.agriculture',
}

export interface DistrictLabels {
  /** Call when the interface's scale, the pixel ratio or the font may have changed. */
  restyle(): void
  /** Call when the zoom has changed. */
  place(): void
  highlight(placeId: string): void
}

/**
 * Creates the labels at 0, 0 without plates. The caller has to call `restyle` once before they can
 * be seen in their places. The name and its highlight are kept here, so a later restyle or zoom
 * change keeps the gold frame.
 */
export function createDistrictLabels(scene: BaseScene): DistrictLabels {
  const style = tokenTextStyle({ colorToken: '--px-cream' })
  const [fill, plain, gold] = ['--px-map-world-panel', '--px-map-world-route-dim', '--px-yellow'].map((token) =>
    colorTokenToInt(token),
  )
  const [fontSize, insetX, insetY] = ['--px-text-12', '--px-space-8', '--px-space-4'].map((token) =>
    readTokenNumber(token),
  )
  // Created before the texts, because at equal depth Phaser draws later objects on top.
  const panels = scene.add.graphics().setDepth(depths.mapLabels)
  const labels = keysOf(worldMapDistricts).map((district) => ({
    district,
    text: scene.add.text(0, 0, translate(names[district]), style).setOrigin(0).setDepth(depths.mapLabels),
  }))
  let destination = ''

  function restyle(): void {
    const size = pixelFontSize(scene, fontSize!)
    for (const { text } of labels) {
      const metrics = pixelTextMetrics(style.fontFamily, size)
      // A fixed size of 0 lets the text measure itself again at the new font size.
      fixTextSize(text.setFixedSize(0, 0).setStyle({ ...style, fontSize: `${size}px`, metrics }))
    }
    // The texts' widths and heights have changed, and both the plates and the centring depend on
    // them.
    place()
  }

  /** Places the names on whole pixels of the canvas, so that letters and frames are sharp at any zoom. */
  function place(): void {
    const { zoom } = scene.cameraDirector
    const [aside, above, frame] = [uiPixels(scene, insetX!), uiPixels(scene, insetY!), uiPixels(scene, 1)]
    // The counter-scale lets the plates be drawn in screen pixels, while the camera enlarges them
    // by `zoom`.
    panels.clear().setScale(1 / zoom)
    for (const { district, text } of labels) {
      const [x, y] = worldMapDistricts[district].label
      // At zoom 0.5, a label point at x 400 and a text 60 wide give left = 200 - 30 = 170. The
      // text is then set at x 340 with scale 2, so it spans 340 to 460 in the world, centred on
      // 400.
      const [left, top] = [Math.round(x * zoom - text.width / 2), Math.round(y * zoom - text.height / 2)]
      const plate = (colour: number, dx: number, dy: number) =>
        panels.fillStyle(colour).fillRect(left - dx, top - dy, text.width + 2 * dx, text.height + 2 * dy)
      // The larger plate goes first. The second one covers all but a border one interface pixel
      // wide, which becomes the frame.
      plate(`place:${district}` === destination ? gold! : plain!, aside + frame, above + frame)
      plate(fill!, aside, above)
      text.setPosition(left / zoom, top / zoom).setScale(1 / zoom)
    }
  }

  return {
    restyle,
    place,
    // The id needs the prefix, as in `place:office`. Any id that matches no district leaves all
    // frames plain.
    highlight(placeId) {
      destination = placeId
      place()
    },
  }
}
