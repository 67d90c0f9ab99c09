import { expect, test, vi } from 'vitest'
import type { SceneDialogue } from '@/game/core/playback/beats'
import type { SceneWorld } from '../../runtime/scene-deps'
import { play, startRehearsal } from '../testing/rehearsal'
import { stackBubbles } from './bubble-stacking'
import { showSpeechBubble } from './speech-bubbles'
import { wrapLines } from './wrap-lines'

vi.mock('./bubble-stacking', { spy: true })

const FAMILY = '👨‍👩‍👧'

test.each([
  ['between words', 'on my way home', ['on my', 'way', 'home']],
  ['within a word that is too long', 'a honeysuckle', ['a hone', 'ysuckl', 'e']],
  ['anywhere in Chinese, but not before its commas', '今天天气不错，走吧', ['今天天气不', '错，走吧']],
  ['where the speaker does', 'yes\n\n no', ['yes', 'no']],
  ['off after three lines', 'aaaaaa bbbbbb cccccc d', ['aaaaaa', 'bbbbbb', 'ccccc…']],
  ['off before an emoji, never within', `a\nb\nc${FAMILY}\nd`, ['a', 'b', 'c…']],
])('a line breaks %s', (_, text, lines) => {
  expect(wrapLines(text, (line) => [...line].length <= 6)).toEqual(lines)
})

const box = (left: number, bottom: number) => ({ left, bottom, width: 100, height: 30 })

const view = { left: 0, right: 500, top: 0, bottom: 400, gap: 2 }
const narrow = { ...view, left: 190, right: 310, top: 240 }
const person = (x: number, y: number) => ({ left: x - 12, bottom: y, width: 24, height: 46 })

test('bubbles climb over those before them and stay in the view', () => {
  const boxes = [box(100, 200), box(150, 190), box(120, 190), box(300, 190), box(-30, 300), box(300, 10)]
  stackBubbles(boxes, [], view)
  expect(boxes).toEqual([box(100, 200), box(150, 168), box(120, 136), box(300, 190), box(2, 300), box(300, 32)])
})

test('under the upper edge, later ones go down, so that all can be read', () => {
  const boxes = [box(0, 50), box(20, 50), box(40, 80), box(300, 50)]
  stackBubbles(boxes, [], view)
  expect(boxes).toEqual([box(2, 50), box(20, 82), box(40, 114), box(300, 50)])
})

test.each([
  ['beside somebody who stands behind', person(270, 230), view, box(156, 240)],
  ['over somebody who stands close behind', person(250, 280), view, box(200, 232)],
  ['beside the speaker under the upper edge', person(250, 300), { ...view, top: 240 }, box(136, 272)],
  ['below, where there is no room beside', person(250, 300), narrow, box(200, 332)],
  ['nowhere, where the view ends below too', person(250, 300), { ...narrow, bottom: 330 }, box(200, 272)],
])('words go %s', (_, body, view, place) => {
  const words = box(200, 240)
  stackBubbles([words], [body, person(250, 300)], view)
  expect(words).toEqual(place)
})

test('words that had to give way stay where they are while they can, and return when there is room', () => {
  const aside = { ...box(100, 200), before: { left: 100, bottom: 140 } }
  const [held, free] = [{ ...aside }, { ...aside }]
  stackBubbles([box(110, 200), held], [], view)
  stackBubbles([free], [], view)
  expect([held.bottom, free.bottom]).toEqual([140, 200])
})

test('the work of placing words does not get out of hand when a whole crowd talks', () => {
  function lookedAtFor(talkers: number): number {
    let looks = 0
    const counted = <Box extends object>(box: Box): Box =>
      new Proxy(box, { get: (target, key) => (looks++, Reflect.get(target, key)) })
    const people = Array.from({ length: talkers }, (_, n) => ({
      x: 60 + ((n * 377) % 1160),
      y: 900 - ((n * 233) % 610),
    }))
    const words = people.map(({ x, y }) => counted(box(x - 50, y - 66)))
    const bodies = people.map(({ x, y }) => counted(person(x, y)))
    stackBubbles(words, bodies, { left: 0, right: 1280, top: 0, bottom: 960, gap: 2 })
    return looks
  }
  expect(lookedAtFor(100) / lookedAtFor(20)).toBeLessThan(5 ** 3)
})

const here = { kind: 'place', place_id: 'farm' } as const
const only = (...role_ids: string[]) => ({ kind: 'role_ids', role_ids }) as const
const nobodyWatches = { currentRoleId: null }

test.each<[string, SceneDialogue['audience'], Partial<SceneWorld>, boolean]>([
  ['in the viewer’s place', here, {}, true],
  ['in another room', { kind: 'place', place_id: 'attic' }, {}, false],
  ['of the viewer’s own, who has left meanwhile', { kind: 'place', place_id: 'attic' }, { currentRoleId: 'bob' }, true],
  ['to the viewer', only('ann'), {}, true],
  ['to others', only('bob', 'cy'), {}, false],
  ['by somebody blocked', here, { isRoleBlocked: (id) => id === 'bob' }, false],
  ['in public, without a viewer', here, nobodyWatches, true],
  ['in private, without a viewer', only('ann'), nobodyWatches, false],
])('a line %s', async (_, audience, world, isHeard) => {
  const recordSceneDialogue = vi.fn()
  const { cast } = await startRehearsal({ ...world, recordSceneDialogue })
  const [ann, bob] = [await cast(), await cast('bob')]
  play(ann, { dialogue: { speaker_id: 'bob', text: 'Hello', audience } })
  expect([ann.speechBubble, bob.speechBubble !== null]).toEqual([null, isHeard])
  expect(recordSceneDialogue.mock.calls).toEqual(
    isHeard ? [[{ speaker_id: 'bob', text: 'Hello', tone: 'speech' }]] : [],
  )
})

test('a thought is shown and kept as one; the line of somebody who is not here is no failure', async () => {
  const recordSceneDialogue = vi.fn()
  const { cast, pass } = await startRehearsal({ recordSceneDialogue })
  const [ann, bob] = [await cast(), await cast('bob')]
  play(ann, { dialogue: { speaker_id: 'ann', text: 'Hm', tone: 'thought', audience: here } })
  expect([ann.speechBubble, ann.thoughtBubble?.tone]).toEqual([null, 'thought'])
  bob.leaveScene()
  const beat = play(ann, { dialogue: { speaker_id: 'bob', text: 'Bye', audience: here } })
  await pass(0)
  expect([beat.outcome, recordSceneDialogue.mock.calls]).toEqual([
    'over',
    [[{ speaker_id: 'ann', text: 'Hm', tone: 'thought' }]],
  ])
})

test('words that were painted before their letters had come are painted anew, unless others have followed', async () => {
  const { cast, pass } = await startRehearsal()
  const [ann, bob] = [await cast(), await cast('bob')]
  const check = vi.spyOn(document.fonts, 'check').mockReturnValue(false)
  for (const speaker of [ann, bob]) showSpeechBubble(speaker, '陪我喝一杯')
  const before = ann.speechBubble
  check.mockReturnValue(true)
  showSpeechBubble(bob, 'Cheers')
  const later = bob.speechBubble
  await pass(0)
  expect(ann.speechBubble).not.toBe(before)
  expect(ann.speechBubble?.tone).toBe('speech')
  expect(bob.speechBubble).toBe(later)
})

test('words replace a text message, a thought floats above them, and each has its own time', async () => {
  const { cast, pass, things, scene } = await startRehearsal()
  const ann = await cast('ann', {}, { x: 300, y: 300 })
  showSpeechBubble(ann, 'k', 'sms')
  await pass(1000)
  showSpeechBubble(ann, 'Hm', 'thought')
  showSpeechBubble(ann, 'Good morning')
  ann.interruptCurrentBeat()
  await pass(1000)
  const [said, thought] = [ann.speechBubble!.image.getBounds(), ann.thoughtBubble!.image.getBounds()]
  expect([things().length, Math.round(said.centerX), Math.round(said.top - thought.bottom)]).toEqual([3, 300, 2])
  await pass(1000)
  expect([ann.speechBubble?.tone, ann.thoughtBubble]).toEqual(['speech', null])
  await pass(1000)
  expect([things(), scene.textures.getTextureKeys().filter((key) => key.startsWith('speech_'))]).toEqual([[], []])
})

test.each([
  ['upper', { viewerAt: 480, view: [320, 640], beyond: 300 }],
  ['lower', { viewerAt: 160, view: [0, 320], beyond: 440 }],
] as const)('the words of those beyond the %s edge are not seen, though others’ are', async (_, at) => {
  const { cast, pass, scene } = await startRehearsal({ allowCameraZoom: true })
  await cast('ann', {}, { x: 320, y: at.viewerAt })
  scene.cameraDirector.changeZoom(2)
  const speakers = [await cast('bob', {}, { x: 320, y: at.beyond }), await cast('cy', {}, { x: 320, y: 350 })]
  for (const speaker of speakers) showSpeechBubble(speaker, 'Hello')
  await pass(20)
  expect(speakers.map(({ speechBubble }) => speechBubble?.image.visible)).toEqual([false, true])
  const { top, bottom } = speakers[1]!.speechBubble!.image.getBounds()
  expect([top > at.view[0], bottom < at.view[1]]).toEqual([true, true])
})

test('words are placed anew only when somebody has spoken, moved or left', async () => {
  const { cast, pass } = await startRehearsal()
  const [ann, bob] = [await cast('ann', {}, { x: 300, y: 300 }), await cast('bob', {}, { x: 320, y: 290 })]
  async function placingsIn(event: () => void): Promise<number> {
    event()
    vi.mocked(stackBubbles).mockClear()
    await pass(200)
    return vi.mocked(stackBubbles).mock.calls.length
  }
  expect([
    await placingsIn(() => [ann, bob].forEach((speaker) => showSpeechBubble(speaker, 'Good morning'))),
    await placingsIn(() => {}),
    await placingsIn(() => showSpeechBubble(bob, 'Good morning')),
    await placingsIn(() => bob.setPosition(330, 290)),
    await placingsIn(() => bob.leaveScene()),
  ]).toEqual([1, 0, 1, 1, 1])
})

test('a speaker’s name stands over the words, and the title and a neighbour’s name give way to them', async () => {
  const { cast, pass } = await startRehearsal({ nameLabelPriorityRoleIds: ['bob'] })
  const [ann, bob] = [await cast('ann', {}, { x: 300, y: 300 }), await cast('bob', {}, { x: 320, y: 290 })]
  const shown = () => [ann.nameLabel, ann.titleLabel, bob.nameLabel].map((label) => label?.alpha)
  showSpeechBubble(ann, 'I am the chef now', 'sms')
  ann.setTitle('Chef')
  await pass(20)
  expect([shown(), ann.nameLabel!.y]).toEqual([[1, 1, 1], 216]) // a nearly transparent bubble moves no name
  await pass(200)
  expect(shown()).toEqual([1, 0, 0])
  const { top, bottom } = ann.speechBubble!.image.getBounds()
  expect(ann.nameLabel!.y).toBeLessThan(top + (bottom - top) / 4)
  expect(ann.speechBubble!.tail.visible).toBe(true)
  await pass(6500)
  expect([shown(), ann.nameLabel!.y > bottom - 20]).toEqual([[1, 1, 1], true])
})

test('a neighbour’s words keep clear of the name of whom the player watches', async () => {
  const { cast, pass } = await startRehearsal()
  const [ann, bob] = [await cast('ann', {}, { x: 300, y: 300 }), await cast('bob', {}, { x: 370, y: 300 })]
  showSpeechBubble(bob, 'That was hunger, not courage.')
  await pass(500)
  expect(ann.nameLabel?.alpha).toBe(1)
  expect(bob.speechBubble!.image.getBounds().left).toBeGreaterThanOrEqual(ann.nameLabel!.getBounds().right)
})

test('whoever’s name is covered loses the title below it too', async () => {
  const { cast, pass } = await startRehearsal({ nameLabelPriorityRoleIds: ['bob'] })
  const [ann, bob] = [await cast('ann', {}, { x: 300, y: 300 }), await cast('bob', {}, { x: 320, y: 322 })]
  bob.setTitle('Champion')
  showSpeechBubble(ann, 'I am the chef now')
  await pass(200)
  const { bottom } = ann.speechBubble!.image.getBounds()
  expect(bob.titleLabel!.getBounds().top).toBeGreaterThan(bottom)
  expect([bob.nameLabel, bob.titleLabel].map((label) => label?.alpha)).toEqual([0, 0])
})
