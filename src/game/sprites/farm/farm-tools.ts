/** Farm tools are separate sprites, drawn in front of or behind the resident who uses them, with the same timing. */
import type { StandingBody } from '@/game/core/playback/beats'
import { sheetDirections, type AnimationSpec, type Direction } from '../animations/city-animations'
import { registerAnim, type SpriteScene } from '../animations/engine-animations'
import { ensureFileTexture } from '../engine-textures'
import type { ComposeInterest } from '../sheets/sheet-compositor'
import {
  farmCharacterAnims,
  farmToolActions,
  farmToolSheets,
  type FarmAction,
  type FarmTool,
  type FarmToolTexture,
} from './farm-catalogue'
import { farmOperationAction, fishingPhaseAction } from './farm-work-and-fishing'

/**
 * Null means that the action has no tool, as with farm_walk or farm_harvest.
 */
export const farmToolSpec = (action: FarmAction): FarmTool | null => farmToolActions[action] ?? null

/**
 * Fishing picks the tool by phase and farm work by operation; for example, the phase wait leads to
 * farm_fishing_idle and its texture. A null body or another action gives null, but an unknown
 * phase or operation throws.
 */
export function farmToolTextureFor(body: StandingBody | null): FarmToolTexture | null {
  if (body?.action === 'fishing') return farmToolSpec(fishingPhaseAction(body.phase))?.texture ?? null
  if (body?.action !== 'farm_work') return null
  const phase = body.farm_animal?.phase
  // Has to come before the operation is looked up, since an operation such as slaughter would
  // otherwise bring its tool.
  if (phase === 'meat' || phase === 'place') return null // the resident only watches the animal
  return farmToolSpec(farmOperationAction(body.operation))?.texture ?? null
}

/**
 * Must have finished before farmToolAnimKey is called for an action with this texture.
 */
export async function loadFarmToolTexture(
  scene: SpriteScene,
  texture: FarmToolTexture,
  requester: ComposeInterest = {},
): Promise<void> {
  await ensureFileTexture(scene, texture, `farm_generator/Tools/${farmToolSheets[texture]}`, requester)
}

/**
 * The strict form of farmToolSpec, for callers that can't go on without a tool.
 */
function toolOf(action: FarmAction): FarmTool {
  const tool = farmToolSpec(action)
  if (!tool) throw new Error(`farm action 不使用工具: ${action}`)
  return tool
}

/**
 * The names of frames and their order in the animation come from here, so adding and playing them
 * can't differ. For farm_dig they end in _0 to _8.
 */
const frameNames = (action: FarmAction, direction: Direction, { frames }: FarmTool) =>
  Array.from({ length: frames }, (_, i) => `${action}_${direction}_${i}`)

function addFarmToolFrames({ textures }: SpriteScene, action: FarmAction, tool: FarmTool): void {
  const { texture: key, frameSize: size } = tool
  if (!textures.exists(key)) throw new Error(`farm tool texture 未加载: ${key}`)
  const texture = textures.get(key)
  // A direction's place in sheetDirections is its row, so that order must match the sheet. With
  // 96-pixel frames, column 3 of row 2 starts at x 288, y 192.
  sheetDirections.forEach((direction, row) =>
    frameNames(action, direction, tool).forEach((name, column) => {
      // The first call adds the frames of all directions, so calls for the other directions find
      // them there.
      if (!texture.has(name)) texture.add(name, 0, column * size, row * size, size, size)
    }),
  )
}

export function farmToolAnimKey(scene: SpriteScene, action: FarmAction, direction: Direction): string {
  const tool = toolOf(action)
  const key = `farmtool_${action}_${direction}`
  // Returning early also skips the texture check and the cutting of frames.
  if (scene.anims.exists(key)) return key
  addFarmToolFrames(scene, action, tool)
  // The resident's own animation supplies the timing, which keeps the tool in step. The frame
  // counts in both tables must therefore agree.
  const body: AnimationSpec = farmCharacterAnims[action][direction]
  registerAnim(scene, key, tool.texture, frameNames(action, direction, tool), body)
  return key
}

/** How many pixels below the feet the lower edge of a tool's frame is. */
export const farmToolOverlayOffset = (frameSize: FarmTool['frameSize']): number => ({ 96: 32, 160: 64 })[frameSize]
