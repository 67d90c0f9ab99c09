import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, expect, test } from 'vitest'
import '@/app/testing/all-texts'
import { openScriptedWorld, refusal, wait } from '@/game/core/testing/scripted-world'
import { layoutCommunityCircles } from '@/game/shared/relations/layout'
import { sampleMap } from '@/game/shared/relations/testing/sample-map'
import PxListItem from '@/ui-kit/components/PxListItem.vue'
import CityRelationshipMap from './CityRelationshipMap.vue'
import { nodeLabels, nodesInFocus } from './map-labels'
import MapSearch from './MapSearch.vue'

enableAutoUnmount(afterEach)

const MAP = '/game/relationship-map'
const WHOLE = '0 0 620 760'
const city = () => sampleMap([3, 2, 1], [['a1', 'b0', 'close']])

async function openMap(initialSelectedRoleId: string | null, answer: () => unknown = city) {
  const { answers } = await openScriptedWorld({ [MAP]: answer })
  const map = mount(CityRelationshipMap, {
    props: { worldId: 'w1', viewerRoleId: 'a0', initialSelectedRoleId },
    global: { stubs: { PixelPortrait: true } },
  })
  await wait(3000) // Vue waits this long for developer tools at its first mount
  return {
    map,
    answers,
    view: () => map.get('svg').attributes('viewBox'),
    panel: () => map.get('.map__panel').text(),
    selection: () => map.emitted('state-change')?.at(-1),
    async tap(selector: string): Promise<void> {
      await map.get(selector).trigger('click')
      await wait()
    },
  }
}

test('a failed load of the map shows an error, not an empty state, and keeps the selected resident', async () => {
  const { map, answers, tap, panel, view } = await openMap('b0', refusal(400))
  await map.get('input').setValue('a')
  expect(map.text()).toContain('Could not load the city map.')
  expect(map.text()).not.toMatch(/no city network|No one by that name/)
  answers[MAP] = city
  await tap('.px-state button')
  expect(panel()).toMatch(/B0B0’s circle.*A1Very close/)
  expect(view()).not.toBe(WHOLE)
})

test('clicks zoom into a circle and select residents; a click on the background shows the whole city', async () => {
  const { map, tap, view, panel, selection } = await openMap('moved away')
  expect([selection(), view(), panel()]).toEqual([[{ selectedRoleId: null }], WHOLE, ''])

  await tap('[aria-label="Open A0’s circle"]')
  const ofCircle = view()
  expect(panel()).toContain('3 people are in this circle')
  await tap('[aria-label="Zoom in"]')
  const zoomed = view()
  await tap('[aria-label=A1]')
  expect([selection(), view()]).toEqual([[{ selectedRoleId: 'a1' }], zoomed])

  await tap('.people button')
  expect([WHOLE, ofCircle, zoomed]).not.toContain(view())
  await tap('.panel__head button')
  expect(map.emitted('open-role')).toEqual([['b0']])

  await tap('[aria-label="Open B0’s circle"]')
  expect([selection(), panel()]).toEqual([[{ selectedRoleId: null }], expect.stringContaining('2 people')])
  await tap('.map__canvas')
  expect([view(), panel()]).toEqual([WHOLE, ''])
})

test.each([
  [' li ', ['Li', 'Ali', 'Lily']],
  ['ALİ', ['Ali']],
  ['alı', ['Ali']],
  ['  ', []],
  ['o', ['Bo1', 'Bo2', 'Bo3', 'Bo4', 'Bo5']],
])('searching residents for "%s" lists %j', async (query, found) => {
  const [resident] = city().roles
  const roles = 'Lily Ali Li Bo6 Bo5 Bo4 Bo3 Bo2 Bo1'.split(' ').map((name) => ({ ...resident!, role_id: name, name }))
  const search = mount(MapSearch, { props: { roles, names: new Map() }, global: { stubs: { PixelPortrait: true } } })
  await search.get('input').setValue(query)
  expect(search.findAllComponents(PxListItem).map((row) => row.props('title'))).toEqual(found)
})

test('Enter selects the first resident found, and nobody when the search has no match', async () => {
  const { map, panel } = await openMap(null)
  async function search(text: string) {
    await map.get('input').setValue(text)
    for (const press of ['keydown', 'keyup']) await map.get('input').trigger(press, { key: 'Enter' })
    await wait()
  }
  await search('  ')
  expect([map.text().includes('No one by that name'), panel()]).toEqual([true, ''])
  await search('c')
  expect(panel()).toMatch(/C0 · on their own.*No clear regular companions yet/)
  expect(map.get('input').element.value).toBe('')
})

test('when name labels overlap, the selected resident has priority, then their connections', () => {
  const { nodes } = layoutCommunityCircles(sampleMap([4, 2]))
  const named = (selectedId: string | null, focusedId: string | null, connected: string[], scale: number) =>
    nodeLabels(nodesInFocus(nodes, { selectedId, focusedId, connectedIds: new Set(connected) }), scale, [], 0).map(
      ({ id }) => id,
    )
  expect(named('a3', 'a', ['b1'], 1)).toEqual(['a3', 'b1', 'a0', 'a1', 'a2'])
  expect(named('a3', 'a', ['b1'], 50)).toEqual(['a3'])
  expect(named(null, null, [], 1)).toEqual([])
})
