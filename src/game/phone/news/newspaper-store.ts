import { defineStore } from 'pinia'
import { computed, shallowReactive, shallowRef } from 'vue'
import {
  getNewspaperIssue,
  listNewspaperIssues,
  type NewspaperArticle,
  type NewspaperIssue,
  type NewspaperIssueSummary,
} from '@/app/api/newspaper'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { createCursorList, nextCursor } from '@/game/core/stores/cursor-list'
import { useRoleStores } from '@/game/navigation/role-stores'

const errorText = (failure: unknown) => actionErrorText(failure, translate('chrome.api.load_newspaper'))

/** The City Daily as one resident gets it. An issue never changes, so each is fetched once. */
export const useNewspaperStore = defineStore('newspaper', () => {
  let roleId: string | null = null
  const issueDetails = shallowReactive(new Map<number, NewspaperIssue>()) // by day, like the errors
  const detailErrors = shallowReactive(new Map<number, string>())
  const detailLoading = shallowRef<number | null>(null)
  let generation = 0 // of the role

  const list = createCursorList<NewspaperIssueSummary, number>({
    async fetchPage(beforeDay) {
      const { issues, has_more, next_before_day } = await listNewspaperIssues(roleId!, beforeDay)
      return { items: issues, next: nextCursor(has_more, next_before_day) }
    },
    keyOf: ({ report_day }) => report_day,
  })

  function begin(role: string | null): void {
    generation += 1
    roleId = role
    detailLoading.value = null
    issueDetails.clear()
    detailErrors.clear()
    list.reset()
  }

  async function load(role: string): Promise<void> {
    if (!role) throw new Error('加载城市日报缺少角色ID')
    if (role !== roleId) begin(role)
    await list.load()
  }

  async function loadIssue(day: number): Promise<void> {
    if (!roleId) return
    detailErrors.delete(day)
    if (issueDetails.has(day)) return
    const asked = generation
    detailLoading.value = day
    try {
      const { issue } = await getNewspaperIssue(roleId, day)
      if (asked !== generation) return
      issueDetails.set(day, issue)
      detailErrors.delete(day) // of an earlier try that ended meanwhile
    } catch (failure) {
      if (asked === generation && !issueDetails.has(day)) detailErrors.set(day, errorText(failure))
    } finally {
      if (asked === generation && detailLoading.value === day) detailLoading.value = null
    }
  }

  const reset = (): void => begin(null)
  useRoleStores().register({ reset })

  return {
    issues: list.items,
    hasMore: list.hasMore,
    loading: list.loading,
    loadingMore: list.loadingMore,
    error: computed(() => {
      const failure = list.error.value ?? list.moreError.value
      return failure ? errorText(failure) : null
    }),
    detailLoading,
    load,
    loadMore: list.loadMore,
    loadIssue,
    reset,
    articlesFor: (day: number): NewspaperArticle[] => issueDetails.get(day)?.articles ?? [],
    errorFor: (day: number): string | null => detailErrors.get(day) ?? null,
  }
})
