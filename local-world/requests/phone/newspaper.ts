/*
 * Serves the newspaper in two steps: a paged list of issues, newest first, then all articles of
 * one issue. Both requests find the city through the watched resident and take the days with a
 * paper from `issueDays`. The list hands out `next_before_day`, which the client sends back as
 * `before_day`.
 */
import type { NewspaperIssue, NewspaperIssueSummary } from '@/app/api/newspaper'
import { refuse } from '../../ground/refusal'
import { articlesOf, issueDays } from '../../state/phone/newspaper'
import type { Operations } from '../operation'

const PAGE = 6

export const newspaper: Operations = {
  'GET /game/newspaper/issues': ({ query, watched }) => {
    const { world } = watched(query.text('role_id'))
    const before = query.wholeOr('before_day', Infinity)
    // The bound is exclusive, and the paging relies on `issueDays` listing later days first. With
    // papers on days 8 to 1, the first page holds 8 to 3 and gives 3 as its cursor, so the second
    // page holds 2 and 1.
    const days = issueDays(world).filter((day) => day < before)
    const issues = days.slice(0, PAGE).map((day): NewspaperIssueSummary => {
      const articles = articlesOf(world, day)
      // The first article supplies the headline, so a day from `issueDays` must have at least one
      // article.
      const { title, author_role_id } = articles[0]!
      return {
        report_day: day,
        headline: title,
        headline_author_role_id: author_role_id,
        article_count: articles.length,
      }
    })
    const has_more = days.length > PAGE
    return { issues, has_more, ...(has_more && { next_before_day: days[PAGE - 1] }) }
  },

  'GET /game/newspaper/issues/{report_day}': ({ query, path, watched }): { issue: NewspaperIssue } => {
    const { world } = watched(query.text('role_id'))
    // The path is compared as text, so "07" doesn't find day 7.
    const day =
      issueDays(world).find((issued) => String(issued) === path.report_day) ??
      refuse(404, 'There was no paper on that day.', '那天没有出报。')
    return { issue: { articles: articlesOf(world, day) } }
  },
}
