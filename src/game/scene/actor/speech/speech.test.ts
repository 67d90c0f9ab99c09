/*
 * Checks speech from the wrapping of its words up to finished bubbles on a scene. The first tests
 * call the wrapping and stacking functions directly, with plain strings and boxes. The later ones
 * start a rehearsal, cast actors into it, let them speak through a beat or by a direct call, and
 * then look at bubbles, labels and the log. Whatever depends on frames needs an awaited `pass` in
 * between, because no frame runs without it.
 */
import { expect, test, vi } from 'vitest'
import type { SceneDialogue } from '@/game/core/playback/beats'
import type { SceneWorld } from '../../runtime/scene-deps'
import { play, startRehearsal } from '../testing/rehearsal'
import { stackBubbles } from './bubble-stacking'
import { showSpeechBubble } from './speech-bubbles'
import { wrapLines } from './wrap-lines'

// With `spy`, the real function still runs, so the tests of stacking get true results, while its
// calls are recorded for the test that counts layouts.
vi.mock('./bubble-stacking', { spy: true })

/**
 * Three emoji joined by two zero-width joiners: five code points, but one character to a reader.
 * After "c" it just fills a line of six. The ellipsis makes seven, so the whole family has to go,
 * which leaves "c…".
 */
const FAMILY = '👨‍👩‍👧'

test.each([
  ['between words', 'on my way home', ['on my', 'way', 'home']],
  ['within a word that is too long', 'a honeysuckle', ['a hone', 'ysuckl', 'e']],
  ['anywhere in Chinese text, but not before a comma', '今天天气不错，走吧', ['今天天气不', '错，走吧']],
  ['at its own line breaks', 'yes\n\n no', ['yes', 'no']],
  ['to three lines at most', 'aaaaaa bbbbbb cccccc d', ['aaaaaa', 'bbbbbb', 'ccccc…']],
  ['without cutting an emoji in two', `a\nb\nc${FAMILY}\nd`, ['a', 'b', 'c…']],
])('speech text is wrapped %s', (_, text, lines) => {
  // Spreading the string counts code points, not UTF-16 units, so at most six code points fit.
  // "cccccc" fits alone, but not with an ellipsis, and therefore ends as "ccccc…".
  expect(wrapLines(text, (line) => [...line].length <= 6)).toEqual(lines)
})

/**
 * `bottom` is the lower edge and y grows downwards, so a box with bottom 200 covers y from 170 to
 * 200.
 */
const box = (left: number, bottom: number) => ({ left, bottom, width: 100, height: 30 })

const view = { left: 0, right: 500, top: 0, bottom: 400, gap: 2 }
/**
 * Only 120 px wide, so a bubble of 100 px has no room on either side of a person at x 250.
 */
const narrow = { ...view, left: 190, right: 310, top: 240 }
const person = (x: number, y: number) => ({ left: x - 12, bottom: y, width: 24, height: 46 })

test('speech bubbles move above earlier ones that they would cover, and stay in the view', () => {
  const boxes = [box(100, 200), box(150, 190), box(120, 190), box(300, 190), box(-30, 300), box(300, 10)]
  // The boxes are changed in place; nothing is returned.
  stackBubbles(boxes, [], view)
  // One step up is the height plus the gap, 30 + 2: the second box goes from 190 to 168, above the
  // first, and the third to 136, above the second. The fifth is pushed to 2, the left edge plus
  // the gap, and the last to 32, so that its top stays 2 px below the view's top.
  expect(boxes).toEqual([box(100, 200), box(150, 168), box(120, 136), box(300, 190), box(2, 300), box(300, 32)])
})

test('at the top edge of the view, later speech bubbles move below earlier ones', () => {
  const boxes = [box(0, 50), box(20, 50), box(40, 80), box(300, 50)]
  stackBubbles(boxes, [], view)
  // Above the first box, the second would end at 18 and start at -12, outside the view. It goes
  // below instead, to 50 + 2 + 30 = 82, and the third follows at 114.
  expect(boxes).toEqual([box(2, 50), box(20, 82), box(40, 114), box(300, 50)])
})

test.each([
  ['beside an actor who stands behind the speaker', person(270, 230), view, box(156, 240)],
  ['above an actor who stands close behind the speaker', person(250, 280), view, box(200, 232)],
  ['beside the speaker at the top edge of the view', person(250, 300), { ...view, top: 240 }, box(136, 272)],
  ['below the speaker if there is no room beside', person(250, 300), narrow, box(200, 332)],
  ['over the speaker if there is no room anywhere else', person(250, 300), { ...narrow, bottom: 330 }, box(200, 272)],
])('a speech bubble goes %s', (_, body, view, place) => {
  const words = box(200, 240)
  // The speaker's own body counts as an obstacle too. It covers x 238 to 262 and y 254 to 300, so
  // the place beside it is 238 - 2 - 100 = 136, and the place below is 300 + 2 + 30 = 332.
  stackBubbles([words], [body, person(250, 300)], view)
  expect(words).toEqual(place)
})

test('a displaced speech bubble keeps its new place, and returns when there is room', () => {
  // `before` is the place from the previous layout. A bottom of 168 would also clear the neighbour
  // and is nearer, so a result of 140 shows that the old place was preferred.
  const aside = { ...box(100, 200), before: { left: 100, bottom: 140 } }
  // Each call writes into its boxes, so the two cases need separate copies.
  const [held, free] = [{ ...aside }, { ...aside }]
  stackBubbles([box(110, 200), held], [], view)
  stackBubbles([free], [], view)
  expect([held.bottom, free.bottom]).toEqual([140, 200])
})

test('the cost of placing speech bubbles grows less than cubically with the number of speakers', () => {
  // Counts property reads on the boxes instead of measuring time, so the result doesn't depend on
  // how fast the machine is.
  function lookedAtFor(talkers: number): number {
    let looks = 0
    const counted = <Box extends object>(box: Box): Box =>
      new Proxy(box, { get: (target, key) => (looks++, Reflect.get(target, key)) })
    // The multiplications and remainders scatter people over the view in the same way on every
    // run: x from 60 to 1219, y from 291 to 900.
    const people = Array.from({ length: talkers }, (_, n) => ({
      x: 60 + ((n * 377) % 1160),
      y: 900 - ((n * 233) % 610),
    }))
    const words = people.map(({ x, y }) => counted(box(x - 50, y - 66)))
    const bodies = people.map(({ x, y }) => counted(person(x, y)))
    stackBubbles(words, bodies, { left: 0, right: 1280, top: 0, bottom: 960, gap: 2 })
    return looks
  }
  // Five times as many speakers would cost 125 times as much if the growth were cubic.
  expect(lookedAtFor(100) / lookedAtFor(20)).toBeLessThan(5 ** 3)
})

const here = { kind: 'place', place_id: 'farm' } as const
const only = (...role_ids: string[]) => ({ kind: 'role_ids', role_ids }) as const
/**
 * Without a viewer's id, only the kind of audience decides: a place is public, a list of roles is
 * not.
 */
const nobodyWatches = { currentRoleId: null }

test.each<[string, SceneDialogue['audience'], Partial<SceneWorld>, boolean]>([
  ['in the same place as the viewer is shown', here, {}, true],
  ['in another room is not shown', { kind: 'place', place_id: 'attic' }, {}, false],
  [
    'by the viewer is shown, even if addressed to a place that the viewer has left',
    { kind: 'place', place_id: 'attic' },
    { currentRoleId: 'bob' },
    true,
  ],
  ['to the viewer is shown', only('ann'), {}, true],
  ['to others is not shown', only('bob', 'cy'), {}, false],
  ['by a blocked role is not shown', here, { isRoleBlocked: (id) => id === 'bob' }, false],
  ['to a whole place is shown if there is no viewer', here, nobodyWatches, true],
  ['to certain roles is not shown if there is no viewer', only('ann'), nobodyWatches, false],
])('a line of dialogue %s', async (_, audience, world, isHeard) => {
  const recordSceneDialogue = vi.fn()
  const { cast } = await startRehearsal({ ...world, recordSceneDialogue })
  const [ann, bob] = [await cast(), await cast('bob')]
  // The beat is played by ann although bob is the speaker, so the bubble has to appear on bob and
  // not on the actor who carries out the beat.
  play(ann, { dialogue: { speaker_id: 'bob', text: 'Hello', audience } })
  expect([ann.speechBubble, bob.speechBubble !== null]).toEqual([null, isHeard])
  // The dialogue has no tone of its own, so the log shows the default, "speech". A line that the
  // viewer can't hear must leave no trace in the log either.
  expect(recordSceneDialogue.mock.calls).toEqual(
    isHeard ? [[{ speaker_id: 'bob', text: 'Hello', tone: 'speech' }]] : [],
  )
})

test('a thought is shown and logged as a thought; a line by an absent speaker is skipped', async () => {
  const recordSceneDialogue = vi.fn()
  const { cast, pass } = await startRehearsal({ recordSceneDialogue })
  const [ann, bob] = [await cast(), await cast('bob')]
  play(ann, { dialogue: { speaker_id: 'ann', text: 'Hm', tone: 'thought', audience: here } })
  expect([ann.speechBubble, ann.thoughtBubble?.tone]).toEqual([null, 'thought'])
  // bob can still be looked up after this, but has no sprite, and that is what makes `speakLine`
  // skip the line.
  bob.leaveScene()
  const beat = play(ann, { dialogue: { speaker_id: 'bob', text: 'Bye', audience: here } })
  // Runs no frame, but gives the promise of the beat time to settle. Before that, the outcome
  // would still be "playing".
  await pass(0)
  expect([beat.outcome, recordSceneDialogue.mock.calls]).toEqual([
    'over',
    [[{ speaker_id: 'ann', text: 'Hm', tone: 'thought' }]],
  ])
})

test('a speech bubble drawn before its font has loaded is redrawn, unless a newer one has replaced it', async () => {
  const { cast, pass } = await startRehearsal()
  const [ann, bob] = [await cast(), await cast('bob')]
  // The stubbed page reports every font as loaded, so a missing font has to be faked here.
  const check = vi.spyOn(document.fonts, 'check').mockReturnValue(false)
  for (const speaker of [ann, bob]) showSpeechBubble(speaker, '陪我喝一杯')
  const before = ann.speechBubble
  check.mockReturnValue(true)
  // Replaces bob's bubble while the redraw of his first one is still pending. That late redraw
  // must not overwrite the newer words.
  showSpeechBubble(bob, 'Cheers')
  const later = bob.speechBubble
  await pass(0)
  expect(ann.speechBubble).not.toBe(before)
  expect(ann.speechBubble?.tone).toBe('speech')
  expect(bob.speechBubble).toBe(later)
})

test('speech replaces a text message; a thought is shown above the speech and expires separately', async () => {
  const { cast, pass, things, scene } = await startRehearsal()
  const ann = await cast('ann', {}, { x: 300, y: 300 })
  showSpeechBubble(ann, 'k', 'sms')
  await pass(1000)
  showSpeechBubble(ann, 'Hm', 'thought')
  showSpeechBubble(ann, 'Good morning')
  // Ending the beat must not take the bubbles away: they run on their own time, as the next checks
  // show.
  ann.interruptCurrentBeat()
  await pass(1000)
  const [said, thought] = [ann.speechBubble!.image.getBounds(), ann.thoughtBubble!.image.getBounds()]
  // The speech is centred on ann's x, and the thought ends 2 px above it.
  expect([things().length, Math.round(said.centerX), Math.round(said.top - thought.bottom)]).toEqual([3, 300, 2])
  await pass(1000)
  expect([ann.speechBubble?.tone, ann.thoughtBubble]).toEqual(['speech', null])
  await pass(1000)
  // The textures made for the bubbles must go with them, or each spoken line would leave one
  // behind.
  expect([things(), scene.textures.getTextureKeys().filter((key) => key.startsWith('speech_'))]).toEqual([[], []])
})

test.each([
  ['upper', { viewerAt: 480, view: [320, 640], beyond: 300 }],
  ['lower', { viewerAt: 160, view: [0, 320], beyond: 440 }],
] as const)('a speech bubble is hidden while its speaker is beyond the %s edge of the view', async (_, at) => {
  const { cast, pass, scene } = await startRehearsal({ allowCameraZoom: true })
  await cast('ann', {}, { x: 320, y: at.viewerAt })
  // Zoom 2 halves the visible height to 320 px. Around a viewer at y 480 that shows 320 to 640,
  // and around one at 160 it shows 0 to 320.
  scene.cameraDirector.changeZoom(2)
  // cy stands at 350, so in the "lower" case the feet are 30 px below the view, yet the bubble has
  // to be shown, and wholly inside.
  const speakers = [await cast('bob', {}, { x: 320, y: at.beyond }), await cast('cy', {}, { x: 320, y: 350 })]
  for (const speaker of speakers) showSpeechBubble(speaker, 'Hello')
  await pass(20)
  expect(speakers.map(({ speechBubble }) => speechBubble?.image.visible)).toEqual([false, true])
  const { top, bottom } = speakers[1]!.speechBubble!.image.getBounds()
  expect([top > at.view[0], bottom < at.view[1]]).toEqual([true, true])
})

test('speech bubbles are laid out again only when somebody has spoken, moved or left', async () => {
  const { cast, pass } = await startRehearsal()
  const [ann, bob] = [await cast('ann', {}, { x: 300, y: 300 }), await cast('bob', {}, { x: 320, y: 290 })]
  async function placingsIn(event: () => void): Promise<number> {
    event()
    // Forgets calls made before or during the event, but keeps the real function, so that only
    // layouts in the following ten frames count.
    vi.mocked(stackBubbles).mockClear()
    await pass(200)
    return vi.mocked(stackBubbles).mock.calls.length
  }
  // The cases run in this order and build on each other. Two speakers at once need just one
  // layout, and ten quiet frames need none.
  expect([
    await placingsIn(() => [ann, bob].forEach((speaker) => showSpeechBubble(speaker, 'Good morning'))),
    await placingsIn(() => {}),
    await placingsIn(() => showSpeechBubble(bob, 'Good morning')),
    await placingsIn(() => bob.setPosition(330, 290)),
    await placingsIn(() => bob.leaveScene()),
  ]).toEqual([1, 0, 1, 1, 1])
})

test('a speech bubble shows the speaker’s name at its top, and hides the title and a neighbour’s name', async () => {
  const { cast, pass } = await startRehearsal({ nameLabelPriorityRoleIds: ['bob'] })
  const [ann, bob] = [await cast('ann', {}, { x: 300, y: 300 }), await cast('bob', {}, { x: 320, y: 290 })]
  const shown = () => [ann.nameLabel, ann.titleLabel, bob.nameLabel].map((label) => label?.alpha)
  showSpeechBubble(ann, 'I am the chef now', 'sms')
  ann.setTitle('Chef')
  await pass(20)
  expect([shown(), ann.nameLabel!.y]).toEqual([[1, 1, 1], 216]) // a nearly transparent bubble moves no name
  await pass(200)
  expect(shown()).toEqual([1, 0, 0])
  // Read while the bubble exists; `bottom` is used again after it has gone, to show that the name
  // has moved back down.
  const { top, bottom } = ann.speechBubble!.image.getBounds()
  expect(ann.nameLabel!.y).toBeLessThan(top + (bottom - top) / 4)
  expect(ann.speechBubble!.tail.visible).toBe(true)
  await pass(6500)
  expect([shown(), ann.nameLabel!.y > bottom - 20]).toEqual([[1, 1, 1], true])
})

test('a neighbour’s speech bubble does not cover the viewer’s name label', async () => {
  const { cast, pass } = await startRehearsal()
  // The default viewer is ann, and bob stands only 70 px to her right, so his bubble has to give
  // way to the right of her name.
  const [ann, bob] = [await cast('ann', {}, { x: 300, y: 300 }), await cast('bob', {}, { x: 370, y: 300 })]
  showSpeechBubble(bob, 'That was hunger, not courage.')
  await pass(500)
  expect(ann.nameLabel?.alpha).toBe(1)
  expect(bob.speechBubble!.image.getBounds().left).toBeGreaterThanOrEqual(ann.nameLabel!.getBounds().right)
})

test('when a speech bubble hides a name label, the title below it is hidden too', async () => {
  const { cast, pass } = await startRehearsal({ nameLabelPriorityRoleIds: ['bob'] })
  const [ann, bob] = [await cast('ann', {}, { x: 300, y: 300 }), await cast('bob', {}, { x: 320, y: 322 })]
  bob.setTitle('Champion')
  showSpeechBubble(ann, 'I am the chef now')
  await pass(200)
  const { bottom } = ann.speechBubble!.image.getBounds()
  // The title lies clear of the bubble, so it can only be hidden because the name above it is.
  expect(bob.titleLabel!.getBounds().top).toBeGreaterThan(bottom)
  expect([bob.nameLabel, bob.titleLabel].map((label) => label?.alpha)).toEqual([0, 0])
})
