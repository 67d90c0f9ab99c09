/** A plain room for a scene that has no map: its name, and a box for each place within it. */
import type * as Phaser from 'phaser'
import { translate } from '@/app/messages/catalogue'
import type { WorldPlace } from '@/game/core/world/records'
import { mainRoomId, sceneDisplayName, worldMapScene } from '@/game/core/world/scene-registry'
import { colorTokenToInt, readTokenNumber, tokenTextStyle } from '@/ui-kit/tokens/read-tokens'
import type { MapRect } from '../../map/map-data'
import type { SceneDeps } from '../../runtime/scene-deps'
import { Ground } from '../../walk/ground'
import { BaseScene } from '../base-scene'
import { childBox, connectorPoint, findScenePlace, room, walls } from './placeholder-layout'

/**
 * Keyed by the interactable's id; an id that is not listed gets a plain square.
 */
const interactableIcons: Record<string, string> = {
  'interactable:stove': '🔥',
  'interactable:restaurant_counter': '🍽',
  'interactable:washing_machine': '🧺',
  'interactable:computer': '💻',
  'interactable:package': '🎒',
  'interactable:phone': '📱',
}
const iconSpacing = 26

/**
 * A function, so that the token is read when something is drawn and not when the module loads.
 */
const strokeWidth = () => readTokenNumber('--px-line-1', '--px-line-1', 1)

/**
 * Draws everything in `buildMap`, from the world as it is at that moment. Depths run from the
 * floor at 0 through walls and boxes to icons' squares and dots at 3, with text on top at 4.
 */
export class PlaceholderScene extends BaseScene {
  constructor(sceneKey: string, name: string, deps: SceneDeps) {
    super(sceneKey, sceneKey, { name, tiled: false, outdoor: false, camera: { mode: 'fit' } }, deps)
  }

  protected buildMap(): Ground {
    const { world } = this.deps
    const places = Object.values(world.places)
    const place = findScenePlace(this.mapKey, places, (id) => world.placeToScene(id))
    // Without a matching place the room stays empty and shows the name from the scene's
    // definition.
    const children = place ? places.filter(({ parent_id }) => parent_id === place.id) : []

    this.block({ x: 0, y: 0, ...room }, '--px-scene-floor', 0)
    for (const wall of walls) this.block(wall, '--px-scene-wall', 1)
    this.write(room.width / 2, 22, place?.full_name || this.sceneDef.name, '--px-text-16').setFontStyle('bold')
    // `childBox` divides by a number derived from the count, which is never 0 here because an
    // empty list draws nothing.
    children.forEach((child, index) => this.drawChild(child, childBox(index, children.length)))
    if (place?.is_default) this.drawConnector()
    const note = translate('chrome.scene.under_construction')
    // Replaces the centred origin set by `write`, so the note's bottom right corner sits 14 px
    // from both edges.
    this.write(room.width - 14, room.height - 14, note, '--px-text-9', '--px-text-dim').setOrigin(1)

    this.points.spawnPoints.set(mainRoomId, { x: room.width / 2, y: room.height / 2 + 40 })
    // Only the walls block the way; the boxes and icons are not passed on as obstacles.
    return new Ground(room.width, room.height, walls)
  }

  private drawChild({ name, interactables = {}, npcs = [] }: WorldPlace, box: MapRect): void {
    const middle = { x: box.x + box.width / 2, y: box.y + box.height / 2 }
    this.block(box, '--px-scene-panel', 2).setStrokeStyle(strokeWidth(), colorTokenToInt('--px-scene-panel-border'))
    this.write(middle.x, box.y + 14, name, '--px-text-12')
    Object.values(interactables).forEach(({ id }, index, all) => {
      // Centres the row on the box: three icons lie at offsets of -26, 0 and 26 px.
      const [x, y] = [middle.x + (index - (all.length - 1) / 2) * iconSpacing, middle.y - 6]
      this.block({ x: x - 10, y: y - 10, width: 20, height: 20 }, '--px-scene-interactable', 3)
      this.write(x, y, interactableIcons[id] ?? '⬛', '--px-text-13')
      // The point to walk to lies 12 px below the lower edge of the icon's square.
      this.points.targets.set(id, { x, y: y + 22 })
    })
    // Only the number of `npcs` matters. The dots start near the box's bottom right corner and go
    // left in steps of 12 px.
    for (const index of npcs.keys()) {
      const [x, y] = [box.x + box.width - 14 - 12 * index, box.y + box.height - 14]
      this.add.circle(x, y, 4, colorTokenToInt('--px-scene-npc')).setDepth(3)
    }
  }

  private drawConnector(): void {
    const { x, y } = connectorPoint(this.mapKey, worldMapScene)
    // Uses the same point as the circles below, so the exit works where it is drawn.
    this.points.transitions.push({ name: worldMapScene, x, y })
    this.add.circle(x, y, 6, colorTokenToInt('--px-scene-connector')).setDepth(3)
    this.add.circle(x, y, 10).setStrokeStyle(strokeWidth(), colorTokenToInt('--px-success-text')).setDepth(3)
    this.write(x, y - 14, sceneDisplayName(worldMapScene), '--px-text-9', '--px-text-dim').setOrigin(0.5, 1)
  }

  private block({ x, y, width, height }: MapRect, token: string, depth: number): Phaser.GameObjects.Rectangle {
    // Phaser places a rectangle by its centre unless told otherwise, whereas a `MapRect` gives the
    // top left corner.
    return this.add.rectangle(x, y, width, height, colorTokenToInt(token)).setOrigin(0).setDepth(depth)
  }

  private write(
    x: number,
    y: number,
    text: string,
    sizeToken: string,
    colorToken = '--px-text',
  ): Phaser.GameObjects.Text {
    return this.add.text(x, y, text, tokenTextStyle({ sizeToken, colorToken })).setOrigin(0.5).setDepth(4)
  }
}
