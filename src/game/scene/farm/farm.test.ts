/*
 * Tests the farm from its tile arithmetic up to animals that residents lead about. The helpers
 * build a farm state with plots and pens, and `openFarm` puts a `FarmProjection` into a rehearsed
 * scene. Most tests then apply states to it, let time pass and compare what the scene shows.
 * Applying a state is what fills the pens, so tests that skip it have no animals there.
 */
import { describe, expect, test, vi } from 'vitest'
import type { FarmAnimalCue } from '@/game/core/playback/beats'
import { seededRandom } from '@/game/core/testing/story-fixtures'
import type { FarmCell, FarmPlot, FarmState, ScenePenState } from '@/game/core/world/records'
import { farmHand, play, point, seen, stand, startRehearsal } from '../actor/testing/rehearsal'
import type { MapObject } from '../map/map-data'
import { cropTextureKey, fieldTextureKeys, ranchAnimalSprites, ranchTextureKey } from './crops-and-livestock'
import { plotTiles } from './field-pictures'
import { FarmProjection, type PenObject } from './live-farm'

/** Returns a fallow plot, except for the cells in `worked`, which are given by their index. */
function plotOf(plot_id: string, worked: Record<number, Partial<FarmCell>> = {}): FarmPlot {
  // The plot itself stays fallow even when cells are worked, so it needs no crop of its own.
  const fallow = { visual_stage: 'fallow', crop: null, wet: false }
  // Cell 9 gets column 1 and row 1. `worked` is spread last, so a test can also overwrite the row
  // to make a cell invalid.
  const cells = Array.from({ length: 24 }, (_, n) => ({
    cell_index: n,
    column: n % 8,
    row: n >> 3,
    ...fallow,
    ...worked[n],
  }))
  return { plot_id, ...fallow, cells }
}

function penOf(pen_id: string, heads = 0, more: Partial<ScenePenState> = {}): ScenePenState {
  // Ids count from `pig0` in any pen, so a test should fill only one pen at a time. `more` can
  // replace this list, for example to make an animal adult.
  const animals = Array.from({ length: heads }, (_, slot) => ({
    animal_id: `pig${slot}`,
    slot,
    stage: 'young' as const,
  }))
  return {
    pen_id,
    construction: 'built',
    livestock: 'pig',
    heads,
    animals,
    feed_filled: false,
    eggs_filled: false,
    ...more,
  }
}

/**
 * Passing `undefined` for the plot keeps the fallow default, which lets a test change just the
 * pen.
 */
const farmOf = (plot = plotOf('1'), pen = penOf('1'), otherPlot = plotOf('2')): FarmState => ({
  farm_place_id: 'farm',
  plots: [plot, otherPlot],
  pens: [pen, penOf('2'), penOf('3')],
})

async function openFarm(penObjects: PenObject[] = []) {
  // Silences the console and also counts the errors that the farm reports.
  const reported = vi.spyOn(console, 'error').mockImplementation(() => {})
  const rehearsal = await startRehearsal()
  const { scene } = rehearsal
  // Rice is the only crop that gets an image here; other crops count as not loaded until a test
  // adds their sheet.
  const sheets = [...Object.keys(ranchAnimalSprites).map(ranchTextureKey), ...Object.values(fieldTextureKeys)]
  for (const key of [...sheets, cropTextureKey('rice')]) scene.addBlankSheet(key)
  // The farm must also be set on the scene, because a led animal finds its pen through
  // `scene.farm`.
  const farm = (scene.farm = new FarmProjection(scene, penObjects))
  /** Returns where the first pig is seen, in its pen or out of it. */
  const pigs = () =>
    scene.children.list.flatMap((one) =>
      one.name === 'pig0' && 'x' in one && 'y' in one && 'visible' in one && one.visible ? `${one.x},${one.y}` : [],
    )
  // `pigs` lists every visible copy of the first pig. A single position therefore also proves that
  // the pen's copy is hidden while the pig is led.
  return { ...rehearsal, farm, pigs, reported }
}

const rice = { visual_stage: 'mature', crop: 'rice' }

describe('farm plots', () => {
  // The tile sheet is 10 tiles wide, as the field has 8 columns and a border on both sides. Cell 9
  // is at column 1, row 1, so its frame is (1 + 1) * 10 + 1 + 1 = 22. Cells at the edge also draw
  // the border next to them, and a corner cell draws three border tiles.
  test.each([
    ['an inner cell', 9, ['22 at 32,32']],
    ['a cell at the edge', 15, ['28 at 224,32', '29 at 256,32']],
    ['a corner cell', 0, ['11 at 0,0', '10 at -32,0', '1 at 0,-32', '0 at -32,-32']],
  ])('the soil of %s is drawn with the right tiles', (_, index, tiles) => {
    const { soil } = plotTiles(plotOf('1', { [index]: { visual_stage: 'tilled' } }), {
      x: 0,
      y: 0,
      width: 256,
      height: 96,
    })
    expect(soil.map(({ frame, x, y }) => `${frame} at ${x},${y}`)).toEqual(tiles)
  })

  test('show young, ripe and withered plants at the front edge of their cells', () => {
    // The stages go to cells 9, 10 and 11, which lie side by side in row 1.
    const stages = ['growing', 'mature', 'dead'].map((visual_stage, n) => [9 + n, { ...rice, visual_stage }] as const)
    const { plants } = plotTiles(plotOf('1', Object.fromEntries(stages)), { x: 100, y: 0, width: 256, height: 96 })
    // The x is the middle of the cell, 100 + 1.5 * 32 = 148, and the y its lower edge, 2 * 32 =
    // 64. A dead plant shares its frame with a growing one and differs by `isDead`.
    expect(plants.map(({ x, y, frame, isDead }) => [x, y, frame, isDead])).toEqual([
      [148, 64, 3, false],
      [180, 64, 6, false],
      [212, 64, 3, true],
    ])
  })

  test('are redrawn only when they change; an invalid plot does not affect the others', async () => {
    const { farm, things, scene, reported } = await openFarm()
    const good = farmOf(plotOf('1', { 9: { ...rice, wet: true } }))
    farm.apply(good)
    // The plant was added last, so this is the rice.
    const plant = scene.children.last
    // The copy has equal content but new objects, so the comparison must go by value. The plant
    // would be inactive if it had been destroyed and drawn again.
    farm.apply(JSON.parse(JSON.stringify(good)))
    expect([things(), plant.active]).toEqual([['farm_field_wet', 'farm_crop_rice'], true])

    // Row 3 is out of range, so plot 1 is reported and keeps its old picture. Kale is unknown, so
    // plot 2 is reported too but still shows its soil. The pig appears in spite of both.
    farm.apply(farmOf(plotOf('1', { 9: { row: 3 } }), penOf('1', 1), plotOf('2', { 9: { ...rice, crop: 'kale' } })))
    expect(things().sort()).toEqual(['farm_crop_rice', 'farm_field_tilled', 'farm_field_wet', 'ranch_pig_young'])
    expect(reported).toHaveBeenCalledTimes(2)
    farm.apply(good)
    // A state of another farm is ignored; its fallow plots would otherwise clear the field.
    farm.apply({ ...farmOf(), farm_place_id: 'next door' })
    expect(things()).toEqual(['farm_field_wet', 'farm_crop_rice'])
  })
})

test('a crop or an animal is drawn only once its image has loaded', async () => {
  const { farm, things, scene, reported } = await openFarm()
  // Wheat has no sheet either, so both the plant and the pig lack their image at first.
  scene.textures.remove(ranchTextureKey('pig_young'))
  const state = farmOf(plotOf('1', { 9: { ...rice, crop: 'wheat' } }), penOf('1', 1))
  farm.apply(state)
  expect(things()).toEqual(['farm_field_tilled'])
  for (const key of [cropTextureKey('wheat'), ranchTextureKey('pig_young')]) scene.addBlankSheet(key)
  // The very same state is applied again, so the farm must not skip it as unchanged while pictures
  // are still owed.
  farm.apply(state)
  expect(things()).toEqual(['farm_field_tilled', 'farm_crop_wheat', 'ranch_pig_young'])
  expect(reported).not.toHaveBeenCalled()
})

describe('farm pens', () => {
  test('fences, troughs and animals are shown according to the state of the pen', async () => {
    const shown = new Set<string>()
    const object = (file: string, more: Partial<MapObject>): PenObject => ({
      sprite: { setVisible: (isVisible) => shown[isVisible ? 'add' : 'delete'](file) },
      obj: { file, x: 0, y: 0, width: 1, height: 1, farm_pen_id: 1, farm_pen_built: true, ...more },
    })
    const trough = (file: string, farm_pen_filled: boolean) =>
      object(file, { farm_pen_resource: 'feed', farm_pen_filled })
    const { farm, pigs } = await openFarm([
      object('stones', { farm_pen_built: false }),
      object('fence', {}),
      trough('full', true),
      trough('empty', false),
    ])
    // Before any state arrives, the pen counts as not built.
    expect([...shown]).toEqual(['stones'])
    farm.apply(farmOf(undefined, penOf('1', 1, { construction: 'building' })))
    // The pen already lists a pig, but animals stay hidden until building is finished.
    expect([[...shown], pigs()]).toEqual([['stones'], []])
    farm.apply(farmOf(undefined, penOf('1', 1, { feed_filled: true })))
    // A filled trough replaces the empty one, and the pig stands at 56,332, the place of slot 0 in
    // pen 1.
    expect([[...shown], pigs()]).toEqual([['fence', 'full'], ['56,332']])
  })

  test('an animal walks only within its pen, and keeps its position when it grows up', async () => {
    // A fixed random sequence makes the pig's wandering the same in each run.
    vi.spyOn(Math, 'random').mockImplementation(seededRandom(2))
    const { farm, pass, pigs, things } = await openFarm()
    farm.apply(farmOf(undefined, penOf('1', 1)))
    await pass(200_000, () => {
      const { x, y } = farm.penPointOf('pig0')!
      if (x < 30 || x > 178 || y < 306 || y > 422) throw new Error(`broke out to ${x},${y}`)
    })
    const before = pigs()
    // Without this check, a pig that never moved would pass the test too.
    expect(before).not.toEqual(['56,332'])
    farm.apply(farmOf(undefined, penOf('1', 1, { animals: [{ animal_id: 'pig0', slot: 0, stage: 'adult' }] })))
    // Growing up changes the sheet and the origin at the feet, but not the position.
    expect([pigs(), things()]).toEqual([before, ['ranch_pig_adult']])
  })
})

describe('a farm animal that is led', () => {
  const cue = (phase: FarmAnimalCue['phase'], at?: FarmAnimalCue['at']): FarmAnimalCue => ({
    phase,
    at,
    animal: { animal_id: 'pig0', livestock: 'pig', stage: 'young' },
  })

  test('follows its leader out of the pen, and is back in the pen when the leader has left', async () => {
    const { farm, cast, pass, pigs, scene } = await openFarm()
    farm.apply(farmOf(undefined, penOf('1', 1)))
    const ann = await cast('ann', { appearance: farmHand }, { x: 116, y: 332 })
    const first = play(ann, { action: 'walk', to_anchor: point(236, 332), farm_animal: cue('follow') })
    await pass(500)
    // Ann waits at her start while the pig comes to her: it has covered 30 of the 60 px between 56
    // and 116.
    expect([seen(ann), pigs()]).toEqual(['farm_idle_down 116,332', ['86,332']])
    await pass(2700)
    ann.interruptCurrentBeat()
    // The pig stops 32 px behind her, at 236 - 32 = 204. The walk had already ended, so the
    // interruption doesn't change its outcome.
    expect([first.outcome, pigs()]).toEqual(['over', ['204,332']])
    play(ann, { action: 'walk', to_anchor: point(236, 380), farm_animal: cue('follow') })
    await pass(1000)
    // The pig has followed her around the corner and is again 32 px behind, now above her.
    expect(pigs()).toEqual(['236,348'])

    const slaughter = (farm_animal: FarmAnimalCue) =>
      stand(ann, { action: 'farm_work', operation: 'slaughter', farm_animal })
    slaughter(cue('wait', point(300, 400)))
    // The animal starts from the waiting point and walks at 0.08 px per ms, so 500 ms take it 40
    // px, from 300 to 340.
    slaughter(cue('place', point(380, 400)))
    await pass(500)
    expect(pigs()).toEqual(['340,400'])
    slaughter(cue('meat'))
    // Neither the led pig nor its copy in the pen may be seen once it has become meat.
    expect(pigs()).toEqual([])
    ann.leaveScene()
    // Leaving destroys the led animal, which shows the pen's copy again and resets the meat on the
    // block.
    expect([pigs(), scene.objectStates]).toEqual([['56,332'], { butcher_meat: 'idle' }])
  })

  test('is carried as meat once slaughtered, with the same image as the meat on the map', async () => {
    const { cast, scene } = await openFarm()
    const sprite = scene.add.image(300, 300, 'pickup_items', 84)
    const obj = { x: 300, y: 300, width: 32, height: 32, file: 'meat.png' }
    const meat = new Map([['butcher_meat', { sprite, obj, room: 'main', state: 'idle' }]])
    // The map of this rehearsal has no block, so the getter is replaced to supply one with meat on
    // it.
    vi.spyOn(scene, 'animatedObjects', 'get').mockReturnValue(meat)
    const ann = await cast('ann', { appearance: farmHand })
    play(ann, { action: 'pickup', farm_animal: cue('meat') })
    const carried = ann.carriedOverlay?.sprite
    expect([carried?.frame, carried?.y]).toEqual([sprite.frame, 52])
  })

  test('starts beside its leader if its pen no longer lists it', async () => {
    // No state was applied, so the pen can't give a position and the pig starts at its leader. It
    // ends 32 px behind, at 160 - 32 = 128.
    const { cast, pass, pigs } = await openFarm()
    const beat = play(await cast(), { action: 'walk', to_anchor: point(160, 100), farm_animal: cue('follow') })
    await pass(1200)
    expect([beat.outcome, pigs()]).toEqual(['over', ['128,100']])
  })

  test('does not delay its leader while its image is missing', async () => {
    const { scene, cast, pass, pigs } = await openFarm()
    scene.textures.remove(ranchTextureKey('pig_young'))
    // Without a picture no companion is made, so the walk must end in the same 1200 ms as with
    // one.
    const beat = play(await cast(), { action: 'walk', to_anchor: point(160, 100), farm_animal: cue('follow') })
    await pass(1200)
    expect([beat.outcome, pigs()]).toEqual(['over', []])
  })

  test('does not restart the walk of its leader after an interruption', async () => {
    const { farm, cast, pass } = await openFarm()
    farm.apply(farmOf(undefined, penOf('1', 1)))
    const ann = await cast('ann', {}, { x: 116, y: 332 })
    play(ann, { action: 'walk', to_anchor: point(236, 332), farm_animal: cue('follow') })
    // The pig is still on its way to Ann, so her own walk hasn't begun.
    await pass(500)
    ann.interruptCurrentBeat()
    await pass(2000)
    // The pig would have reached her long ago. Its arrival must not set off the walk that was
    // interrupted.
    expect(seen(ann)).toBe('idle_down 116,332')
  })
})
