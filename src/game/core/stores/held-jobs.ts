/** Combines a job contract with its job posting, for screens. */
import type { JobPosting } from '@/app/jobs/job-presentation'
import { postingMode } from '@/app/jobs/work-modes'
import type { JobContract, ResolvedJob } from '../world/records'
import { localizeDisplayTree } from '../world/texts-in-two-languages'

export function createJobLookup(
  loadedPostings: () => JobPosting[] | undefined,
  noteUnknown: (postingId: string) => void,
) {
  function resolveJob(contract: JobContract): ResolvedJob {
    if (!contract) throw new Error('合同列表里不应有空项')
    const { dynamic_posting, ...terms } = localizeDisplayTree(contract)
    const { posting_id, staff_posting_id } = terms
    if (staff_posting_id) {
      if (!dynamic_posting) throw new Error(`角色店岗位缺少动态配置: ${posting_id}`)
      return { title: posting_id, required_skills: [], ...dynamic_posting, ...terms }
    }
    if (dynamic_posting) throw new Error(`静态岗位不应携带动态配置: ${posting_id}`)
    const postings = loadedPostings()
    if (!Array.isArray(postings)) throw new Error('配置缺少 job_postings')
    const posting = postings.find(({ id }) => id === posting_id)
    if (!posting) {
      throw new Error(
        postingMode(posting_id) === 'staff'
          ? `角色店岗位缺少 staff_posting_id/dynamic_posting，协议不变量被破坏: ${posting_id}`
          : `未知岗位配置: ${posting_id}`,
      )
    }
    const { id: _, ...described } = posting
    return { ...described, ...terms }
  }

  /** Like `resolveJob`, but doesn't throw if the config lacks the job: the job may be newer than the config. */
  function resolveHeldJob(contract: JobContract): ResolvedJob {
    const { posting_id, staff_posting_id, dynamic_posting } = contract
    const isNew = !staff_posting_id && !dynamic_posting && !loadedPostings()?.some(({ id }) => id === posting_id)
    if (!isNew) return resolveJob(contract)
    noteUnknown(posting_id)
    return { title: posting_id, required_skills: [], ...localizeDisplayTree(contract) }
  }

  return { resolveJob, resolveHeldJob }
}
