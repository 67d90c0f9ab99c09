import { expect, test } from 'vitest'
import { ref } from 'vue'
import { createFollowLatestScroller } from './follow-latest'
import { useProgressiveList } from './progressive-list'

test('a long list is shown in batches, and items added later wait for the next batch', () => {
  const source = ref(Array.from({ length: 13 }, (_, n) => n))
  const list = useProgressiveList(source, { initialCount: 2, batchSize: 5 })
  const seen = [1, 2, 3, 4].map(() => {
    const counts = [list.loadedCount.value, list.remainingCount.value, list.nextBatchCount.value]
    list.loadMore()
    return counts.join(' ')
  })
  expect(seen).toEqual(['2 11 5', '7 6 5', '12 1 1', '13 0 0'])
  source.value.push(13)
  expect(list.remainingCount.value).toBe(1)
  expect(() => useProgressiveList([], { initialCount: 2.5, batchSize: 1 })).toThrow('initialCount 必须是正整数')
})

test('a list follows its newest entry, except after a scroll up until the reader is near the bottom again', () => {
  const element = Object.defineProperties(document.createElement('div'), {
    scrollHeight: { value: 1000 },
    clientHeight: { value: 0 },
  })
  const scroller = createFollowLatestScroller(() => element)
  const isFollowingAt = (top: number): boolean => {
    element.scrollTop = top
    scroller.handleScroll()
    return scroller.isFollowingLatest()
  }
  expect([10, 500, 400, 600, 920].map(isFollowingAt)).toEqual([true, true, false, false, true])
})
