import { expect, test } from 'vitest'
import { bindPlayerDraft } from '@/game/core/stores/game-store'
import { samplePresence } from '@/game/core/testing/sample-snapshot'
import { heldBack } from '@/game/core/testing/show'
import { openDossier } from '../testing/open-dossier'

test("a late success for one resident doesn't clear what the player has chosen for another", async () => {
  const chosen = { temperament: 'new', social: 'new', conduct: 'new', voice: 'new' }
  const dimensions = Object.keys(chosen).map((key) => ({ key, name: key, personality: true, options: [] }))
  const { appearance } = samplePresence('Mei')
  const basic_info = { name: 'Mei', gender: 'female', appearance, personality_reset_available: true }
  const late = heldBack()
  const { dossier, press, game } = await openDossier({
    core: { basic_info },
    answers: { '/role/creation-tags': () => ({ dimensions }), '/game/player/personality-reset': late.answer },
  })
  const selection = bindPlayerDraft('personality', { selection: null as object | null }).field('selection')
  selection.value = chosen
  await press('Character')
  await press('Make It So')

  dossier.unmount()
  game.playerDrafts.openFor('another city:bo')
  selection.value = chosen
  await late.give({})
  expect(selection.value).toEqual(chosen)
  game.playerDrafts.openFor(`${game.currentWorldId}:mei`)
  expect(selection.value).toBeNull()
})
