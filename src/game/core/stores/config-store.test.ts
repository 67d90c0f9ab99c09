import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest'
import { getConfig, getCustomDishes, getCustomDrinks, getRegistry } from '@/app/api/game-state'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { type Locale, currentLocale, setLocale } from '@/app/messages/catalogue'
import { USER_ID } from '@/app/session/session-keys'
import type { JobContract } from '../world/records'
import { useConfigStore } from './config-store'

vi.mock('@/app/labels/display-gaps', () => ({ reportDisplayGap: vi.fn() }))
vi.mock('@/app/api/game-state', () => ({
  getConfig: vi.fn(),
  getRegistry: vi.fn(),
  getCustomDishes: vi.fn(),
  getCustomDrinks: vi.fn(),
}))

const item = (id: string, changes: object = {}) => ({
  id,
  name: `${id} in ${currentLocale()}`,
  description: '',
  item_type: 'food',
  extra_attributes: {},
  ...changes,
})
const terms: JobContract['terms'] = { engagement: 'unit_work', window: { kind: 'flexible' } }
const tick = () => new Promise((resolve) => setTimeout(resolve))

let registry: ReturnType<typeof item>[]
let postings: { id: string; title: string }[]
let store: ReturnType<typeof useConfigStore>

beforeEach(() => {
  setActivePinia(createPinia())
  setLocale('zh')
  localStorage.setItem(USER_ID, '7')
  registry = [item('tpl:bread')]
  postings = [{ id: 'job:cook', title: 'Cook' }]
  vi.clearAllMocks()
  vi.mocked(getConfig).mockImplementation(async () => ({ job_postings: postings, scene_by_place: {} }))
  vi.mocked(getRegistry).mockImplementation(async (name) => ({ entries: name === 'items' ? registry : [] }))
  store = useConfigStore()
})
afterEach(() => store.$dispose()) // or it would load again when a later test changes the language

describe('loading the config', () => {
  test('ends with the config in the new language if the language changes meanwhile', async () => {
    vi.mocked(getConfig).mockImplementation(async (locale: Locale) => {
      if (locale === 'zh') setLocale('en')
      return { language: locale }
    })
    await Promise.all([store.loadConfig(), store.loadConfig()])
    expect(store.config).toEqual({ language: 'en' })
    await store.loadConfig()
    expect(getConfig).toHaveBeenCalledTimes(2)
  })

  test('changing the language after a sign-out requests nothing', async () => {
    await store.loadConfig()
    localStorage.removeItem(USER_ID)
    setLocale('en')
    await tick()
    expect(getConfig).toHaveBeenCalledTimes(1)
  })

  test('changing the language reloads the items automatically', async () => {
    await store.loadConfig()
    registry = []
    setLocale('en')
    registry = [item('tpl:bread')]
    await tick()
    expect(store.getItem('tpl:bread').name).toBe('tpl:bread in en')
  })

  test('a config in a language that the player no longer uses is discarded, even after a retry', async () => {
    await store.loadConfig()
    const held = store.config
    vi.useFakeTimers()
    onTestFinished(() => void vi.useRealTimers())
    vi.mocked(getConfig).mockRejectedValueOnce(new Error('no answer'))
    setLocale('en')
    await vi.advanceTimersByTimeAsync(0)
    vi.mocked(getConfig).mockImplementationOnce(() => new Promise((land) => setTimeout(land, 100, {})))
    await vi.advanceTimersByTimeAsync(2000)
    setLocale('zh')
    await vi.advanceTimersByTimeAsync(100)
    expect(store.config).toBe(held)
  })

  test('fails if an answer lacks its entries, and the old items stay available', async () => {
    await store.loadConfig()
    vi.mocked(getRegistry).mockResolvedValue({} as never)
    setLocale('en')
    await expect(store.loadConfig()).rejects.toThrow('items 注册表响应缺少 entries')
    expect(store.getItem('tpl:bread').name).toContain('tpl:bread')
  })
})

test('items and jobs that the config lacks are shown by their ids, and trigger a single reload', async () => {
  await store.loadConfig()
  const job: JobContract = { posting_id: 'job:diver', terms }
  const show = () => [
    store.resolveItems([{ template_id: 'tpl:kite', value: 1 }])[0]?.name,
    store.resolveHeldJob(job).title,
  ]
  expect(show()).toEqual(['tpl:kite', 'job:diver'])
  expect(show()).toEqual(['tpl:kite', 'job:diver'])
  expect(() => store.getItem('tpl:kite')).toThrow('未知物品模板: tpl:kite')
  expect(() => store.resolveJob(job)).toThrow('未知岗位配置: job:diver')
  registry.push(item('tpl:kite', { name: 'Kite' }))
  postings.push({ id: 'job:diver', title: 'Diver' })
  await tick()
  expect(show()).toEqual(['Kite', 'Diver'])
  expect(getConfig).toHaveBeenCalledTimes(2)
  expect(vi.mocked(reportDisplayGap).mock.calls.filter(([, id]) => id === 'tpl:kite')).toHaveLength(1)
})

test('a failed config reload for an unknown item is retried automatically', async () => {
  await store.loadConfig()
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const show = () => store.resolveItems([{ template_id: 'tpl:kite', value: 1 }])[0]?.name
  vi.mocked(getConfig).mockRejectedValueOnce(new Error('no answer'))
  registry = [item('tpl:kite', { name: 'Kite' })]
  expect(show()).toBe('tpl:kite')
  await vi.advanceTimersByTimeAsync(1999)
  expect([show(), vi.mocked(getConfig).mock.calls.length]).toEqual(['tpl:kite', 2])
  await vi.advanceTimersByTimeAsync(1)
  expect(show()).toBe('Kite')
})

test('identical items get numbered ids, and an item without a quantity counts as one', async () => {
  await store.loadConfig()
  const bread = { template_id: 'tpl:bread', value: 2 }
  const shown = store.resolveItems([bread, { ...bread, quantity: 0 }, bread])
  expect(shown.map(({ presentation_id: id }) => id.slice(id.lastIndexOf('#')))).toEqual(['#0', '#0', '#1'])
  expect(shown.map(({ quantity }) => quantity)).toEqual([1, 0, 1])
})

test('food shows the icon of its shop category, or else that of its item type', async () => {
  registry = [item('tpl:tea', { shop_category: 'drinks' }), item('tpl:pie', { shop_category: 'bakery' })]
  const item_type_display = { food: { icon: 'F' }, tool: { icon: 'T' } }
  vi.mocked(getConfig).mockResolvedValue({ item_type_display })
  await store.loadConfig()
  const icons = ['tpl:tea', 'tpl:pie'].map((template_id) => store.getItemIcon({ item_type: 'food', template_id }))
  expect([...icons, store.getItemIcon({ item_type: 'tool', template_id: 'tpl:tea' })]).toEqual(['🥤', 'F', 'T'])
})

test('recipes are sorted by required proficiency, then by name', async () => {
  const recipe = (name: string, required_proficiency_level: number) => ({ id: name, name, required_proficiency_level })
  const entries = [recipe('b', 2), recipe('c', 1), recipe('a', 2)]
  vi.mocked(getRegistry).mockResolvedValue({ entries })
  await store.loadConfig()
  expect(store.getCookingRecipes().map(({ name }) => name)).toEqual(['c', 'a', 'b'])
})

test.each<[string, Partial<JobContract>, string | object]>([
  [
    "a job in a resident's shop uses the job posting in its contract",
    { staff_posting_id: 's1', dynamic_posting: { title: { zh: '厨师', en: 'Chef' } as never } },
    { title: '厨师', required_skills: [] },
  ],
  [
    "a job in a resident's shop is rejected without a job posting in its contract",
    { staff_posting_id: 's1' },
    '角色店岗位缺少动态配置',
  ],
  ['a public job uses the job posting in the config', {}, { title: 'Cook', posting_id: 'job:cook' }],
  ['a public job is rejected with a job posting in its contract', { dynamic_posting: {} }, '静态岗位不应携带动态配置'],
])('%s', async (_, contract, expected) => {
  await store.loadConfig()
  const resolve = () => store.resolveJob({ posting_id: 'job:cook', terms, ...contract })
  if (typeof expected === 'string') expect(resolve).toThrow(expected)
  else expect(resolve()).toMatchObject(expected)
})

describe('dishes and drinks invented by residents', () => {
  beforeEach(() => {
    vi.mocked(getCustomDishes).mockResolvedValue({ payload: { dishes: {} } })
    vi.mocked(getCustomDrinks).mockImplementation(async (_, ids) => ({
      drinks: Object.fromEntries(ids.filter((id) => id !== 'd7').map((id) => [id, { name: id, description: '' }])),
    }))
  })

  test('are fetched in batches of 100', async () => {
    const drinks = Array.from({ length: 250 }, (_, index) => `tpl:drink.d${index}`)
    await store.refreshItemCatalog('mei', drinks)
    expect(vi.mocked(getCustomDrinks).mock.calls.map(([, ids]) => ids.length)).toEqual([100, 100, 50])
    expect(store.getItem('tpl:drink.d249').name).toBe('d249')
  })

  test('are marked as failed if the backend lacks them, and requested again only with `missing`', async () => {
    store.setItemCatalogRole('mei')
    const facts = () => store.getItem('tpl:drink.d7').extra_attributes
    expect(facts()).toMatchObject({ catalog_pending: true, catalog_failed: false })
    await tick()
    expect(facts()).toMatchObject({ catalog_pending: true, catalog_failed: true })
    await store.refreshItemCatalog('mei', ['tpl:drink.d7'])
    expect(getCustomDrinks).toHaveBeenCalledOnce()
    await store.refreshItemCatalog('mei', ['tpl:drink.d7'], { missing: true })
    expect(getCustomDrinks).toHaveBeenCalledTimes(2)
  })

  test('are ignored if they arrive after a switch to another resident', async () => {
    const late = store.refreshItemCatalog('mei', ['tpl:drink.d1'])
    store.setItemCatalogRole('bo')
    await late
    await tick()
    expect(store.getItem('tpl:drink.d1').extra_attributes.catalog_pending).toBe(true)
  })

  test('can be requested again after a failed request', async () => {
    vi.mocked(getCustomDishes).mockRejectedValueOnce(new Error('no answer'))
    await store.refreshItemCatalog('mei', ['tpl:food.custom.r1'])
    expect(store.hasCustomDishFailure('r1')).toBe(true)
    const dish = { name: 'Soup', description: 'Hot', rarity: 'common', ingredients: [] }
    vi.mocked(getCustomDishes).mockResolvedValue({ payload: { dishes: { r1: dish } } })
    await store.refreshItemCatalog('mei', ['tpl:food.custom.r1'])
    expect([store.getItem('tpl:food.custom.r1').name, store.hasCustomDishFailure('r1')]).toEqual(['Soup', false])
  })
})
