import { expect, test } from 'vitest'
import { sampleSnapshot } from '../../testing/sample-snapshot'
import { enterScriptedWorld, refusal, wait } from '../../testing/scripted-world'

const { core } = sampleSnapshot().viewer
const holding = (digest: string) => ({ digest, package: { items: [{ template_id: digest, value: 1 }] } })

async function enter(answer: () => unknown) {
  const world = await enterScriptedWorld({ '/game/package': answer })
  // The world is paused, so that minutes without an update are no reason to reconnect.
  await world.tell('clock', { ...sampleSnapshot().clock, paused: true })
  return {
    ...world,
    announce: (package_digest: string) =>
      world.tellState({ part: 'role_core', operation: 'replace', key: 'mei', payload: { ...core, package_digest } }),
    held: () => world.game.role?.package.items?.[0]?.template_id,
    asked: () => world.askedFor('/game/package').map(({ known_digest }) => known_digest),
  }
}

test('if possessions change again during a request, only the latest answer is applied', async () => {
  const { game, answers, announce, held, asked } = await enter(
    () => new Promise((resolve) => setTimeout(resolve, 500, holding('p2'))),
  )
  await announce('p2')
  expect(game.packageRefreshDigest).toBe('p2')
  answers['/game/package'] = () => holding('p3')
  await announce('p3')
  await wait(500)
  expect([held(), game.packageRefreshDigest, asked()]).toEqual(['p3', null, ['p1', 'p1']])
})

test('a failure to load possessions is shown only after four attempts, and can be retried', async () => {
  const { game, answers, announce, held, asked, snapshot } = await enter(refusal(500, 'The bag is stuck.'))
  await announce('p2')
  await wait(16_999)
  expect([asked().length, game.packageRefreshError]).toEqual([3, null])
  await wait(1)
  expect([asked().length, game.packageRefreshError]).toEqual([4, 'The bag is stuck.'])

  answers['/game/package'] = () => holding('p2')
  await game.retryPackageRefresh()
  expect([held(), game.packageRefreshError]).toEqual(['p2', null])

  answers['/game/package'] = refusal(500, 'The bag is stuck.')
  await announce('p3')
  await wait(17_000)
  await snapshot({}, 'resync') // a snapshot contains the possessions
  expect(game.packageRefreshError).toBeNull()
})

test('an answer without possessions is ignored, and the request is retried', async () => {
  const { answers, announce, held } = await enter(() => ({ digest: 'p2' }))
  await announce('p2')
  expect(held()).toBeUndefined()
  answers['/game/package'] = () => holding('p2')
  await wait(2000)
  expect(held()).toBe('p2')
})

test('the possessions of a resident that was removed and added again are loaded again', async () => {
  const { game, tellState, announce, held, asked } = await enter(() => holding('p1'))
  await tellState({ part: 'role_core', operation: 'remove', key: 'mei', payload: null })
  expect(game.role).toBeNull()
  await announce('p1')
  expect([held(), asked()]).toEqual(['p1', [undefined]])
})
