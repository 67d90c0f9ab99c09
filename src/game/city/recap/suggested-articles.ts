/*
 * Turns a resident's situation into a short reading list for the recap. Raw viewer data is first
 * reduced to three booleans, and these decide which wiki entry ids come ahead of two that are
 * offered to everybody. Both functions are pure and share no state, so the flags can also be built
 * by hand.
 */
import type { WikiEntryId } from '@/game/core/world/wiki-categories'

interface RoleSituation {
  homeless: boolean
  hasJob: boolean
  sick: boolean
}

/**
 * Names just the fields that the flags are read from. Each level may be missing or null, so partly
 * loaded data can be passed without checks beforehand.
 */
interface Viewer {
  role?: { jobs?: readonly unknown[] | null; body_state?: { sick_state?: unknown } | null } | null
  /**
   * The kind is a plain string, so the compiler won't notice if the literal it is compared with
   * below is misspelled.
   */
  housing?: { kind: string } | null
}

/**
 * Missing data doesn't count the same way for each flag. Without housing, homeless is false;
 * without a role, or with null or empty jobs, hasJob is false, and that leads to the work article
 * being suggested. An empty viewer thus gets work, campaigns and sms.
 */
export const roleSituationFlags = ({ role, housing }: Viewer): RoleSituation => ({
  homeless: housing?.kind === 'homeless',
  hasJob: Boolean(role?.jobs?.length),
  sick: Boolean(role?.body_state?.sick_state),
})

/**
 * Five entries can compete for four places, so the limit only bites when all three conditions hold
 * at once.
 */
const wikiSuggestionLimit = 4

/** Returns the most urgent articles first. */
export function suggestedWikiEntries({ homeless, hasJob, sick }: RoleSituation): WikiEntryId[] {
  // The order here is the priority, and a condition that doesn't hold leaves false in its slot.
  // Somebody sick, homeless and jobless gets health, housing, work and campaigns, and sms falls
  // off the end. Somebody well, housed and employed gets only campaigns and sms.
  const wanted: (WikiEntryId | false)[] = [
    sick && 'health',
    homeless && 'housing',
    !hasJob && 'work',
    'campaigns',
    'sms',
  ]
  // Filtering has to come before the cut, or the false slots would use up places. The explicit
  // comparison with false also lets the compiler narrow the elements to WikiEntryId, which
  // filter(Boolean) would not do.
  return wanted.filter((id) => id !== false).slice(0, wikiSuggestionLimit)
}
