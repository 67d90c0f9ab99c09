/** For tests: builds and draws a story with the feed's own code. */
import { mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { onTestFinished, vi } from 'vitest'
import { h } from 'vue'
import { setLocale } from '@/app/messages/catalogue'
import '@/app/testing/all-texts'
import { useGameStore } from '@/game/core/stores/game-store'
import type { FeedItem } from '@/game/core/story/feed-records'
import { freshRoleLog, mergeLogPayload } from '@/game/core/story/kept-story'
import StepGroup from '../reading/StepGroup.vue'
import { createStoryWriter, type StoryWriter } from './story-writer'

export function itemsOf(write: (story: StoryWriter) => unknown): FeedItem[] {
  const [story, log] = [createStoryWriter(), freshRoleLog()]
  write(story)
  mergeLogPayload(log, story.cards, story.entries)
  const { items, nowCard, pendingNotices } = log.feed.stream
  return [items, nowCard ?? [], pendingNotices].flat()
}

/** Draws a story for the resident `mei`. `gaps` returns the backend values that have no label or icon in the client. */
export function drawStory(write: (story: StoryWriter) => unknown) {
  setLocale('en')
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {})
  const pinia = createPinia()
  useGameStore(pinia).currentRoleId = 'mei'
  const groups = itemsOf(write)
  const page = mount(() => h(StepGroup, { groups }), {
    global: { plugins: [pinia], stubs: { PixelPortrait: true, PixelFullBody: true } },
  })
  onTestFinished(() => page.unmount())
  return {
    page,
    texts: (selector: string) => page.findAll(selector).map((found) => found.text().replace(/\s+/g, ' ')),
    gaps: () => [
      ...new Set(errors.mock.calls.map(([text]) => String(text).replace(/^\[display-gap\] (\S+) \S+/, '$1'))),
    ],
  }
}
