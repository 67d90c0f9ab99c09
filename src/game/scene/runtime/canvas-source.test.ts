/*
 * Checks `openPet` against a scripted world in which the viewer owns a single cat.
 */
import { expect, test } from 'vitest'
import { sampleSnapshot } from '@/game/core/testing/sample-snapshot'
import { openScriptedWorld } from '@/game/core/testing/scripted-world'
import { useUiStore } from '@/game/navigation/ui-store'
import { createCanvasSource } from './canvas-source'

test('a tap on a cat opens the home tab only if the cat belongs to the viewer', async () => {
  const { enter } = await openScriptedWorld()
  const { viewer } = sampleSnapshot()
  const fed = { satiety: 80, satiety_updated_at: '2026-03-02T08:00:00', satiety_loss_per_hour: 1 }
  // `id` and `actor_id` differ on purpose, since a tap reports the actor's id.
  const momo = { id: 'cat-1', actor_id: 'momo', name: 'Momo', appearance: 'balu', listed: false, ...fed }
  await enter({ viewer: { ...viewer, core: { ...viewer.core, cats: [momo] } } })
  const [source, ui] = [createCanvasSource(), useUiStore()]
  // The stray comes first: after a tap on Momo the tab would already be open and this check would
  // prove nothing.
  source.openPet('stray')
  expect(ui.activeSurface).not.toBe('assets')
  source.openPet('momo')
  expect([ui.activeSurface, ui.assetsTab]).toEqual(['assets', 'home'])
})
