import { beforeEach, describe, expect, test } from 'vitest'
import { AssetMissingError } from '@/app/telemetry/fault-or-environment'
import type { StandingBody } from '@/game/core/playback/beats'
import { registerSceneAnims } from './animations/engine-animations'
import { farmToolAnimKey } from './farm/farm-tools'
import { actorAppearance, appearanceSheetKey, type ActorLook } from './looks/actor-look'
import { catAnimKey, dogAnimKey } from './pets/pets'
import { registerActorTexture, type ActorTextureOptions } from './actor-textures'
import { composePerformerSheet, composeSoakSheet } from './sheets/character-sheets'
import { releaseAllSheets } from './sheets/sheet-compositor'
import { sweepActorSheetTextures } from './sheets/sheet-sweep'
import { fakeBrowser, filesOn, gate, placesOn, until, type FakeBrowser } from './testing/browser'
import { fakeEngine, lookOf, type FakeEngine } from './testing/engine'

const ann = lookOf({ skin: 3, eyes: 4 })
const ANN = 'char_3-4-1-1-1-1-X-X'
const farmHand = lookOf({ wardrobe: 'farm' })
const work = (work_kind: string): StandingBody => ({ action: 'work', work_kind })

let browser: FakeBrowser
let engine: FakeEngine
beforeEach(() => {
  browser = fakeBrowser()
  engine = fakeEngine()
  releaseAllSheets()
})

const register = (look: ActorLook, options?: ActorTextureOptions) => registerActorTexture(engine.scene, look, options)

describe('a resident in the city', () => {
  test.each<[ActorTextureOptions, string[]]>([
    [{}, []],
    [{ body: { action: 'sleep' }, animationSuffix: 'sit2_left' }, []],
    [{ body: { action: 'wash' }, animationSuffix: 'phone_out' }, ['combat', 'phone']],
    [{ body: { action: 'workout', workout_kind: 'weights' } }, ['lift']],
    [{ body: work('renovation') }, ['pickup', 'renovation']],
    [{ body: work('guitar'), animationSuffix: 'soak_down' }, ['guitar', 'soak']],
    [{ animationSuffix: 'pool_lounge', animationActions: ['gift'] }, ['gift', 'pool']],
    [{ body: { action: 'basketball', rim: { x: 0, y: 0 }, hoop_depth: 0 } }, ['park_basketball', 'pickup', 'throw']],
  ])('with the texture options %j, loads the base sheet and the extra sheets %j', async (options, sheets) => {
    expect(await register(ann, options)).toBe(ANN)
    const others = [...engine.textures.keys()].map((key) => key.replace(`${ANN}__bundle_`, ''))
    expect(others.sort()).toEqual([ANN, ...sheets].sort())
  })

  test.each([
    ['idle_down', `${ANN} 18…23 at 4 loop`],
    ['sit2_left', `${ANN} 72…77 at 4 loop`],
    ['phone_away', `${ANN}__bundle_phone 9…11 at 6 once`],
    ['read_books', `${ANN}__bundle_read 6…11 at 4 loop`],
    ['hurt_down', `${ANN}__bundle_combat 57…59 at 8 once`],
    ['guitar_down', `${ANN}__bundle_guitar 0…11 at 10 loop`],
    ['pool_lounge', `${ANN}__bundle_pool 24…24 at 8 loop`],
  ])(
    'has the right frames and speed in the animation %s, also when registered several times',
    async (animationSuffix, frames) => {
      await Promise.all([register(ann, { animationSuffix }), register(ann, { animationSuffix })])
      await register(ann, { animationSuffix })
      expect(engine.describe(`${ANN}_${animationSuffix}`)).toBe(frames)
    },
  )

  test('has cart and bubble animations if their images are loaded', async () => {
    for (const key of ['cart', 'bubbles']) engine.scene.textures.addImage(key, {})
    registerSceneAnims(engine.scene)
    expect(['cart_left', 'bubble_base_in', 'bubble_hold_zzz'].map(engine.describe)).toEqual([
      'cart 6…8 at 4 loop',
      'bubbles 10…13 at 10 once',
      'bubbles 56…57 at 4 loop',
    ])
  })

  test('is shown without hair while the hair image loads slowly, and updated once it has loaded', async () => {
    const hair = gate()
    browser.answer('Hairstyle_02_32x32_03', hair.opened)
    const bo = lookOf({ hair_style: 2, hair_variant: 3 })
    const shown = register(bo)
    await until(() => expect(browser.asked.at(-1)).toContain('Hairstyle_02_32x32_03'))
    browser.runOutOfTime(1000)
    const texture = engine.textures.get((await shown)!)!
    const files = () => filesOn(texture.source as HTMLCanvasElement)
    expect([files().some((file) => file.startsWith('Hair')), files().length, texture.updates]).toEqual([false, 3, 0])
    hair.open()
    await until(() => expect(texture.updates).toBe(1))
    expect(files().at(-1)).toBe('Hairstyle_02_32x32_03.png')
  })

  test('keeps its own head when playing the guitar, and wears no clothes in the bath', async () => {
    const sheet = await composePerformerSheet(ann, 'guitar')
    const head = ['Body_32x32_03.png', 'Eyes_32x32_04.png', 'Hairstyle_01_32x32_01.png']
    expect([...new Set(filesOn(sheet))]).toEqual(['guitar-body.png', ...head, 'guitar-foreground.png'])
    expect(placesOn(sheet).slice(9, 11)).toEqual([
      [576, 0, 32, 46, 144, -4, 32, 46], // the third frame: the head, then the neck
      [584, 46, 16, 2, 152, 42, 16, 2],
    ])
    const bath = await composeSoakSheet(ann)
    expect([...new Set(filesOn(bath))]).toEqual([...head, 'water.png'])
    expect(placesOn(bath).at(-2)).toEqual([736, 0, 32, 50, 160, -4, 32, 50])
  })

  test.each<[StandingBody, string]>([
    [{ action: 'farm_work', operation: 'till' }, 'unknown city body action: farm_work'],
    [work(''), 'work stance 缺少 work_kind'],
    [work('mining'), '未知 work_kind: mining'],
    [{ action: 'workout', workout_kind: 'yoga' }, '未知 workout_kind: yoga'],
  ])('with the invalid body state %j is rejected', async (body, message) => {
    await expect(register(ann, { body })).rejects.toThrow(message)
    expect(engine.textures.size).toBe(0)
  })
})

describe('a farm hand', () => {
  const hen = { animal_id: 'hen', livestock: 'chicken', stage: 'adult' } as const

  test.each<[StandingBody, string[]]>([
    [{ action: 'farm_work', operation: 'harvest' }, []],
    [{ action: 'farm_work', operation: 'slaughter' }, ['farm_tool_chopping']],
    [{ action: 'farm_work', operation: 'slaughter', farm_animal: { phase: 'meat', animal: hen } }, []],
    [{ action: 'fishing', phase: 'wait' }, ['farm_tool_fishing_idle']],
  ])('with the body state %j, loads the farm sheet and the tool sheets %j', async (body, tools) => {
    const key = await register(farmHand, { body })
    expect(key).toBe(appearanceSheetKey(farmHand))
    expect([...engine.textures.keys()].filter((other) => other !== key)).toEqual(tools)
    expect(engine.describe(`${key}_farm_watering_down`)).toBe(`${key} 322…335 at 10 loop`)
  })

  test('has a tool animation with the timing of its body, once the image of the tool has loaded', async () => {
    const animate = () => farmToolAnimKey(engine.scene, 'farm_fishing_pull', 'left')
    expect(animate).toThrow('farm tool texture 未加载: farm_tool_fishing_pull')
    await register(farmHand, { body: { action: 'fishing', phase: 'pull' } })
    const frame = 'farm_fishing_pull_left'
    expect(engine.describe(animate())).toBe(`farm_tool_fishing_pull ${frame}_0…${frame}_1 at 8 loop`)
    expect(engine.textures.get('farm_tool_fishing_pull')?.named.get(`${frame}_1`)).toEqual([160, 320, 160, 160])
  })
})

describe('pets', () => {
  const [CAT, DOG] = ['pet_cat_kira', 'farm_dog_basenji_brown']

  test.each([
    [catAnimKey(CAT, 'eat', 'up'), `${CAT} 54…59 at 4 loop`],
    [catAnimKey(CAT, 'sleep', 'left'), `${CAT} 72…79 at 4 loop`],
    [catAnimKey(CAT, 'sit'), `${CAT} 96…103 at 4 loop`],
    [catAnimKey(CAT, 'sit', 'left'), `${CAT} 12…17 at 4 loop`],
    [dogAnimKey(DOG, 'bark', 'left'), `${DOG} 102…104 at 7 loop`],
    [dogAnimKey(DOG, 'happy'), `${DOG} 120…125 at 6 loop`],
    [dogAnimKey(DOG, 'happy', 'right'), `${DOG} 0…5 at 4 loop`],
    [dogAnimKey(DOG, 'sleep', 'up'), `${DOG} 144…151 at 3 loop`],
  ])('the animation %s has the right frames and speed', async (key, frames) => {
    await Promise.all([register({ kind: 'cat', variant: 'kira' }), register({ kind: 'dog' })])
    expect(engine.describe(key)).toBe(frames)
  })

  test('throw for an unsupported action or an unknown variant', async () => {
    expect(() => catAnimKey(CAT, 'bark')).toThrow('Unsupported cat action: bark')
    expect(() => dogAnimKey(DOG, 'sit')).toThrow('[PetActorSprite] unsupported dog action: sit')
    await expect(register({ kind: 'cat', variant: 'tom' })).rejects.toThrow('Unknown cat appearance: tom')
  })

  test('report a missing image file; two later requests share one download', async () => {
    const hugo: ActorLook = { kind: 'cat', variant: 'hugo' }
    browser.answer('hugo', 'missing', 1)
    await expect(register(hugo)).rejects.toBeInstanceOf(AssetMissingError)
    expect(await Promise.all([register(hugo), register(hugo)])).toEqual(['pet_cat_hugo', 'pet_cat_hugo'])
    expect(browser.asked).toHaveLength(2)
  })
})

test.each<[string, ActorLook, string | null]>([
  ['resident', lookOf({ skin: 8, wardrobe: null }), 'char_8-1-1-1-1-1-X-X'],
  ['farm hand', { ...farmHand, skin: 8 }, null],
  ['dog', { kind: 'dog' }, null],
])('no texture is added for a %s who leaves while the files load', async (_, look, answer) => {
  const download = gate()
  browser.answer('', download.opened)
  let active = true
  const key = register(look, { isActive: () => active })
  await until(() => expect(browser.asked).not.toEqual([]))
  active = false
  download.open()
  expect([await key, engine.textures.size]).toEqual([answer, 0])
})

test('the texture sweep frees the textures of residents who are not shown, but not those of pets', async () => {
  const bo = lookOf({ skin: 5 })
  await Promise.all([
    register(ann, { body: { action: 'read' } }),
    register(bo, { body: work('singing'), animationSuffix: 'pool_up' }),
    register(farmHand, { body: { action: 'farm_work', operation: 'till' } }),
    register({ kind: 'dog' }),
  ])
  farmToolAnimKey(engine.scene, 'farm_dig', 'up')
  const sheets = [bo, farmHand].map((look) => engine.textures.get(appearanceSheetKey(look))?.source)

  sweepActorSheetTextures(engine.scene, new Set([ANN, appearanceSheetKey(farmHand)]))
  expect(engine.textures.has('farm_tool_dig')).toBe(true)
  sweepActorSheetTextures(engine.scene, new Set([ANN]))
  expect([...engine.textures.keys()].sort()).toEqual([ANN, `${ANN}__bundle_read`, 'farm_dog_basenji_brown'])
  expect([...engine.animations.keys()].filter((key) => !key.startsWith(ANN) && !key.includes('dog'))).toEqual([])
  expect(sheets).toMatchObject([{ width: 0 }, { width: 0 }])

  await register(bo)
  expect(engine.textures.get(appearanceSheetKey(bo))?.source).toMatchObject({ width: 1024 })
})

test('the look of a resident comes from its record, of a pet from its kind, of a passer-by from its id', () => {
  const role = { actor_id: 'abc', actor_kind: 'role' }
  const other = { actor_id: 'abc', actor_kind: 'npc' }
  const looks = [
    actorAppearance(role, { basic_info: { appearance: ann }, appearance: farmHand }),
    actorAppearance(role, { appearance: ann }),
    actorAppearance({ ...other, sprite_kind: 'cat', sprite_variant: 'roxy' }),
    actorAppearance(other),
  ]
  expect(looks.map(appearanceSheetKey)).toEqual([ANN, ANN, 'pet_cat_roxy', 'char_2-5-20-7-6-4-4-2'])
  expect(() => actorAppearance(role, {})).toThrow('role actor 缺少 appearance: abc')
})
