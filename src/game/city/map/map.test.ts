import { beforeEach, describe, expect, test, vi } from 'vitest'
import { setLocale } from '@/app/messages/catalogue'
import { samplePlace, samplePresence } from '@/game/core/testing/sample-snapshot'
import { openScriptedWorld, refusal, wait } from '@/game/core/testing/scripted-world'
import { show } from '@/game/core/testing/show'
import { worldMapLayout } from '@/game/core/world/city-map-layout'
import type { PlaceType, TopologyPlace } from '@/game/core/world/records'
import { useUiStore } from '@/game/navigation/ui-store'
import { occupiedMapEntries } from './district/district-filter'
import { buildMapEntries, placeTree } from './district/map-entries'
import { countMapRows, rankMapEntries } from './district/map-ranking'
import { districtSummary } from './map-wording'
import MapSurface from './MapSurface.vue'
import { travelersOf } from './travelers'

beforeEach(() => setLocale('en'))

const ROOT = 'place:residential'

/** Makes a place from the line `path type asset`. The last part of the path is the place's name. */
function place(line: string): TopologyPlace & { name: string } {
  const [path = '', type, asset = null] = line.split(' ')
  const types: PlaceType[] = ['compound', 'building', 'street', 'courtyard', 'venue', 'unit', 'bedroom']
  const [id, name] = [`${ROOT}.${path}`, path.split('.').at(-1) ?? '']
  const parent_id = id.slice(0, id.lastIndexOf('.'))
  const place_type = types.find((one) => one === type) ?? 'district'
  return {
    ...samplePlace(id, { full_name: name, parent_id, place_type, scene: asset && id, scene_asset: asset }),
    name,
  }
}

const flats = (court: string, count: number) => [
  `${court} compound`,
  `${court}.yard courtyard courtyard`,
  `${court}.A building`,
  ...Array.from({ length: count }, (_, index) => `${court}.A.${index + 1} unit unit_one_bedroom`),
]
const placesOf = (lines: string[]) => [
  { ...samplePlace(ROOT, { full_name: 'Residential', parent_id: null }), name: 'Residential' },
  ...lines.map(place),
]
const below = <Value>(table: Record<string, Value>) =>
  Object.fromEntries(Object.entries(table).map(([path, value]) => [`${ROOT}.${path}`, value]))

function filed(lines: string[]) {
  const places = placesOf(lines)
  const tree = placeTree(places)
  const entries = buildMapEntries(ROOT, tree, (id) => places.find((one) => one.id === id)?.scene_asset ?? '') ?? []
  return { tree, entries }
}

test('a district is listed as single places, compounds, farm zones and groups of the same kind', () => {
  const { entries } = filed([
    'street street residential_street',
    'street.zone street agriculture_street',
    'street.zone.plot venue farm',
    'diner venue restaurant',
    'bar1 venue bar',
    'bar2 venue bar',
    ...flats('elm', 2),
    'elm.pool venue pool',
  ])
  const told = entries.map((entry) => {
    const lines = entry.type === 'place' ? [entry.row] : [{ name: entry.title }, entry.hub, ...entry.rows]
    return `${entry.section}: ${lines.map((line) => line?.name ?? '-').join(', ')}`
  })
  expect(told).toEqual([
    'street: street',
    'public: elm · pool',
    'eat: diner',
    'farm: zone, zone, plot',
    'live: elm, yard, A · 1, A · 2',
    'eat: Bar, -, bar1, bar2',
  ])
  expect(districtSummary(entries)).toBe('1 compound, 1 farm zone, elm · pool, diner')
})

test.each([
  ['two courtyards in one compound', 'elm.second courtyard courtyard', '有两个院子'],
  ['a bedroom that is not part of a flat', 'elm.A.cot bedroom bedroom', '楼栋下出现非户节点'],
  ['a street inside a compound', 'elm.lane street residential_street', '小区下出现 street 节点'],
  ['another district inside it', 'inner district', '未知 place_type'],
])('a district with %s is rejected', (_, line, why) => {
  expect(() => filed([...flats('elm', 1), line])).toThrow(why)
})

test('a place of an unknown kind is listed as a public place, and an error is logged', () => {
  const report = vi.spyOn(console, 'error').mockReturnValue()
  expect(filed(['arcade venue arcade']).entries).toMatchObject([
    { section: 'public', icon: 'pin', row: { name: 'arcade' } },
  ])
  expect(report).toHaveBeenCalledWith(expect.stringContaining('arcade'))
})

test("the resident's own compound is listed before busier ones; people in a bedroom count towards its flat", () => {
  const { tree, entries } = filed([
    ...flats('ash', 1),
    ...flats('elm', 1),
    ...flats('oak', 3),
    'oak.A.3.bed bedroom',
    'street street residential_street',
  ])
  const ranked = rankMapEntries(entries, tree, {
    counts: below({ 'ash.yard': 2, 'elm.yard': 4 }),
    subtreeCounts: below({ 'oak.A.3': 1 }),
    namesByPlace: new Map([[`${ROOT}.oak.A.3.bed`, ['Mei']]]),
    viewerPlaceId: `${ROOT}.oak.A.3.bed`,
  })
  expect(ranked.map(({ id }) => id.split('.')[1])).toEqual(['street', 'oak', 'elm', 'ash'])
  expect(ranked[1]).toMatchObject({ occupiedRows: [{ names: ['Mei'], isViewing: true }], total: 3, peopleCount: 1 })
  expect([countMapRows(ranked), countMapRows(occupiedMapEntries(ranked))]).toEqual([9, 3])
})

function riding(name: string, to: string) {
  const presence = samplePresence(name)
  const body = { action: 'traveling', from_place_id: ROOT, to_place_id: to, progress: 7, remaining_ms: 0 } as const
  return { ...presence, visual_state: { ...presence.visual_state, body } }
}

test('travellers are shown on known routes only, marked with the first character of their name', () => {
  const presences = {
    a: riding('𠮷田', 'place:office'),
    b: riding('', 'place:office'),
    c: riding('Lost', 'place:moon'),
    d: samplePresence('Home'),
  }
  const travelers = travelersOf(presences, worldMapLayout.paths, () => 'red')
  expect(travelers.map(({ initial }) => initial)).toEqual(['𠮷', 'b'])
  expect(travelers[0]?.pos.x).toBeCloseTo(worldMapLayout.positions['place:office']?.x ?? 0)
})

describe('the map', () => {
  const ROSTER = '/game/map/presences'
  const lived = Array.from({ length: 14 }, (_, index) => `elm.A.${index + 1}`)
  const presences = { jun: { place_id: `${ROOT}.elm.A.1`, name: 'Jun', gender: 'male' } }

  async function openMap(
    view: { mapRootId?: string; mapPlaceDetailId?: string },
    roster: () => unknown = () => ({ presences }),
    mei = samplePresence('Mei'),
  ) {
    const world = await openScriptedWorld({ [ROSTER]: roster })
    const places = placesOf(['street street residential_street', ...flats('elm', 15), ...flats('oak', 1)])
    Object.assign(places[1]!, { owner_ids: ['gone', 'jun'] })
    await world.enter({
      place_topology: { places: Object.fromEntries(places.map((one) => [one.id, one])) },
      role_presences: { mei },
      place_counts: { place_counts: below(Object.fromEntries(lived.map((flat) => [flat, 1]))) },
    })
    const ui = useUiStore()
    Object.assign(ui, { showMap: true, ...view })
    return { ...world, ui, map: await show(MapSurface) }
  }

  test('shows more homes and empty compounds on request; collapsing a compound does not reset its list', async () => {
    const { map } = await openMap({ mapRootId: ROOT })
    await map.press('15 homes · 14 occupied')
    expect(map.titles()).toHaveLength(1 + 1 + 6)
    await map.press('Show 8 more')
    await map.press('15 homes')
    await map.press('15 homes')
    expect(map.titles().slice(-2)).toEqual(['A · 13', 'A · 14'])

    await map.press('1 more compound, empty')
    await map.press('1 home · empty')
    expect(map.text()).not.toContain('more compound')
    expect(map.titles().at(-1)).toBe('yard')
  })

  test("expands the resident's own compound, and names nobody in a place whose live count is zero", async () => {
    const atHome = samplePresence('Mei', { location: { place_id: `${ROOT}.elm.A.9` } })
    const left = { place_id: `${ROOT}.street`, name: 'Bo' }
    const { map } = await openMap({ mapRootId: ROOT }, () => ({ presences: { ...presences, left } }), atHome)
    expect(map.titles().slice(0, 4)).toEqual(['street', 'yard', 'A · 9', 'A · 1'])
    expect([map.text().includes('Jun'), map.text().includes('Bo')]).toEqual([true, false])
  })

  test('a pin or a list row opens its district; a place page names only owners who are in the city', async () => {
    const { map, ui } = await openMap({})
    await map.view.get('.px-list-item').trigger('click')
    await wait()
    expect(ui.mapRootId).toBe(ROOT)
    ui.mapRootId = null
    await wait()
    await map.view.get('.pin.is-viewing').trigger('click')
    await wait()
    expect(ui.mapRootId).toBe(ROOT)
    await map.press('street')
    expect(map.view.get('.facts').text()).toMatch(/^Owner\s*Jun$/)
  })

  test('shows travellers, and the people in a place', async () => {
    const { map } = await openMap({}, undefined, riding('Mei', 'place:office'))
    expect(map.view.get('.traveler').attributes('title')).toBe('Mei')
    Object.assign(useUiStore(), { mapRootId: ROOT, mapPlaceDetailId: `${ROOT}.elm.A.1` })
    await wait()
    expect(map.titles()).toEqual(['Jun'])
  })

  test('reloads the list of people present on navigation, if it is more than half a minute old', async () => {
    const { ui, askedFor } = await openMap({})
    ui.mapRootId = ROOT
    await wait()
    vi.setSystemTime(Date.now() + 31_000)
    expect(askedFor(ROSTER)).toHaveLength(1)
    ui.mapPlaceDetailId = `${ROOT}.street`
    await wait()
    expect(askedFor(ROSTER)).toHaveLength(2)
  })

  test('updates the people in an open place when their count changes, with one request for several changes', async () => {
    let here = { jun: presences.jun } as object
    const { map, tellState, askedFor } = await openMap(
      { mapRootId: ROOT, mapPlaceDetailId: `${ROOT}.elm.A.1` },
      () => ({ presences: here }),
    )
    expect([map.text(), map.titles()]).toEqual([expect.stringContaining('1 person'), ['Jun']])
    here = {}
    for (const count of [2, 0]) {
      const place_counts = below({ 'elm.A.1': count })
      await tellState({ part: 'place_counts', operation: 'replace', key: null, payload: { place_counts } })
    }
    await wait(3000)
    expect([map.titles(), askedFor(ROSTER).length]).toEqual([[], 2])
  })

  test('shows the people count, not an empty place, when the list of people fails to load', async () => {
    const { map, answers } = await openMap(
      { mapRootId: ROOT, mapPlaceDetailId: `${ROOT}.elm.A.1` },
      refusal(400, 'No roster.'),
    )
    expect(map.text()).toMatch(/1 person.*No roster\./)
    expect(map.text()).not.toContain('No one is here')
    answers[ROSTER] = () => ({ presences })
    await map.press('Retry')
    expect(map.titles()).toEqual(['Jun'])
  })

  test.each([
    ['the city map', {}],
    ['a district page', { mapRootId: ROOT }],
  ])('shows an error with a retry on %s when the list of people fails to load', async (_, view) => {
    const { map, answers } = await openMap(view, refusal(400, 'No roster.'))
    expect(map.text()).toContain('No roster.')
    answers[ROSTER] = () => ({ presences })
    await map.press('Retry')
    expect(map.text()).not.toContain('No roster.')
  })

  test('resets the filter of a district when the player leaves that district', async () => {
    const { map, ui } = await openMap({ mapRootId: ROOT })
    await map.press('Occupied')
    expect(map.titles()).not.toContain('street')
    for (const district of [null, ROOT]) {
      ui.mapRootId = district
      await wait()
    }
    expect(map.titles()).toContain('street')
  })

  test("a place lists everybody inside it, first the player's own resident, who is not a link", async () => {
    const mei = { place_id: `${ROOT}.elm.A.2`, name: 'Mei' }
    const { map, ui } = await openMap({ mapRootId: ROOT, mapPlaceDetailId: `${ROOT}.elm.A` }, () => ({
      presences: { ...presences, mei, bo: { place_id: `${ROOT}.street`, name: 'Bo' } },
    }))
    expect(map.titles()).toEqual(['Mei', 'Jun'])
    await expect(map.press('Mei')).rejects.toThrow('No button')
    await map.press('Jun')
    expect(ui.profileRoleId).toBe('jun')
  })

  test.each([
    [{ mapRootId: 'place:gone' }, null],
    [{ mapRootId: 'constructor' }, null],
    [{ mapRootId: `${ROOT}.elm` }, null], // a place, but no district
    [{ mapRootId: ROOT, mapPlaceDetailId: 'toString' }, ROOT],
  ])('falls back to an existing page when opened at %j', async (view, district) => {
    const { ui, map } = await openMap(view)
    expect([ui.mapRootId, ui.mapPlaceDetailId, map.failures]).toEqual([district, null, []])
  })
})
