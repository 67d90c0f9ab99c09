import type { JobsAppPayload } from '@/app/api/phone-records'
import type { JobOpening } from '@/app/jobs/job-presentation'
import { isPosting, type PostingId } from '../../catalogue/work/jobs'
import { OPENINGS, type Opening } from '../../catalogue/work/openings'
import type { Locale } from '../../ground/words'
import type { World } from '../../memory'
import { jobPostings } from './jobs'

const ANYWHERE: Opening[] = [[null, null]]

function openingsOf({ residents }: World, id: PostingId): JobOpening[] {
  const jobs = Object.values(residents).flatMap(({ job }) => (job?.posting === id ? job : []))
  return (OPENINGS[id] ?? ANYWHERE).map(([place_id, posts]) => {
    const filled = jobs.filter(({ place }) => !place_id || place === place_id).length
    const key = `${id}@${place_id ?? 'city'}`
    // `filled` can exceed `posts`, because newcomers arrive with a job even if all posts are filled.
    const max_openings = posts === null ? null : Math.max(posts, filled)
    return { opening_key: key, reapply_key: key, place_id, filled, max_openings }
  })
}

export function vacanciesOf(world: World, id: PostingId) {
  const openings = openingsOf(world, id)
  return {
    vacancies: openings.reduce((free, { filled, max_openings }) => free + (max_openings ?? filled) - filled, 0),
    unbounded_openings: openings.some(({ max_openings }) => max_openings === null),
  }
}

export const jobBoard = (world: World, locale: Locale): JobsAppPayload => ({
  listings: jobPostings(locale).flatMap((posting) =>
    isPosting(posting.id) ? { listing_id: posting.id, posting, openings: openingsOf(world, posting.id) } : [],
  ),
})
