/** An engine for the tests: it keeps the textures and animations that it is given. */
import type { Appearance } from '@/game/core/world/records'
import type { SpriteScene } from '../animations/engine-animations'
import type { FrameSize } from '../engine-textures'
import type { SweptEngine } from '../sheets/sheet-sweep'

/**
 * What the fake remembers about a texture. `frame` is set only if a frame size was passed, and
 * `named` holds the frames added by name.
 */
interface Texture {
  source: object
  frame?: FrameSize
  named: Map<string, number[]> // frame name → x, y, width, height
  updates: number // how often the engine was told that the picture has changed
}

/**
 * Derived from the scene's own `create`, so the fake follows any change to that type.
 */
type Animation = Parameters<SpriteScene['anims']['create']>[0]

export interface FakeEngine {
  scene: SpriteScene & SweptEngine
  textures: Map<string, Texture>
  animations: Map<string, Animation>
  /** An animation as text: texture, first and last frame, frames per second, and whether it repeats. */
  describe(animation: string): string | undefined
}

/**
 * Both maps are shared between the returned scene and the test, so a test can inspect or prepare
 * what the scene sees.
 */
export function fakeEngine(): FakeEngine {
  const textures = new Map<string, Texture>()
  const animations = new Map<string, Animation>()
  // Throws for a key that is still present, which exposes code that loads something twice. After
  // `remove`, the key may be added again.
  function addOnce<Value>(table: Map<string, Value>, key: string, value: Value): void {
    if (table.has(key)) throw new Error(`${key} is added twice`)
    table.set(key, value)
  }
  const addTexture = (key: string, source: object, frame?: FrameSize) =>
    addOnce(textures, key, { source, frame, named: new Map(), updates: 0 })

  const scene: FakeEngine['scene'] = {
    textures: {
      exists: (key) => textures.has(key),
      // An unknown key fails only when the result is used, not here.
      get: (key) => ({
        source: [{ update: () => void textures.get(key)!.updates++ }],
        has: (name) => textures.get(key)!.named.has(name),
        // Ignores the source index. Adding the same name again replaces the box without an error.
        add: (name, _source, ...box) => textures.get(key)!.named.set(name, box),
      }),
      addImage: addTexture,
      addSpriteSheet: addTexture,
      getTextureKeys: () => [...textures.keys()],
      // Leaves the texture's animations in place, so the tested code has to remove them itself.
      remove: (key) => textures.delete(key),
    },
    anims: {
      exists: (key) => animations.has(key),
      create: (animation) => addOnce(animations, animation.key, animation),
      // Goes by the first frame alone. An animation without frames belongs to no texture.
      getAnimsFromTexture: (texture) =>
        [...animations.values()].filter(({ frames }) => frames[0]?.key === texture).map(({ key }) => key),
      remove: (key) => animations.delete(key),
    },
  }
  function describe(key: string): string | undefined {
    const animation = animations.get(key)
    if (!animation) return undefined
    const { frames, frameRate, repeat } = animation
    // Any `repeat` other than 0 or undefined reads as `loop`, including -1.
    return `${frames[0]?.key} ${frames[0]?.frame}…${frames.at(-1)?.frame} at ${frameRate} ${repeat ? 'loop' : 'once'}`
  }
  return { scene, textures, animations, describe }
}

/**
 * A complete look from which a test changes only the fields that matter to it.
 */
export const lookOf = (differences: Partial<Appearance> = {}): Appearance => ({
  skin: 1,
  eyes: 1,
  hair_style: 1,
  hair_variant: 1,
  outfit_style: 1,
  outfit_variant: 1,
  accessory_style: null,
  accessory_variant: null,
  ...differences,
})
