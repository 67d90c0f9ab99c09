import { expect, test } from 'vitest'
import { DAY } from '../../ground/game-time'
import { settledWorld } from '../../life/new-city'
import { watchNewcomer } from '../../life/testing/watch'
import { befriend } from '../../life/together/talk'
import { chatter } from '../phone/texting-neighbours'
import { closeness, penFriendOf, talks } from './friends'
import { relationships } from './relationship-map'

test('a newcomer is in the same circle as its friends, and every resident is in exactly one circle', () => {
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

test('a newcomer and its pen friend become close friends only after they have met, and story and recap tell it', () => {
  const { world } = settledWorld('w', 'Testburg', 'en', 2)
  const { stage, me } = watchNewcomer(world)
  const friend = penFriendOf(world, me)!
  const { roles, communities } = relationships(world, me)
  expect(roles.find(({ role_id }) => role_id === me.id)?.connection_ids).toEqual([])
  expect(communities.find(({ member_ids }) => member_ids.includes(me.id))?.member_ids).toEqual([me.id])
  const answersAfter = (met: number) => {
    me.friends[friend.id] = met
    chatter(stage, me, me.arrivedAt + DAY)
    const isTold = me.highlights.some(({ text }) => text.en === `${friend.name} is a close friend now`)
    const isInStory = JSON.stringify(me.story.entries).includes('says yes')
    return [me.details.pending_relationship_requests?.length, closeness(talks(me, friend)), isTold, isInStory]
  }
  expect([answersAfter(0), answersAfter(1)]).toEqual([
    [1, 'known', false, false],
    [0, 'close', true, true],
  ])
})

test('the recap tells only once that two residents have become close friends by talking', () => {
  const { world } = settledWorld('w', 'Testburg', 'en', 2)
  const { stage, me } = watchNewcomer(world)
  const friend = Object.values(world.residents).find(({ persona }) => persona === 'hana')!
  const told = () => me.highlights.filter(({ text }) => text.en === 'Hana Berg is a close friend now').length
  const toldAfter = Array.from({ length: 13 }, () => {
    befriend(stage, me, friend)
    return [closeness(talks(me, friend)), told()].join(' ')
  })
  expect(toldAfter.slice(-3)).toEqual(['frequent 0', 'close 1', 'close 1'])
})
