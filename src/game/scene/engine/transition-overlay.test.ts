/*
 * Checks that the transition card fills the canvas and carries the right title. The first test
 * plays the overlay scene in a rehearsed game, while the second looks up the card's texts directly
 * from a small set of places.
 */
import { expect, test } from 'vitest'
import '@/app/testing/all-texts'
import { samplePlace } from '@/game/core/testing/sample-snapshot'
import { sceneToPlaceIds as idsOfScene } from '@/game/core/world/scene-registry'
import { localizeOnce } from '@/game/core/world/texts-in-two-languages'
import { startRehearsal } from '../actor/testing/rehearsal'
import { cardTexts } from './transition-card'
import { TransitionOverlayScene, transitionOverlayKey } from './transition-overlay'

test('the transition card covers the whole canvas, also after a resize', async () => {
  const { game, pass } = await startRehearsal()
  const overlay = new TransitionOverlayScene({ world: { uiScale: 1 } })
  game.scene.add(transitionOverlayKey, overlay)
  // The target never becomes ready, so the card can't leave: after 1000 ms it is past its 300 ms
  // fade and stays at alpha 1.
  const request = { to: 'Harbour', time: '08:00', character: 'Finn', isTargetReady: () => false }
  overlay.play({ ...request, onCovered() {}, onComplete() {} })
  await pass(1000)
  game.scale.resize(800, 300)
  await pass(20)
  // A single child at full alpha means that the redraw destroyed the old card and didn't fade in
  // again.
  expect(overlay.children.list).toMatchObject([{ alpha: 1, list: expect.any(Array) }])
  expect(overlay.children.list[0]).toHaveProperty('list.0.width', 800)
})

test.each([
  ['world_map', 'City Map'],
  ['prison', 'gate name'],
  ['harbour', 'harbour'], // the backend doesn't name this scene's place
])('the transition card for the scene %s shows the title "%s"', (scene, to) => {
  // The mess comes before the gate, yet the prison's title must come from the gate, which is
  // passed for that scene below.
  const shared = { mess: 'prison', gate: 'prison', suburb: 'world_map', pier: 'harbour' }
  const places = Object.fromEntries(
    Object.entries(shared).map(([id, key]) => [id, { ...localizeOnce(samplePlace(id)), scene: key, furniture: [] }]),
  )
  const source = { places, gameTime: null, viewerName: '' }
  const sceneToPlaceIds = (key: string) => idsOfScene(key, { gate: 'prison' })
  expect(cardTexts({ ...source, sceneToPlaceIds }, scene).to).toBe(to)
})
