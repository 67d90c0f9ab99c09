/** The list of all jobs, even those without vacancies. Each is compared with the jobs that the resident has. */
import { translate } from '@/app/messages/catalogue'
import { employmentTierLabel, type JobOpening, type JobPosting, type RoleJob } from './job-presentation'

interface JobListing {
  listing_id: string
  posting: JobPosting
  openings: JobOpening[]
}

interface JobHolder {
  jobs: RoleJob[]
}

type PlaceNames = Record<string, { full_name?: string; name?: string } | undefined>

export interface JobListingRow {
  listingId: string
  job: JobPosting
  openings: JobOpening[]
  vacancies: number // free positions; openings without a limit are not counted
  unlimited: boolean
  isOpen: boolean
  isCurrent: boolean
  tierLabel: string
  slotHolder: RoleJob | null // the resident's job of the same tier, which this job would replace
  placesLabel: string
}

export const currentJobForOpening = (role: JobHolder, postingId: string, opening: JobOpening): RoleJob | null =>
  role.jobs.find((job) => {
    if (job.posting_id !== postingId) return false
    if (opening.staff_posting_id) return job.staff_posting_id === opening.staff_posting_id
    return !job.staff_posting_id && (!opening.place_id || job.work_place_id === opening.place_id)
  }) ?? null

export const jobForPosting = (role: JobHolder, posting: JobPosting): RoleJob | null =>
  role.jobs.find((job) => job.posting_id === posting.id) ?? null

export function jobOfSameTier(role: JobHolder, posting: JobPosting): RoleJob | null {
  const { tier } = posting.terms
  return (tier && role.jobs.find((job) => job.terms.tier === tier)) || null
}

export function openingPlaceLabel({ place_id, place_name }: JobOpening, places: PlaceNames): string | null {
  if (!place_id) return null
  return place_name || places[place_id]?.full_name || places[place_id]?.name || place_id
}

const hasRoom = ({ max_openings, filled }: JobOpening) => max_openings == null || filled < max_openings

function placesLabel(openings: JobOpening[], places: PlaceNames): string {
  if (openings.some((opening) => !opening.place_id)) return ''
  const labels = openings.filter(hasRoom).map((opening) => openingPlaceLabel(opening, places))
  if (labels.length) return labels.slice(0, 2).join(translate('dossier.list_sep'))
  return translate(openings.length ? 'dossier.job.places_full' : 'dossier.job.places_none')
}

export const buildJobListings = (listings: JobListing[], role: JobHolder, places: PlaceNames): JobListingRow[] =>
  listings.map(({ listing_id, posting, openings }) => {
    const unlimited = openings.some(({ max_openings }) => max_openings == null)
    const vacancies = openings.reduce(
      (sum, { max_openings, filled }) => sum + Math.max(0, (max_openings ?? 0) - filled),
      0,
    )
    const isCurrent = openings.some((opening) => currentJobForOpening(role, posting.id, opening))
    return {
      listingId: listing_id,
      job: posting,
      openings,
      vacancies,
      unlimited,
      isOpen: unlimited || vacancies > 0,
      isCurrent,
      tierLabel: posting.terms.tier ? employmentTierLabel(posting.terms.tier) : '',
      slotHolder: isCurrent ? null : jobOfSameTier(role, posting),
      placesLabel: placesLabel(openings, places),
    }
  })
