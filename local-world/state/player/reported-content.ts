/*
 * Files and closes reports that players make about posts, comments, articles and residents.
 * `report` finds the content through TARGETS, copies what is needed and hands it to fileReport,
 * which turns away duplicates and drops old closed reports. The list in `memory.reports` stays in
 * the order of filing, and both the numbering and the clean-up depend on that. closeReport later
 * changes the stored report in place.
 */
import type { EnumValue } from '@/app/labels/enum-labels'
import type { Citizen } from '../../backend'
import { refuse } from '../../ground/refusal'
import type { Account, Memory, Resident, World } from '../../memory'
import { postsOf, sofar } from '../phone/moments'
import { articleById } from '../phone/newspaper'

const CLOSED_KEPT = 500

/** Holds a copy of the names and the text, as the reported content may be deleted before the report is read. */
export interface Report {
  id: number
  status: EnumValue<'ReportStatus'>
  reason: EnumValue<'ReportReason'>
  note: string
  world: string
  kind: EnumValue<'ReportTargetKind'>
  target: string // the id of the post, comment, article or resident
  content: string
  /**
   * The account is null if the resident has no player.
   */
  author: { id: string; name: string; account: number | null }
  reporter: { id: string; name: string; account: number }
  createdAt: string
  /**
   * Null while the report is open. The clean-up and closeReport go by this field, not by the
   * status.
   */
  resolved: { at: string; by: number; note: string } | null
}

type NewReport = Omit<Report, 'id' | 'status' | 'createdAt' | 'resolved'>

/**
 * Returns false and stores nothing if the same account has reported the same target before.
 * Accounts are compared, not residents, so a second resident of one player doesn't count as a new
 * reporter. A closed report still blocks a repeat for as long as it is kept.
 */
export function fileReport(memory: Memory, report: NewReport): boolean {
  const { reports } = memory
  const isSame = ({ world, kind, target, reporter }: Report) =>
    world === report.world &&
    kind === report.kind &&
    target === report.target &&
    reporter.account === report.reporter.account
  if (reports.some(isSame)) return false

  // Picks the closed reports that were filed first, beyond the last 500. With 503 closed, the
  // first three are forgotten; with 500 or fewer, none. Open reports are kept however many there
  // are.
  const forgotten = new Set(reports.filter(({ resolved }) => resolved).slice(0, -CLOSED_KEPT))
  // The last report in the list is never among the forgotten, as it is either open or one of the
  // newest closed ones. So numbers keep rising and are not used twice.
  const id = (reports.at(-1)?.id ?? 0) + 1
  memory.reports = [
    ...reports.filter((kept) => !forgotten.has(kept)),
    { ...report, id, status: 'open', createdAt: new Date().toISOString(), resolved: null },
  ]
  return true
}

/**
 * Undefined means that the content was not found. The author can be missing on its own if the
 * resident is no longer in the world.
 */
type Found = [author: Resident | undefined, content: string] | undefined

/**
 * Finds the author and the text for each kind of target. The id arrives as a string, so numeric
 * ids are converted before they are compared. Texts are taken in the world's own language.
 */
const TARGETS: Record<Report['kind'], (world: World, id: string) => Found> = {
  moment_post(world, id) {
    const posted = postsOf(world).find(({ post }) => String(post.id) === id)
    return posted && [posted.author, posted.post.content[world.locale]]
  },
  moment_comment(world, id) {
    // Searches just the comments that `sofar` lets through for this world.
    const comments = postsOf(world).flatMap(({ post }) => sofar(world, post.comments))
    const comment = comments.find((written) => String(written.id) === id)
    return comment && [world.residents[comment.by], comment.content[world.locale]]
  },
  newspaper_article(world, id) {
    const article = articleById(world, Number(id))
    return article && [world.residents[article.author_role_id], [article.title, ...article.paragraphs].join('\n')]
  },
  role(world, id) {
    const resident = Object.values(world.residents).find((other) => other.id === id)
    return resident && [resident, resident.name]
  },
}

/** Returns false if the account has already reported the same thing. */
export function report(
  memory: Memory,
  { world, resident }: Citizen,
  account: Account,
  what: Pick<Report, 'kind' | 'target' | 'reason' | 'note'>,
): boolean {
  // The empty list stands in for content that was not found, so the check below covers both a
  // missing target and a missing author.
  const [author, content = ''] = TARGETS[what.kind](world, what.target) ?? []
  if (!author) return refuse(404, 'What you want to report is gone.', '要举报的内容已经不在了。')
  // Covers the resident's own posts, comments and articles as well, since the author is compared
  // and not the target.
  if (author === resident) refuse(400, "You can't report your own resident.", '不能举报自己的角色。')
  return fileReport(memory, {
    ...what,
    world: world.id,
    content,
    author: { id: author.id, name: author.name, account: author.owner },
    reporter: { id: resident.id, name: resident.name, account: account.id },
  })
}

export function closeReport(report: Report, by: Account, status: 'reviewed' | 'dismissed', note: string) {
  // A decision is final: a second one is refused and does not overwrite the first note.
  if (report.resolved) refuse(409, 'This report is closed already.', '这条举报已经处理过了。')
  report.status = status
  report.resolved = { at: new Date().toISOString(), by: by.id, note }
}
