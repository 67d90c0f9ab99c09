import { defineStore } from 'pinia'
import { computed } from 'vue'
import {
  getNewspaperIssue,
  listNewspaperIssues,
  type NewspaperArticle,
  type NewspaperIssue,
  type NewspaperIssueSummary,
} from '@/app/api/newspaper'
import { actionErrorText } from '@/app/http/error-text'
import { translate } from '@/app/messages/catalogue'
import { createAsyncResource } from '@/game/core/stores/async-resource'
import { createCursorList, nextCursor } from '@/game/core/stores/cursor-list'
import { createLoaderMap } from '@/game/core/stores/loaders-on-demand'
import { useRoleStores } from '@/game/navigation/role-stores'

const errorText = (failure: unknown) => actionErrorText(failure, translate('chrome.api.load_newspaper'))

/** The city's newspaper, as one resident receives it. A loaded issue is loaded again only if the language changes. */
export const useNewspaperStore = defineStore('newspaper', () => {
  let roleId: string | null = null
  const issues = createLoaderMap((_day: number) => createAsyncResource<NewspaperIssue | null>(null))

  const list = createCursorList<NewspaperIssueSummary, number>({
    async fetchPage(beforeDay) {
      const { issues, has_more, next_before_day } = await listNewspaperIssues(roleId!, beforeDay)
      return { items: issues, next: nextCursor(has_more, next_before_day) }
    },
    keyOf: ({ report_day }) => report_day,
  })

  function begin(role: string | null): void {
    roleId = role
    issues.reset()
    list.reset()
  }

  async function load(role: string): Promise<void> {
    if (!role) throw new Error('加载城市日报缺少角色ID')
    if (role !== roleId) begin(role)
    await list.load()
  }

  function loadIssue(day: number): void {
    const [role, issue] = [roleId, issues.get(day)]
    if (!role || issue.loaded.value || issue.pending.value) return
    void issue.load(async () => (await getNewspaperIssue(role, day)).issue)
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
    load,
    loadMore: list.loadMore,
    retry: (): Promise<boolean> => (list.moreError.value ? list.loadMore() : list.load()),
    loadIssue,
    reset,
    isIssueLoading: (day: number): boolean => issues.get(day).pending.value,
    articlesFor: (day: number): NewspaperArticle[] => issues.get(day).data.value?.articles ?? [],
    errorFor(day: number): string | null {
      const failure = issues.get(day).error.value
      return failure ? errorText(failure) : null
    },
  }
})
