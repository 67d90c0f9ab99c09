/** Tells the engine which frames of a sheet make up each animation. Leaves existing animations unchanged. */
import { farmCharacterAnims, farmPhoneAnims } from '../farm/farm-catalogue'
import type { PerformerName } from '../sheets/sheet-keys'
import { animationBundles, bundleSourceFrames, sourceFramesOf, type Bundle } from '../sheets/sheet-layout'
import { bubbleBaseInFrames, cartFrameRate, cartAnims, emoteBubbleFrames } from './bubbles-and-cart'
import {
  cityCharacterAnims,
  isAnimGroup,
  type AnimationEntry,
  type AnimationGroup,
  type AnimationSpec,
} from './city-animations'
import { performerTemplates, poolFrameRate, poolFrames, soakTemplate } from './musicians-and-bathers'

/** The parts of an engine scene that sprites use. */
export interface SpriteScene {
  textures: {
    exists(key: string): boolean
    get(key: string): {
      source: { update(): void }[]
      has(frame: string): boolean
      add(frame: string, source: number, x: number, y: number, width: number, height: number): unknown
    }
    addImage(key: string, source: object): unknown
    addSpriteSheet(key: string, source: object, frame: { frameWidth: number; frameHeight: number }): unknown
  }
  anims: {
    exists(key: string): boolean
    create(animation: {
      key: string
      frames: { key: string; frame: number | string }[]
      frameRate: number
      repeat: number
    }): unknown
  }
}

const FOR_EVER = -1

export function registerAnim(
  { anims }: SpriteScene,
  key: string,
  textureKey: string,
  frames: readonly (number | string)[],
  { rate, repeat = FOR_EVER }: { rate: number; repeat?: number },
): void {
  if (anims.exists(key)) return
  anims.create({ key, frames: frames.map((frame) => ({ key: textureKey, frame })), frameRate: rate, repeat })
}

const upTo = (count: number) => Array.from({ length: count }, (_, i) => i)

/** The part of each animation's key after the character key, such as `walk_down`, `sleep_single` or `phone_out`. */
function suffixesOf(animation: string, entry: AnimationEntry | AnimationGroup): [string, AnimationSpec][] {
  if (isAnimGroup(entry)) return Object.entries(entry.animFrames)
  return Object.entries(entry).map(([part, spec]) => [`${animation}_${part}`, spec])
}

export function registerCityCharacterAnims(
  scene: SpriteScene,
  characterKey: string,
  bundle: Bundle,
  textureKey: string,
): void {
  let frames: number[] | undefined
  for (const animation of animationBundles[bundle])
    for (const [suffix, spec] of suffixesOf(animation, cityCharacterAnims[animation])) {
      const key = `${characterKey}_${suffix}`
      if (scene.anims.exists(key)) continue // usually true, because this runs before every beat
      const strip = (frames ??= bundleSourceFrames(bundle))
      const onStrip = sourceFramesOf(spec).map((frame) => strip.indexOf(frame))
      registerAnim(scene, key, textureKey, onStrip, spec)
    }
}

/** Registers the animations that all residents share. */
export function registerSceneAnims(scene: SpriteScene): void {
  if (scene.textures.exists('cart')) registerCartAnim(scene)
  if (scene.textures.exists('bubbles')) registerBubbleAnims(scene)
}

function registerCartAnim(scene: SpriteScene): void {
  for (const [direction, frames] of Object.entries(cartAnims))
    registerAnim(scene, `cart_${direction}`, 'cart', frames, { rate: cartFrameRate })
}

function registerBubbleAnims(scene: SpriteScene): void {
  registerAnim(scene, 'bubble_base_in', 'bubbles', bubbleBaseInFrames, { rate: 10, repeat: 0 })
  for (const [emote, frames] of Object.entries(emoteBubbleFrames))
    registerAnim(scene, `bubble_hold_${emote}`, 'bubbles', frames, { rate: 4 })
}

export function registerFarmAnims(scene: SpriteScene, farmKey: string): void {
  const animations = Object.entries(farmCharacterAnims).flatMap(([action, entry]) => suffixesOf(action, entry))
  for (const [suffix, spec] of [...animations, ...Object.entries(farmPhoneAnims)])
    registerAnim(scene, `${farmKey}_${suffix}`, farmKey, sourceFramesOf(spec), spec)
}

export function registerPerformerAnim(
  scene: SpriteScene,
  characterKey: string,
  performer: PerformerName,
  textureKey: string,
): void {
  const { frameCount, frameRate } = performerTemplates[performer]
  registerAnim(scene, `${characterKey}_${performer}_down`, textureKey, upTo(frameCount), { rate: frameRate })
}

export function registerSoakAnim(scene: SpriteScene, characterKey: string, textureKey: string): void {
  const { frameCount, frameRate } = soakTemplate
  registerAnim(scene, `${characterKey}_soak_down`, textureKey, upTo(frameCount), { rate: frameRate })
}

export function registerPoolAnims(scene: SpriteScene, characterKey: string, textureKey: string): void {
  for (const [name, frames] of Object.entries(poolFrames))
    registerAnim(scene, `${characterKey}_pool_${name}`, textureKey, frames, { rate: poolFrameRate })
}
