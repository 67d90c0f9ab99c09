import { enableAutoUnmount, mount, type VueWrapper } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import '@/app/testing/all-texts'
import { useConfigStore } from '@/game/core/stores/config-store'
import { samplePresence, sampleSnapshot } from '@/game/core/testing/sample-snapshot'
import { enterScriptedWorld, refusal, wait } from '@/game/core/testing/scripted-world'
import PixelFullBody from '@/game/sprites/portraits/PixelFullBody.vue'
import ItemDetail from './ItemDetail.vue'
import PxItemCard from './PxItemCard.vue'
import { CONVERSATION, sampleConversation } from './testing/sample-conversation'
import { type SampleItem, stockSampleItems } from './testing/sample-items'

enableAutoUnmount(afterEach)

const QUOTA = '/game/player/interaction-quota'
const SUGGEST = '/game/player/outfit-suggestion'
const quota = (left: number) => () => ({ uses_left_today: left, outfit_suggestion_cost: 2, outfit_note_max_chars: 40 })

async function show(name: SampleItem, props = {}, answers = {}) {
  const world = await enterScriptedWorld({
    [QUOTA]: quota(5),
    [SUGGEST]: () => ({ action_id: 7 }),
    [CONVERSATION]: sampleConversation(),
    ...answers,
  })
  const sample = stockSampleItems()
  const sheet = mount(ItemDetail, {
    props: { item: sample(name), ...props },
    global: { stubs: { PixelFullBody: true } },
  })
  await wait(3000) // Vue waits this long for developer tools at its first mount
  return { ...world, sample, sheet }
}

async function press(sheet: VueWrapper, words: string) {
  await sheet
    .findAll('button')
    .find((button) => button.text().includes(words))!
    .trigger('click')
  await wait()
}

test('a dish highlights the effects of this serving among all possible effects of its recipe', async () => {
  const { sheet, sample } = await show('soup')
  expect(sheet.findAll('.effect').map((chip) => chip.classes('is-lit'))).toEqual([false, true, false])
  for (const words of ['+35', '(included)', 'Mood rises 20% faster · lasts 6 in-game hours', '"Sweet, sour'])
    expect(sheet.text()).toContain(words)
  await sheet.setProps({ item: sample('soup', { quality: 'normal', dish_effects: [] }) })
  expect(sheet.text()).toContain('No dining effects')
  expect(sheet.find('.effect.is-lit').exists()).toBe(false)
  expect(sheet.text()).not.toContain('(included)')
})

test('a garment is previewed on the resident; inline it has no buttons and no background pattern', async () => {
  const { appearance } = samplePresence('Mei')
  const { sheet } = await show('coat', { roleAppearance: appearance, canSuggestOutfit: true, inline: true })
  expect(sheet.getComponent(PixelFullBody).props('appearance')).toEqual({
    ...appearance,
    outfit_style: 7,
    outfit_variant: 2,
  })
  expect(sheet.text()).toMatch(/88\/100.*Rare fish bite more often.*42%/)
  expect(sheet.find('button, .px-pattern, .px-pattern-block').exists()).toBe(false)
})

test('a collectible card can be flipped only if its image loads; the next card starts face up', async () => {
  const { sheet, sample } = await show('fox')
  const card = () => sheet.get('.turn').attributes()
  await sheet.get('.turn').trigger('click')
  expect(card()).toMatchObject({ 'aria-pressed': 'true', 'aria-label': 'Flip Fox back to the front' })
  await sheet.setProps({ item: sample('dragon') })
  expect(card()['aria-pressed']).toBe('false')
  await sheet.get('img[src="/assets/cards/beasts/dragon.png"]').trigger('error')
  expect(card()).toMatchObject({ disabled: '', 'aria-label': 'Dragon: no card art yet' })
})

test('an ingredient lists its recipes', async () => {
  const { sheet } = await show('tomato')
  await press(sheet, 'Recipes that use it')
  expect(sheet.text()).toContain('Needs ×3 · 25 min')
})

test('a custom drink that was missing from the response can be requested again', async () => {
  const { sheet, sample, answers } = await show('drink', {}, { '/game/custom-drinks': () => ({ drinks: {} }) })
  await useConfigStore().refreshItemCatalog('mei', ['tpl:drink.d1'])
  await sheet.setProps({ item: sample('drink') })
  answers['/game/custom-drinks'] = () => ({ drinks: { d1: { name: 'Harbour fog', description: '' } } })
  await press(sheet, 'Retry')
  expect(sample('drink').name).toBe('Harbour fog')
})

test('an outfit suggestion keeps its note after a failure, is sent only once and shows the answer', async () => {
  const world = await show(
    'coat',
    { canSuggestOutfit: true },
    { [QUOTA]: refusal(503), [SUGGEST]: refusal(409, 'Asleep') },
  )
  const { sheet, answers } = world
  expect(sheet.find('input').exists()).toBe(false)
  answers[QUOTA] = quota(5)
  await press(sheet, 'Retry')
  await sheet.get('input').setValue('  For the rain ')
  await press(sheet, 'Suggest outfit')
  expect([sheet.get('.px-callout__text').text(), sheet.get('input').element.value]).toEqual([
    'Asleep',
    '  For the rain ',
  ])

  Object.assign(answers, { [SUGGEST]: () => ({ action_id: 7 }), [QUOTA]: refusal(503) })
  const fetched = vi.spyOn(globalThis, 'fetch')
  const refreshTalk = vi.spyOn(world.game, 'notePlayerMessageSent')
  const button = sheet.get<HTMLButtonElement>('.send button').element
  button.click()
  button.click()
  await wait()
  const sent = fetched.mock.calls.filter(([url]) => String(url).includes(SUGGEST))
  expect(sent.map(([, init]) => JSON.parse(String(init?.body)))).toEqual([
    { role_id: 'mei', clothing_id: 'coat-1', note: 'For the rain' },
  ])
  expect(sheet.emitted('outfit-submitted')).toEqual([[7]])
  expect(refreshTalk).toHaveBeenCalledOnce()
  expect(sheet.text()).toContain('awaiting their answer')
  expect(JSON.stringify({ ...sessionStorage })).not.toContain('For the rain')

  const player_interactions = {
    gesture_action_id: null,
    outfit_action_id: null,
    recent: [{ action_id: 7, outcome: 'declined' }],
  }
  await world.tellState({
    part: 'role_core',
    operation: 'replace',
    key: 'mei',
    payload: { ...sampleSnapshot().viewer.core, player_interactions },
  })
  expect(sheet.text()).toContain('They declined the suggestion')
  expect(button.disabled).toBe(true)
  await wait(2000) // until the client has stopped checking whether the 409 answered a duplicate request
})

test('the response to an outfit suggestion is not shown for the next garment; too few uses disable its button', async () => {
  let answer!: (body: object) => void
  const slow = () => new Promise((resolve) => (answer = resolve))
  const { sheet, sample, answers } = await show('coat', { canSuggestOutfit: true }, { [SUGGEST]: slow })
  await press(sheet, 'Suggest outfit')
  await sheet.setProps({ item: sample('coat', { id: 'coat-2' }) })
  answers[QUOTA] = quota(1)
  answer({ action_id: 7 })
  await wait()
  expect(sheet.text()).toContain('Uses 2 · 1 left today')
  expect(sheet.get<HTMLButtonElement>('.send button').element.disabled).toBe(true)
})

test('the uses left for outfit suggestions are loaded again after a refusal, a reconnect, and on the next day', async () => {
  const { sheet, answers, snapshot, nextRealDay } = await show(
    'coat',
    { canSuggestOutfit: true },
    { [SUGGEST]: refusal(422) },
  )
  answers[QUOTA] = quota(1)
  await press(sheet, 'Suggest outfit')
  expect(sheet.text()).toContain('1 left today')
  answers[QUOTA] = quota(9)
  await snapshot()
  expect(sheet.text()).toContain('9 left today')
  let finish = () => {}
  answers[QUOTA] = () => new Promise((resolve) => (finish = () => resolve(quota(9)())))
  await snapshot()
  expect(sheet.find('input').exists(), 'the player may be writing the note').toBe(true)
  finish()
  answers[QUOTA] = quota(20)
  await nextRealDay()
  expect(sheet.text()).toContain('20 left today')
})

test.each(['before', 'after'])(
  'a pending outfit suggestion blocks another one, also if its response was lost %s the state update',
  async (order) => {
    let lose = () => {}
    const slow = () => new Promise((resolve) => (lose = () => resolve(refusal(503)())))
    const { sheet, tellState, snapshot } = await show('coat', { canSuggestOutfit: true }, { [SUGGEST]: slow })
    await press(sheet, 'Suggest outfit')
    async function loseAnswer(): Promise<void> {
      lose()
      await wait()
    }
    if (order === 'before') await loseAnswer()
    expect(sheet.find('.px-callout').exists()).toBe(order === 'before')
    const player_interactions = { gesture_action_id: null, outfit_action_id: 9, recent: [] }
    const core = { ...sampleSnapshot().viewer.core, player_interactions }
    await tellState({ part: 'role_core', operation: 'replace', key: 'mei', payload: core })
    if (order === 'after') await loseAnswer()
    expect(sheet.text()).toContain('awaiting their answer')
    expect(sheet.find('.px-callout').exists()).toBe(false) // the request had arrived after all
    expect(sheet.get<HTMLButtonElement>('.send button').element.disabled).toBe(true)
    await snapshot({ can_operate: false }, 'resync')
    expect(sheet.text()).not.toContain('Suggest')
    await wait(80_000) // the client checks this long whether the lost request took effect
  },
)

test.each([
  [{ clickable: true }, 'click'],
  [{ expandable: true, clickable: true }, 'update:expanded'],
])('an item card with %j shows its summary and emits "%s" once', async (props, event) => {
  const card = mount(PxItemCard, { props: { title: 'Soup', side: '×2', emptyEffect: 'Plain', meta: 'Hot', ...props } })
  await card.get('button').trigger('click')
  expect(card.text()).toMatch(/Soup×2PlainHot/)
  expect(card.emitted(event)).toHaveLength(1)
})
