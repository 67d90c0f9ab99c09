import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { sampleSnapshot } from '@/game/core/testing/sample-snapshot'
import { enterScriptedWorld, refusal, wait } from '@/game/core/testing/scripted-world'
import OutfitPreviewPortrait from '@/game/shared/items/OutfitPreviewPortrait.vue'
import PxSelect from '@/ui-kit/components/PxSelect.vue'
import { heldAnswers, openChat, quotaOf } from '../testing/open-chat'
import PlayerInteractionPage from './PlayerInteractionPage.vue'

test('each tab and screen of a player page restores its scroll position; a new one starts at the top', async () => {
  await enterScriptedWorld()
  const props = { screenId: 'player.wallet', segmentId: 'transfer', title: 'Wallet', icon: 'money' }
  const page = mount(PlayerInteractionPage, { props })
  const body = page.get('[data-shell-region=body]').element
  async function go(leftAt: number, segmentId: string | null, screenId = 'player.wallet'): Promise<number> {
    body.scrollTop = leftAt
    await page.setProps({ screenId, segmentId })
    await wait()
    return body.scrollTop
  }
  expect([
    await go(10, 'food'),
    await go(200, null, 'player.wallet.checkout'),
    await go(30, 'food'),
    await go(210, 'transfer'),
    await go(10, 'food'),
  ]).toEqual([0, 0, 200, 10, 210])
  page.unmount()
  await wait(3000)
})

const REGISTRY = {
  '/registry/items': () => ({
    entries: [
      {
        id: 'coat',
        name: 'Coat',
        item_type: 'clothing',
        extra_attributes: { outfit_style: 'coat', outfit_variant: 'red' },
      },
      { id: 'bun', name: 'Bun', item_type: 'food', extra_attributes: {} },
    ],
  }),
}
const bagOf = (digest: string, ...things: string[]) => ({
  digest,
  package: { items: things.map((template_id) => ({ template_id, id: `${template_id}-1`, value: 1 })) },
})
const carrying = (...things: string[]) => ({ viewer: { ...sampleSnapshot().viewer, package: bagOf('p1', ...things) } })

test("the outfit page offers only clothes, and deselects a piece that leaves the resident's bag", async () => {
  const { answers, press, text, field, screen, tellState } = await openChat(REGISTRY, carrying('coat', 'bun'))
  await press('Outfit')
  await screen.getComponent(PxSelect).setValue('coat-1')
  async function repack(package_digest: string, answer: () => unknown): Promise<void> {
    answers['/game/package'] = answer
    const payload = { ...sampleSnapshot().viewer.core, package_digest }
    await tellState({ part: 'role_core', operation: 'replace', key: 'mei', payload })
  }
  const [note, slow] = [field()?.element, heldAnswers()]
  await repack('p2', slow.answer)
  expect([note?.isConnected, text()]).toEqual([true, expect.not.stringContaining('Loading')]) // the note field stays
  await slow.give(bagOf('p2', 'bun'))
  expect(text()).toContain('There are no outfits')
  await repack('p3', () => bagOf('p3', 'coat'))
  expect(screen.getComponent(PxSelect).props('modelValue')).toBe('')
})

test('the outfit page keeps selection and note after a failure, and allows one pending suggestion', async () => {
  const [QUOTA, SUGGEST] = ['/game/player/interaction-quota', '/game/player/outfit-suggestion']
  const { answers, press, text, field, button, screen, tellRole, ui, toasts } = await openChat(
    { ...REGISTRY, [SUGGEST]: refusal(409, 'Not now.') },
    carrying('coat'),
  )
  answers[QUOTA] = refusal(409, 'No count.')
  await press('Outfit')
  expect(text()).toMatch(/No count\.Retry$/)
  answers[QUOTA] = quotaOf(5)
  await press('Retry')
  await screen.getComponent(PxSelect).setValue('coat-1')
  const tryOn = { outfit_style: 'coat', outfit_variant: 'red' }
  expect(screen.getComponent(OutfitPreviewPortrait).props('appearance')).toMatchObject(tryOn)
  await field()?.setValue('It is cold')
  await press('Suggest outfit')
  expect([text(), field()?.element.value]).toEqual([expect.stringContaining('Not now.'), 'It is cold'])
  answers[QUOTA] = refusal(409, 'No count.')
  for (const words of ['‹', 'Outfit']) await press(words)
  expect([text(), field()?.element.value]).toEqual([expect.stringContaining('No count.Retry'), 'It is cold'])
  answers[QUOTA] = quotaOf(5)

  answers[SUGGEST] = () => ({ action_id: 7 })
  await press('Suggest outfit')
  expect(ui.playerPage).toBeNull()
  await press('Outfit')
  expect([text(), button('Suggest outfit')?.element.disabled]).toEqual([expect.stringContaining('awaiting'), true])

  const tellAnswer = (action_id: number) =>
    tellRole({
      player_interactions: {
        gesture_action_id: null,
        outfit_action_id: null,
        recent: [{ action_id, outcome: 'declined' }],
      },
    })
  await tellAnswer(7)
  expect(text()).toContain('They declined the suggestion')
  await tellAnswer(8) // the backend lists only the latest answers
  expect([text(), button('Suggest outfit')?.element.disabled]).toEqual([expect.not.stringContaining('awaiting'), false])

  const slow = heldAnswers()
  answers[SUGGEST] = slow.answer
  await press('Suggest outfit')
  ui.setDockSurface('role')
  screen.unmount()
  await slow.give(refusal(409, 'Too late.')())
  expect(toasts()).toContain('Suggest outfit: Too late.')
})
