import { afterEach, expect, test, vi } from 'vitest'
import { type Component, h } from 'vue'
import { setLocale } from '@/app/messages/catalogue'
import { openScriptedWorld, wait } from '@/game/core/testing/scripted-world'
import { show } from '@/game/core/testing/show'
import { useChangelogStore } from '@/game/navigation/changelog/changelog-store'
import { useUiStore } from '@/game/navigation/ui-store'
import ScreenShell from '@/ui-kit/layout/ScreenShell.vue'
import ChangelogEntry from './ChangelogEntry.vue'
import ChangelogTimeline from './ChangelogTimeline.vue'

vi.mock('@/app/start/deployment-locale', () => ({ deploymentLocale: () => 'en' }))
afterEach(() => localStorage.clear())

async function showOn(day: string, screenId: string, page: Component, props = {}) {
  await openScriptedWorld()
  vi.setSystemTime(`${day}T12:00`)
  return show({ render: () => h(ScreenShell, { screenId }, () => h(page, props)) })
}

test('the open changelog marks its notes as read, also after a language switch, and keeps their "new" badges', async () => {
  localStorage.setItem('changelog_seen_v1', '["2026-11-15-mobile-apps"]')
  const { view, titles, press } = await showOn('2026-11-24', 'detail.changelog', ChangelogTimeline)
  const stands = () => [titles().length, view.findAll('.px-badge').length, useChangelogStore().unreadCount]
  expect(stands()).toEqual([6, 5, 0])

  setLocale('zh')
  await wait()
  expect(stands()).toEqual([7, 6, 0])
  await press('行动衔接更快')
  expect(useUiStore().detailRequest).toEqual({ kind: 'changelog_entry', entryId: '2026-11-11-faster-actions' })
})

test('the changelog shows a message when there were no updates in the past two weeks', async () => {
  const { text } = await showOn('2026-11-29', 'detail.changelog', ChangelogTimeline)
  expect(text()).toContain('No updates in the past two weeks.')
})

test("a changelog entry shows its date and its kind in the player's language", async () => {
  const { text } = await showOn('2026-11-14', 'detail.changelog-entry', ChangelogEntry, {
    entryId: '2026-11-14-singer',
  })
  expect(text()).toMatch(/^Nov 14 · FeatureA new side career.*Songwriting:/s)
})
