import { expect, test } from 'vitest'
import '@/app/testing/all-texts'
import { startRehearsal } from '../actor/testing/rehearsal'
import { TransitionOverlayScene, transitionOverlayKey } from './transition-overlay'

test('the card covers the whole canvas, also when the phone is turned meanwhile', async () => {
  const { game, pass } = await startRehearsal()
  const overlay = new TransitionOverlayScene({ world: { uiScale: 1 } })
  game.scene.add(transitionOverlayKey, overlay)
  const request = { to: 'Harbour', time: '08:00', character: 'Finn', isTargetReady: () => false }
  overlay.play({ ...request, onCovered() {}, onComplete() {} })
  await pass(1000)
  game.scale.resize(800, 300)
  await pass(20)
  expect(overlay.children.list).toMatchObject([{ alpha: 1, list: expect.any(Array) }])
  expect(overlay.children.list[0]).toHaveProperty('list.0.width', 800)
})
