/*
 * Checks where name labels stand and whose are shown. Most tests rehearse a scene: they cast
 * actors, let time run with `pass` and then read the positions of labels, bubbles and amounts. The
 * remaining ones call the picking and stacking functions directly with plain numbers.
 */
import { expect, test } from 'vitest'
import { showBubble } from '../actor/decorations/emote-or-item'
import { spawnFloatText } from '../actor/decorations/float-text'
import type { SceneActor } from '../actor/scene-actor'
import { showSpeechBubble } from '../actor/speech/speech-bubbles'
import { startRehearsal } from '../actor/testing/rehearsal'
import { stackLabels } from './names-out-of-the-way'
import { pickLabelled } from './whose-names'

test('name labels of neighbours are stacked, and keep their size on the screen at any zoom', async () => {
  const { cast, pass, scene } = await startRehearsal({
    allowCameraZoom: true,
    nameLabelPriorityRoleIds: ['bob'],
  })
  const ann = await cast('ann', { title: 'Cook' }, { x: 300, y: 300 })
  const [bob, cy] = [await cast('bob', {}, { x: 310, y: 300 }), await cast('cy', {}, { x: 320, y: 300 })]
  scene.cameraDirector.changeZoom(2)
  await pass(20)
  const labels = () => [ann.titleLabel, ann.nameLabel, bob.nameLabel].map((label) => [label?.y, label?.scale])
  // From bottom to top: ann's title, her name 7 px higher, and bob's name another 9 px higher. The
  // scale of 0.5 cancels the zoom of 2.
  expect(labels()).toEqual([
    [230, 0.5],
    [223, 0.5],
    [214, 0.5],
  ])
  expect(cy.nameLabel?.visible).toBe(false)
  bob.setPosition(400, 300)
  await pass(500)
  // Away from the others, the label is back at 70 px above bob's position: 300 - 70 = 230.
  expect(bob.nameLabel).toMatchObject({ x: 400, y: 230 })
})

test('a name label moves smoothly above an emote, and stays there while more emotes follow', async () => {
  const { cast, pass } = await startRehearsal()
  const ann = await cast('ann', {}, { x: 300, y: 300 })
  const bob = await cast('bob', {}, { x: 320, y: 296 })
  const heights: number[] = []
  // Measured upwards from ann's position, so a rising label gives growing numbers.
  const watch = () => heights.push(300 - ann.nameLabel!.y)
  await pass(20)
  // In the second round the emotes belong to bob, who stands 20 px beside ann, and her label has
  // to make way for them too.
  for (const actor of [ann, bob]) {
    // Without this, the label's return to its place after the first round would count as a
    // downward step.
    heights.length = 0
    for (let times = 0; times < 3; times++) {
      showBubble(actor, 'zzz', { transient: true })
      await pass(4000, watch)
    }
    // Because of `slice(1)`, `frame` is the index of the preceding height. No step may be
    // negative, so the label must not sink between the emotes, and none may reach 12 px, which
    // would be a jump.
    const steps = heights.slice(1).map((height, frame) => height - heights[frame]!)
    expect(Math.min(...steps)).toBeGreaterThanOrEqual(0)
    expect(Math.max(...steps)).toBeLessThan(12)
    expect(heights.at(-1)).toBeGreaterThan(98)
    // With no new emote, the label has time to come back down to 230.
    await pass(2000)
    expect(ann.nameLabel!.y).toBeCloseTo(230, 0)
  }
})

test.each([
  ['the face of the viewer', 290, 330, { x: 292, y: 262 }],
  ['the status badge of the viewer', 335, 318, { x: 320, y: 246 }],
])('the name label of an actor in front does not cover %s', async (_, x, y, covered) => {
  const { cast, pass } = await startRehearsal({ nameLabelPriorityRoleIds: ['bob'] })
  const ann = await cast('ann', {}, { x: 300, y: 300 })
  const bob = await cast('bob', { title: 'Cook' }, { x, y })
  ann.syncStatusBadge('dumbbell', null)
  await pass(20)
  for (const label of [bob.nameLabel!, bob.titleLabel!])
    expect(label.getBounds().contains(covered.x, covered.y)).toBe(false)
  // The loop above tests a single point, which a label beside it would pass as well. The title
  // also has to end above that point.
  expect(bob.titleLabel!.getBounds().bottom).toBeLessThan(covered.y)
})

test.each([
  ['an emote lifts the label', (ann: SceneActor) => showBubble(ann, 'heart')],
  ['a speech bubble follows', (ann: SceneActor) => showSpeechBubble(ann, 'Thank you')],
])('a paid amount floats above the name label, also when %s', async (_, follow) => {
  const { cast, pass } = await startRehearsal()
  const ann = await cast('ann', {}, { x: 300, y: 300 })
  await pass(20)
  // The amount appears before the emote or the bubble, so it has to react to something that comes
  // later.
  spawnFloatText(ann, '-36')
  const [sum] = ann.floatTexts
  follow(ann)
  await pass(200)
  // Smaller y values are higher on the screen: the amount must end above the top of the name, with
  // 1 px of tolerance.
  expect(sum!.getBounds().bottom).toBeLessThan(ann.nameLabel!.getBounds().top + 1)
})

test('after the scene was out of view, paid amounts and speech bubbles are in place at once', async () => {
  const { cast, pass, scene } = await startRehearsal()
  const ann = await cast('ann', {}, { x: 300, y: 200 })
  const bob = await cast('bob', {}, { x: 310, y: 210 })
  for (const speaker of [ann, bob]) showSpeechBubble(speaker, 'The bus is late again today')
  await pass(200)
  // Makes sure that the neighbour has pushed ann's bubble aside; otherwise the offset of 0 at the
  // end would prove nothing.
  expect(ann.speechBubble?.currentOffset).not.toEqual({ x: 0, y: 0 })
  ann.setPosition(300, 500)
  spawnFloatText(ann, '-36')
  // While the scene is out of view, ann is already at her new place. The short visible `pass` that
  // follows leaves no time for a slow glide.
  await pass(1000, undefined, { isSeen: false })
  await pass(20)
  const [sum] = ann.floatTexts
  expect(ann.nameLabel!.getBounds().top - sum!.getBounds().bottom).toBeLessThan(30)
  expect(ann.speechBubble?.currentOffset).toEqual({ x: 0, y: 0 })
  const drawn = scene.children.list
  // A later place in the display list means drawn on top, so the name covers the bubble and not
  // the reverse.
  expect(drawn.indexOf(ann.nameLabel!)).toBeGreaterThan(drawn.indexOf(ann.speechBubble!.image))
})

test('at most six name labels are shown: the viewer first, then others who are in the scene', () => {
  // The viewer is last in the list but is picked first. `b` is refused by the callback, and `g`
  // and `h` exceed the limit of six.
  const picked = pickLabelled('me', [...'abcdefgh', 'me'], (id) => id !== 'b')
  expect([...picked]).toEqual(['me', ...'acdef'])
})

test('name labels of neighbours are stacked from front to back; distant ones stay in place', () => {
  const label = (x: number, y: number, titleHeight = 0) => ({ x, y, width: 40, titleHeight, lift: 0 })
  const labels = [label(0, 200), label(48, 205, 14), label(96, 200), label(145, 200), label(20, 90)]
  // The second label is the lowest and stays. Its title takes 14 px and the next label 18, so the
  // first moves to 205 - 14 - 18 = 173, a lift of 27. The third goes 18 px higher, to 155, a lift
  // of 45. The fourth is 49 px from the third, just beyond 40 + 8, and stays.
  expect(stackLabels(labels, 8, 18)).toEqual([27, 0, 45, 0, 0])
})

test.each([
  ['keep their order while two actors walk side by side', 205, [23, 0]],
  ['swap their order when one actor steps in front', 215, [0, 3]],
])('name labels %s', (_, y, lifts) => {
  const [lifted, other] = [
    { x: 0, y, width: 40, titleHeight: 0, lift: 18 },
    { x: 20, y: 200, width: 40, titleHeight: 0, lift: 0 },
  ]
  // At y = 205 the label that is already lifted remains on top: 205 - 23 = 182, which is 18 above
  // 200. At y = 215 the order changes, and the other label rises by 3 to 197, which is 18 above
  // 215.
  expect(stackLabels([lifted, other], 8, 18)).toEqual(lifts)
})
