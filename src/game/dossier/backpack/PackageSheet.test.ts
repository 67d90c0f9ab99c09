/*
 * Tests the backpack sheet as a player uses it, against a scripted backend. openBag fills the
 * backpack, mounts the sheet and returns helpers that read the screen. Each later change goes
 * through hold, which prepares the backend's next answer and then announces it, so the sheet
 * updates by the same path as for real state messages. The tests cover categories, filters,
 * decluttering, open items, outfit suggestions, failed refreshes and long lists.
 */
import { expect, test } from 'vitest'
import { heldBack, show } from '@/game/core/testing/show'
import { useConfigStore } from '@/game/core/stores/config-store'
import { sampleSnapshot } from '@/game/core/testing/sample-snapshot'
import { enterScriptedWorld, refusal, wait } from '@/game/core/testing/scripted-world'
import type { PackageItem, RoleCore } from '@/game/core/world/records'
import { useUiStore } from '@/game/navigation/ui-store'
import FilterSelect from '@/game/shared/items/FilterSelect.vue'
import { CONVERSATION, sampleConversation } from '@/game/shared/items/testing/sample-conversation'
import { stockSampleItems } from '@/game/shared/items/testing/sample-items'
import PackageSheet from './PackageSheet.vue'

const PACKAGE = '/game/package'
const SUGGEST = '/game/player/outfit-suggestion'

const tomatoes = (quantity: number): PackageItem => ({ template_id: 'tpl:ingredient.tomato', value: 2, quantity })
const soup = (changes: Partial<PackageItem>): PackageItem => ({ template_id: 'tpl:food.soup', value: 9, ...changes })
/**
 * The id may be null, because some tests need a garment that cannot be selected.
 */
const coat = (id: string | null, changes: Partial<PackageItem> = {}): PackageItem => ({
  id,
  template_id: 'tpl:clothing.coat',
  value: 40,
  durability: 90,
  ...changes,
})

/**
 * The order matters: the world must exist before the stores are changed, and the first items are
 * held before the sheet is mounted.
 */
async function openBag(items: PackageItem[]) {
  const world = await enterScriptedWorld({
    [CONVERSATION]: sampleConversation(),
    '/game/player/declutter-quota': () => ({ requests_left_today: 3, max_targets: 5 }),
    '/game/player/interaction-quota': () => ({
      uses_left_today: 9,
      outfit_suggestion_cost: 2,
      outfit_note_max_chars: 40,
    }),
  })
  stockSampleItems()
  const config = useConfigStore()
  const item_categories = ['clothing', 'food', 'ingredient'].map((value) => ({ value, label: value }))
  // The order of these categories is the order that the tabs are expected in.
  config.config = { ...config.config!, item_categories }

  let version = 1
  // Replaces the whole backpack; null makes the request for it fail instead. The second parameter
  // changes other fields of the resident in the same message.
  async function hold(next: PackageItem[] | null, core: Partial<RoleCore> = {}) {
    // Each call gets a new digest, starting with "p2" for the items that openBag was given. Tests
    // that write an answer by hand must count along.
    const digest = `p${++version}`
    // The answer has to be in place before the message below announces its digest, or a reload
    // would find the previous one.
    world.answers[PACKAGE] = next ? () => ({ digest, package: { items: next } }) : refusal(400, 'The strap is stuck.')
    const payload = { ...sampleSnapshot().viewer.core, package_digest: digest, ...core }
    await world.tellState({ part: 'role_core', operation: 'replace', key: 'mei', payload })
    await wait(1000)
  }
  await hold(items)
  useUiStore().setDockSurface('backpack')
  const sheet = await show(PackageSheet)
  return {
    ...world,
    ...sheet,
    hold,
    rows: () => sheet.view.findAll('[data-block=rows] button'),
    // Gives each tab as its label and count without spaces, and marks the selected one with "!",
    // as in "food2!".
    tabs: () =>
      sheet.view
        .findAll('[data-tab-id]')
        .map((tab) => tab.text().replace(/\s+/g, '') + (tab.attributes('aria-pressed') === 'true' ? '!' : '')),
    filter: (index: number) => sheet.view.findAllComponents(FilterSelect)[index]!,
  }
}

test('backpack categories follow the config order; when the open category empties, another is selected', async () => {
  const { tabs, press, hold, text } = await openBag([tomatoes(2), soup({}), soup({ quality: 'fine' })])
  expect(tabs()).toEqual(['food2!', 'ingredient1'])
  await press('ingredient')
  await hold([soup({})])
  // Food was selected when the ingredients ran out. It must stay selected now that they are back
  // and clothing stands before it.
  await hold([soup({}), tomatoes(1), coat('a')])
  expect(tabs()).toEqual(['clothing1', 'food1!', 'ingredient1'])
  await hold([])
  expect([tabs(), text()]).toEqual([[], 'Nothing here yet'])
})

// The first select filters by dining effect and the second by quality.
test('backpack filters offer only values that occur, and are reset when their value disappears', async () => {
  const [plain, fine] = [soup({ quality: 'normal' }), soup({ quality: 'fine', dish_effects: ['mood_boost'] })]
  const { filter, rows, text, hold } = await openBag([plain, fine])
  expect(
    filter(0)
      .props('options')
      .map(({ value }) => value),
  ).toEqual(['', 'none', 'mood_boost'])
  // "none" is a real choice, for dishes without an effect, and differs from the empty value, which
  // means no filter.
  await filter(0).setValue('none')
  expect(rows().map((row) => row.text().includes('No dining effects'))).toEqual([true])
  await filter(1).setValue('fine')
  expect(text()).toContain('Nothing matches these filters')
  // With the fine soup gone, "fine" no longer occurs and is reset, while "none" still fits the
  // plain soup and stays. The reset must last when the fine soup returns.
  await hold([plain])
  await hold([plain, fine])
  expect([filter(0).props('modelValue'), filter(1).props('modelValue'), rows().length]).toEqual(['none', '', 1])
})

test('in declutter mode a click selects an item; "Select all" takes only visible items that have an id', async () => {
  const rare = { attribute: { kind: 'fishing_luck', tier: 'rare' } }
  const { press, rows, filter, text } = await openBag([
    coat('a', rare),
    coat(null, rare),
    coat('c'),
    coat('d'),
    tomatoes(1),
  ])
  await press('Declutter')
  // Selected before the filter is set, so it is hidden afterwards but must still count.
  await rows()[2]!.trigger('click')
  await filter(1).setValue('rare')
  await rows()[1]!.trigger('click')
  await press('Select all')
  // The two are the coat clicked before filtering and coat "a". The rare coat without an id is
  // left out, and so is the plain coat that the filter hides. The 5 is max_targets from the
  // declutter quota.
  expect(text()).toContain('2/5 selected')
  // Leaving the category and coming back must leave nothing selected.
  await press('ingredient')
  await press('clothing')
  expect(text()).not.toContain('selected')
})

test('a selected garment that leaves the backpack is removed from the selection', async () => {
  const { press, hold, text } = await openBag([coat('a'), coat('b')])
  for (const words of ['Declutter', 'Select all']) await press(words)
  await hold([coat('b')])
  expect(text()).toContain('1/5 selected')
})

test('closing an item that was opened by its URL shows the category of that item', async () => {
  const { tabs } = await openBag([coat('a'), tomatoes(2)])
  // The item is resolved by the config store to get the presentation_id that the URL needs.
  const [ui, [tomato]] = [useUiStore(), useConfigStore().resolveItems([tomatoes(2)])]
  ui.openScreen('backpack.item-detail', { itemId: tomato!.presentation_id })
  await wait()
  ui.navigateBack()
  await wait()
  // Clothing comes first in the order, so the selected ingredient tab can only come from the item
  // that was open.
  expect(tabs()).toEqual(['clothing1', 'ingredient1!'])
})

test('an open item stays open while its quantity drops, and is reported missing only when none is left', async () => {
  const { press, hold, text } = await openBag([tomatoes(6)])
  await press('Tomato')
  // The quantity drops twice, so the item has to be found again after an earlier change, not just
  // once.
  await hold([tomatoes(5)])
  await hold([tomatoes(4)])
  expect(text()).toContain('×4')
  await hold([])
  expect(text()).toContain('does not exist')
})

test('an open item that is gone is reported missing, not replaced by a similar stack', async () => {
  const { press, hold, text } = await openBag([tomatoes(6), tomatoes(2), tomatoes(1)])
  await press('×6')
  // The remaining stacks have the same template, but both were already there beside the open one,
  // so neither may take its place.
  await hold([tomatoes(2), tomatoes(1)])
  expect(text()).toContain('does not exist')
})

test("an outfit suggestion keeps its note when the item updates, and later shows the resident's answer", async () => {
  const { press, hold, text, view, answers } = await openBag([coat('a'), coat('b')])
  // Keeps the request unanswered until give is called, so that the backpack can change while it is
  // under way.
  const suggestion = heldBack()
  answers[SUGGEST] = suggestion.answer
  await press('Harbour coat')
  await view.get('input').setValue('For the rain')
  // The durability falls from 90 to 71: the display has to follow, but the typed note must
  // survive.
  await hold([coat('a', { durability: 71 }), coat('b')])
  expect([text().includes('71%'), view.get('input').element.value]).toEqual([true, 'For the rain'])

  await press('Suggest outfit')
  // The coat leaves the backpack while the suggestion is pending, yet its details must stay on
  // screen.
  await hold([coat('b')])
  expect(text()).toContain('71%')
  await suggestion.give({ action_id: 7 })
  expect(text()).toContain('awaiting their answer')
  // The action_id is the one from the answer above, which ties this outcome to the suggestion that
  // was sent.
  const recent = [{ action_id: 7, outcome: 'accepted' }]
  await hold([coat('b')], { player_interactions: { gesture_action_id: null, outfit_action_id: null, recent } })
  expect(text()).toContain('They agreed and changed into it')
})

test('reopening the backpack retries a failed refresh, whose error is shown above the old items', async () => {
  const { hold, text, press, answers, leave } = await openBag([tomatoes(6)])
  await hold(null)
  await wait(20_000) // until the store's own retries have failed, too
  // The "s" flag lets the dot match line breaks. The pattern also proves the order: first the
  // error, then the old stack.
  expect(text()).toMatch(/The strap is stuck.*×6/s)
  // "p3" is the digest that the failed hold announced, after "p2" from openBag.
  answers[PACKAGE] = () => ({ digest: 'p3', package: { items: [tomatoes(1)] } })
  await press('Retry')
  expect([text().includes('stuck'), text().includes('×1')]).toEqual([false, true])

  await hold(null)
  await wait(20_000)
  leave()
  // The answer is ready before the sheet is shown again, and no button is pressed: opening alone
  // must fetch the new items.
  answers[PACKAGE] = () => ({ digest: 'p4', package: { items: [tomatoes(3)] } })
  expect((await show(PackageSheet)).text()).toContain('×3')
})

test('a large backpack shows its first 48 items, and the rest after a click on "Show more"', async () => {
  // The quantities run from 1 to 60, so no two stacks are alike.
  const { rows, press, text } = await openBag(Array.from({ length: 60 }, (_, index) => tomatoes(index + 1)))
  expect(rows()).toHaveLength(48)
  await press('Show 12 more')
  // 60 − 48 = 12 items were hidden. One click shows them all, and the button disappears.
  expect([rows().length, text().includes('more')]).toEqual([60, false])
})
