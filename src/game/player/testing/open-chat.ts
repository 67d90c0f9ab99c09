/** For tests: the chat with Mei, and a fake backend whose answers the test chooses. */
import '@/app/testing/all-texts'
import { mount } from '@vue/test-utils'
import { onTestFinished } from 'vitest'
import { showNewsWith } from '@/app/sending/news'
import type { InteractionQuota, PlayerConversation, PlayerMessage } from '@/app/api/player'
import { sampleSnapshot } from '@/game/core/testing/sample-snapshot'
import { openScriptedWorld, wait } from '@/game/core/testing/scripted-world'
import type { WorldSnapshot } from '@/game/core/world/records'
import type { RoleDetails } from '@/game/core/world/role-details'
import { useNotifyStore } from '@/game/navigation/toasts/notify-store'
import { sampleConversation } from '@/game/shared/items/testing/sample-conversation'
import { useUiStore } from '@/game/navigation/ui-store'
import { invalidateMonthCardState } from '@/game/shared/month-card/month-card'
import PlayerOperationSurface from '../PlayerOperationSurface.vue'

export const at = (minute: number): string => new Date(Date.UTC(2026, 2, 2, 8, minute)).toISOString()

export const message = (id: number, changes: Partial<PlayerMessage> = {}): PlayerMessage => ({
  id,
  direction: 'player_to_role',
  content: `Message ${id}`,
  created_at: at(0),
  media: null,
  gift: null,
  urgent_action_id: null,
  read_by_role: true,
  ...changes,
})

export const conversation = (lists: Partial<PlayerConversation> = {}): PlayerConversation => sampleConversation(lists)()

export const quotaOf = (uses_left_today: number) => (): InteractionQuota => ({
  uses_left_today,
  interaction_daily_limit: 20,
  gesture_cost: 1,
  urgent_message_cost: 3,
  call_cost: 4,
  sticky_note_cost: 2,
  sticky_note_max_chars: 60,
  sticky_note_valid_days: 3,
  outfit_suggestion_cost: 2,
  outfit_note_max_chars: 60,
})

/** Returns an answer that is only sent when the test calls `give`. */
export function heldAnswers() {
  const waiting: ((answer: unknown) => void)[] = []
  return {
    answer: () => new Promise((resolve) => waiting.push(resolve)),
    async give(answer: unknown): Promise<void> {
      waiting.shift()?.(answer)
      await wait()
    },
  }
}

export async function openChat(
  answers: Parameters<typeof openScriptedWorld>[0] = {},
  changes?: Partial<WorldSnapshot>,
) {
  const world = await openScriptedWorld({
    '/auth/me': () => ({ id: 1, user_id: 1, shop_enabled: true }),
    '/shop/month-card': () => ({ month_card_expires_at: null, unused_month_cards: 0 }),
    '/game/player/conversation': () => conversation(),
    '/game/player/interaction-quota': quotaOf(20),
    '/game/player/stance': () => ({ player_stance: null }),
    ...answers,
  })
  invalidateMonthCardState('mei') // cached by the previous test
  await world.enter(changes)
  const [ui, notify] = [useUiStore(), useNotifyStore()]
  ui.setDockSurface('player')
  const global = { stubs: { PixelPortrait: true, PixelFullBody: true } }
  const screen = mount(PlayerOperationSurface, { attachTo: document.body, global })
  const stopListening = showNewsWith(({ text }) => notify.pushToast({ text }))
  onTestFinished(async () => {
    stopListening()
    if (screen.exists()) screen.unmount()
    await wait(10_000) // until the toasts are gone
  })
  await wait()

  const shown = (selector: string) => screen.findAll<HTMLInputElement>(selector).filter((found) => found.isVisible())
  const field = () => shown('textarea, .px-field input')[0]
  const button = (words: string) => shown('button').find((found) => found.text() === words)

  return {
    ...world,
    ui,
    screen,
    field,
    button,
    text: (): string =>
      shown('.screen-shell')
        .map((shell) => shell.text())
        .join(),
    toasts: (): string[] => notify.toasts.map(({ text }) => text),
    asked: (operation: string): number => world.askedFor(`/game/player/${operation}`).length,
    async press(words: string): Promise<void> {
      const found = button(words)
      if (!found) throw new Error(`No button "${words}" in: ${screen.text()}`)
      await found.trigger('click')
      await wait()
    },
    tellRole: (details: RoleDetails) =>
      world.tellState({
        part: 'role_core',
        operation: 'replace',
        key: 'mei',
        payload: { ...sampleSnapshot().viewer.core, ...details },
      }),
  }
}
