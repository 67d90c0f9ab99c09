/** Answers with missing parts. Each mood has a test file of its own, so that they run in parallel. */
import { expect, test } from 'vitest'
import { sceneFaults } from '../scene-watch'
import { ASKING, openHostileGame } from './hostile-game'
import { createWalker } from './walk'
import { WAYS } from './ways'

const NAMES = Object.values(ASKING).flat()
const NEIGHBOUR = 'surface.backpack' // asks for nothing

export async function leaveGaps(mood: 'incomplete' | 'patchy', { withScene = false } = {}): Promise<void> {
  const open = await openHostileGame()

  test(`an answer that is ${mood} takes down no more than its own surface, and only until a good one comes`, async () => {
    const { page, hands, backend, expected } = await open({ withScene })
    expected.push(/^console: /)
    const walker = createWalker(hands)
    const fallen = page.locator('.surface-error').locator('visible=true')

    for (const name of NAMES) {
      const { from, press } = WAYS[name]!
      await walker.leave()
      await walker.open(from || NEIGHBOUR)
      // otherwise, a list that refreshes itself could lose the control that is to be pressed
      const answer = backend.hold()
      await hands.touch(press[0]!)
      backend.mood = mood
      answer()
      await hands.settle()
      if (withScene) await expect.poll(() => sceneFaults(page), { message: `The scene beside ${name}` }).toEqual([])

      backend.mood = 'well'
      await walker.leave()
      await walker.open(NEIGHBOUR)
      await walker.open(name)
      expect.soft(await fallen.count(), `${name} does not recover`).toBe(0)
    }
  })
}
