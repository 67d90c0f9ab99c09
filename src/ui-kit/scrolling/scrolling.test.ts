import { expect, test } from 'vitest'
import { ref } from 'vue'
import { createFollowLatestScroller } from './follow-latest'
import { useProgressiveList } from './progressive-list'

test('a long list comes a batch at a time, and what it gains waits its turn', () => {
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

test('the newest is followed until the reader scrolls up, and again from near the bottom', () => {
  let height = 1000
  const element = Object.defineProperties(document.createElement('div'), {
    scrollHeight: { get: () => height },
    clientHeight: { value: 0 },
  })
  let frame: (() => void) | null = null
  const scroller = createFollowLatestScroller(() => element, {
    scheduleFrame: (draw) => ((frame = draw), 1),
    cancelFrame: () => (frame = null),
  })
  const scrollTo = (top: number) => {
    element.scrollTop = top
    scroller.handleScroll()
  }
  function grow(meanwhile = () => {}): number {
    height += 500
    scroller.handleResize()
    meanwhile()
    frame?.()
    return element.scrollTop
  }

  expect(grow(() => scrollTo(10))).toBe(1500) // on the way down
  expect(grow(() => scrollTo(900))).toBe(900)
  scrollTo(1000)
  expect(grow()).toBe(1000)
  scrollTo(height - 80)
  expect(grow()).toBe(3000)
})
