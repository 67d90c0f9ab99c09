import { expect, test } from 'vitest'
import { settledWorld } from '../../life/new-city'
import { watchNewcomer } from '../../life/testing/watch'
import { relationships } from './relationship-map'

test('a newcomer finds its friends in its circle, not strangers whom they know; and nobody is in two', () => {
  const { world } = settledWorld('w', 'Testburg', 'en', 2)
  const { me } = watchNewcomer(world)
  const idOf = (name: string) => Object.values(world.residents).find(({ persona }) => persona === name)!.id
  me.friends = { [idOf('hana')]: 6, [idOf('bo')]: 1, [idOf('mei')]: 12 }
  const { communities } = relationships(world, me)
  const own = communities.find(({ member_ids }) => member_ids.includes(me.id))
  expect(own?.member_ids.toSorted()).toEqual([me.id, idOf('hana'), idOf('mei')].toSorted())
  expect(communities.flatMap(({ member_ids }) => member_ids).toSorted()).toEqual(
    Object.keys(world.residents).toSorted(),
  )
})
