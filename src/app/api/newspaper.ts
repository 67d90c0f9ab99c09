import { apiClient } from '@/app/http/api-client'
import { apiPath } from '@/app/http/api-path'

export interface NewspaperIssueSummary {
  report_day: number // also the issue's key
  headline: string
  headline_author_role_id: string
  article_count: number
}

export interface NewspaperArticle {
  article_id: number
  title: string
  author_name: string
  author_role_id: string
  paragraphs: string[]
}

export const listNewspaperIssues = (roleId: string, beforeDay?: number | null) =>
  apiClient.get<{ issues: NewspaperIssueSummary[]; has_more: boolean; next_before_day?: number | null }>(
    '/game/newspaper/issues',
    { query: { role_id: roleId, before_day: beforeDay } },
  )

export interface NewspaperIssue {
  articles: NewspaperArticle[]
}

export const getNewspaperIssue = async (roleId: string, day: number) =>
  apiClient.get<{ issue: NewspaperIssue }>(apiPath`/game/newspaper/issues/${day}`, {
    query: { role_id: roleId },
  })
