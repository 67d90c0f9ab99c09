/*
 * Lists the job postings that ask for a given skill and tells whether the given level suffices.
 * Postings whose requirement is not met stay in the list with isMet false.
 */
import { jobPayText } from '@/app/jobs/job-pay'
import { proficiencyLevelLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { GameConfig } from '@/game/core/stores/game-config'
import { levelNumber } from './ladder'

export const relatedJobs = (skill: string, level: string, { job_postings: postings = [] }: Partial<GameConfig>) =>
  postings.flatMap((posting) => {
    const needed = posting.required_skills?.find(({ skill_type }) => skill_type === skill)?.min_level
    // An empty array makes flatMap drop the posting.
    if (!needed) return []
    const meta = translate('dossier.skill.job_meta', {
      salary: jobPayText(posting),
      level: proficiencyLevelLabel(needed),
    })
    return { id: posting.id, title: posting.title, meta, isMet: levelNumber(level) >= levelNumber(needed) }
  })
