/** Tests the game with answers that lack parts. Each mood has a test file of its own, so that they run in parallel. */
import { expect, test } from 'vitest'
import { sceneDefects } from '../scene-watch'
import { ASKING, openHostileGame } from './hostile-game'
import { createWalker } from './walk'
import { WAYS } from './ways'

const NAMES = Object.values(ASKING).flat()
const NEIGHBOUR = 'surface.backpack' // sends no requests

const GAPS = { incomplete: 'without its lists and records', patchy: 'with gaps in its lists' }

export async function testWithGaps(mood: 'incomplete' | 'patchy', { withScene = false } = {}): Promise<void> {
  const open = await openHostileGame()

  test(`a response ${GAPS[mood]} breaks only the screen that shows it, until a complete response arrives`, async () => {
    const { page, actions, backend, expected } = await open({ withScene })
    expected.push(/^console: /)
    const walker = createWalker(actions)
    const fallen = page.locator('.surface-error').locator('visible=true')

    for (const name of NAMES) {
      const { from, press } = WAYS[name]!
      await walker.leave()
      await walker.open(from || NEIGHBOUR)
      // Holds back answers, because a list that refreshes itself could remove the control before it is pressed.
      const answer = backend.hold()
      await actions.touch(press[0]!)
      backend.mood = mood
      answer()
      await actions.settle()
      if (withScene) await expect.poll(() => sceneDefects(page), { message: `The scene beside ${name}` }).toEqual([])

      backend.mood = 'well'
      await walker.leave()
      await walker.open(NEIGHBOUR)
      await walker.open(name)
      expect.soft(await fallen.count(), `${name} does not recover`).toBe(0)
    }
  })
}
