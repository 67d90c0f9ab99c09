import { type Ref, shallowReactive, watch } from 'vue'
import type { StoryDay } from './story-days'

/** Returns the keys of the folded days. New days are folded at first, except the latest; then the reader decides. */
export function useFoldedDays(days: Readonly<Ref<StoryDay[]>>, remembered?: string[]): Set<string> {
  const folded = shallowReactive(new Set(remembered))
  let known = new Set(remembered && days.value.map(({ key }) => key))
  watch(
    days,
    (now) => {
      if (now.length === 0) return // while the story is loaded anew, its days stay known
      for (const { key } of now.slice(0, -1)) if (!known.has(key)) folded.add(key)
      known = new Set(now.map(({ key }) => key))
    },
    { immediate: true },
  )
  return folded
}
