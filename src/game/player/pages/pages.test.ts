import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { sampleSnapshot } from '@/game/core/testing/sample-snapshot'
import { enterScriptedWorld, refusal, wait } from '@/game/core/testing/scripted-world'
import PxSelect from '@/ui-kit/components/PxSelect.vue'
import { openChat, quotaOf } from '../testing/open-chat'
import PlayerInteractionPage from './PlayerInteractionPage.vue'

test('each tab and screen of a page is found where it was left, and a new one at its top', async () => {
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

test('the outfit page keeps choice and note through failures, and takes one suggestion at a time', async () => {
  const [QUOTA, SUGGEST] = ['/game/player/interaction-quota', '/game/player/outfit-suggestion']
  const coat = { id: 'coat', name: 'Coat', item_type: 'clothing', extra_attributes: {} }
  const bag = { digest: 'p1', package: { items: [{ template_id: 'coat', id: 'c1', value: 1 }] } }
  const { answers, press, text, field, button, screen, tellRole, ui } = await openChat(
    { '/registry/items': () => ({ entries: [coat] }), [SUGGEST]: refusal(409, 'Not now.') },
    { viewer: { ...sampleSnapshot().viewer, package: bag } },
  )
  answers[QUOTA] = refusal(409, 'No count.')
  await press('Outfit')
  expect(text()).toMatch(/No count\.Retry$/)
  answers[QUOTA] = quotaOf(5)
  await press('Retry')
  await screen.getComponent(PxSelect).setValue('c1')
  await field()?.setValue('It is cold')
  await press('Suggest outfit')
  expect([text(), field()?.element.value]).toEqual([expect.stringContaining('Not now.'), 'It is cold'])

  answers[SUGGEST] = () => ({ action_id: 7 })
  await press('Suggest outfit')
  expect(ui.playerPage).toBeNull()
  await press('Outfit')
  expect([text(), button('Suggest outfit')?.element.disabled]).toEqual([expect.stringContaining('awaiting'), true])

  ui.navigateBack()
  const recent = [{ action_id: 7, outcome: 'declined' }]
  await tellRole({ player_interactions: { gesture_action_id: null, outfit_action_id: null, recent } })
  await press('Outfit')
  expect(button('Suggest outfit')?.element.disabled).toBe(false)
})
