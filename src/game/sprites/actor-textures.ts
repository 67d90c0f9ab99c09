/** Loads the sheets that the engine needs before an actor appears, changes its look or acts. */
import type { StandingBody } from '@/game/core/playback/beats'
import type { Appearance } from '@/game/core/world/records'
import { cityAnimationAction, type ActionAnimation } from './animations/action-animations'
import {
  registerCityCharacterAnims,
  registerPerformerAnim,
  registerPoolAnims,
  registerSoakAnim,
  type SpriteScene,
} from './animations/engine-animations'
import { performerTemplates, poolSheetFile } from './animations/musicians-and-bathers'
import { addSheet, ensureFileTexture } from './engine-textures'
import { farmAppearanceFromCity } from './farm/farm-look'
import { ensureFarmSheet } from './farm/farm-sheets'
import { farmToolTextureFor, loadFarmToolTexture } from './farm/farm-tools'
import type { ActorLook } from './looks/actor-look'
import { characterSheetKey } from './looks/appearance-layers'
import { loadCatSheet, loadFarmDogSheet } from './pets/pets'
import { composeActionSheet } from './sheets/character-sheets'
import type { ComposeInterest } from './sheets/sheet-compositor'
import {
  bundleForAnimation,
  bundleSheetKey,
  isPerformer,
  resolveCityAnimName,
  type SheetName,
} from './sheets/sheet-keys'
import { sheetFrameHeight, sheetFrameWidth } from './sheets/sheet-layout'

export interface ActorTextureOptions extends ComposeInterest {
  body?: StandingBody | null // what the actor does, or will do next
  /** The actor's current animation, such as `walk_down`. Its pictures are loaded, too, so that it can go on. */
  animationSuffix?: string | null
  animationActions?: readonly ActionAnimation[] // further animations to load
}

const characterFrame = { frameWidth: sheetFrameWidth, frameHeight: sheetFrameHeight }

/**
 * Loads the sheets that an actor needs, and returns the texture key of its main sheet. The result can be null if
 * `isActive` has returned false meanwhile.
 */
export async function registerActorTexture(
  scene: SpriteScene,
  look: ActorLook,
  { body = null, animationSuffix = null, animationActions = [], ...requester }: ActorTextureOptions = {},
): Promise<string | null> {
  if ('kind' in look)
    return look.kind === 'cat' ? loadCatSheet(scene, look.variant, requester) : loadFarmDogSheet(scene, requester)
  const wardrobe = look.wardrobe ?? 'city'
  if (wardrobe === 'farm') return ensureFarmHand(scene, look, body, requester)
  if (wardrobe !== 'city') throw new Error(`unknown character wardrobe: ${String(wardrobe)}`)

  const actions = [...animationActions]
  if (body) actions.push(cityAnimationAction(body))
  if (body?.action === 'work' && body.work_kind === 'renovation') actions.push('play')
  if (body?.action === 'basketball') actions.push('walk', 'pick_up')
  const swims = animationSuffix?.startsWith('pool_')
  if (animationSuffix && !swims) actions.push(animationOf(animationSuffix))

  await Promise.all([
    ensureCitySheets(scene, look, actions, requester),
    body?.action === 'basketball' && loadBasketballTexture(scene, requester),
    (body?.action === 'pool' || swims) && ensurePoolSheet(scene, look, requester),
  ])
  return characterSheetKey(look)
}

/** Returns the animation that a suffix names, such as `walk` for `walk_down`. */
function animationOf(suffix: string): ActionAnimation {
  const name = suffix.replace(/_down$/, '')
  return suffix !== name && (name === 'soak' || isPerformer(name)) ? name : resolveCityAnimName(suffix)
}

async function ensureFarmHand(
  scene: SpriteScene,
  look: Appearance,
  body: StandingBody | null,
  requester: ComposeInterest,
): Promise<string | null> {
  const tool = farmToolTextureFor(body)
  const [key] = await Promise.all([
    ensureFarmSheet(scene, farmAppearanceFromCity(look), requester),
    tool && loadFarmToolTexture(scene, tool, requester),
  ])
  return key
}

async function ensureCitySheets(
  scene: SpriteScene,
  look: Appearance,
  actions: readonly ActionAnimation[],
  requester: ComposeInterest = {},
): Promise<void> {
  const sheets = new Set<SheetName>(['base', ...actions.map(sheetOf)])
  await Promise.all([...sheets].map((sheet) => ensureActionSheet(scene, look, sheet, requester)))
}

const sheetOf = (action: ActionAnimation): SheetName =>
  action === 'soak' || isPerformer(action) ? action : bundleForAnimation(action)

/** Loads the sheet into the engine and returns its texture's key, or null if it is no longer wanted. */
export async function ensureActionSheet(
  scene: SpriteScene,
  look: Appearance,
  name: SheetName,
  requester: ComposeInterest = {},
): Promise<string | null> {
  const { isActive = () => true } = requester
  if (!isActive()) return null
  const characterKey = characterSheetKey(look)
  const key = bundleSheetKey(characterKey, name)
  if (!scene.textures.exists(key)) {
    const sheet = await composeActionSheet(look, name, requester)
    if (!sheet || !isActive()) return null
    const { frameWidth } = isPerformer(name) ? performerTemplates[name] : characterFrame
    addSheet(scene, key, sheet, { ...characterFrame, frameWidth })
  }
  if (name === 'soak') registerSoakAnim(scene, characterKey, key)
  else if (isPerformer(name)) registerPerformerAnim(scene, characterKey, name, key)
  else registerCityCharacterAnims(scene, characterKey, name, key)
  return key
}

export async function ensurePoolSheet(
  scene: SpriteScene,
  look: Appearance,
  requester: ComposeInterest = {},
): Promise<void> {
  const characterKey = characterSheetKey(look)
  const key = bundleSheetKey(characterKey, 'pool')
  if (await ensureFileTexture(scene, key, poolSheetFile(look), requester, characterFrame))
    registerPoolAnims(scene, characterKey, key)
}

async function loadBasketballTexture(scene: SpriteScene, requester: ComposeInterest = {}): Promise<void> {
  await ensureFileTexture(scene, 'park_basketball', 'sprites/basketball.png', requester)
}
