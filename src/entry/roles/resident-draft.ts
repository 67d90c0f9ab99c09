/*
 * Holds the rules for the choices behind a new resident. A draft starts from `newDraft`, changes
 * in place through `toggleTag`, `randomizeChoices` and `fitChoices`, and becomes a request through
 * `creationRequest`. The offered dimensions come in as an argument each time, so a draft that was
 * stored earlier has to pass `fitChoices` before its choices match what the city offers now.
 */
import type { CreationDimension, PersonalitySelection, RoleCreationRequest } from '@/app/api/roles'
import type { Appearance } from '@/game/core/world/records'
import { pickOne } from '../shared/pick-one'

export interface ResidentDraft {
  step: 1 | 2 | 3 // 1: look; 2: personality; 3: name and tags
  name: string // as typed
  gender: RoleCreationRequest['gender']
  isGenderChosen: boolean // if true, `randomizeChoices` keeps the gender
  appearance: Appearance
  personality: PersonalitySelection
  tags: RoleCreationRequest['tags'] // choices that are no part of the personality
}

/**
 * Builds new nested objects on each call, so that resetting one draft cannot change another.
 */
export const newDraft = (): ResidentDraft => ({
  step: 1,
  name: '',
  gender: 'male',
  isGenderChosen: false,
  appearance: {
    skin: 1,
    eyes: 1,
    hair_style: 1,
    hair_variant: 1,
    outfit_style: 1,
    outfit_variant: 1,
    accessory_style: null,
    accessory_variant: null,
  },
  personality: {},
  tags: {},
})

/** All choices, sorted by key: the request must not depend on which question was answered first. */
export const allTags = ({ tags, personality }: ResidentDraft): ResidentDraft['tags'] =>
  Object.fromEntries(Object.entries({ ...tags, ...personality }).sort())

/**
 * `step` and `isGenderChosen` stay out of the request. Requests are compared as JSON text
 * elsewhere, so the order of the keys here matters.
 */
export const creationRequest = (
  draft: ResidentDraft,
  world_id: string,
  inviteCode: string | null,
): RoleCreationRequest => ({
  ...(inviteCode && { invite_code: inviteCode }),
  name: draft.name.trim(),
  gender: draft.gender,
  tags: allTags(draft),
  appearance: draft.appearance,
  world_id,
})

export function chosenIn({ tags }: ResidentDraft, { key }: CreationDimension): string[] {
  const chosen = tags[key]
  return Array.isArray(chosen) ? chosen : []
}

/** Drops choices that the city does not offer. Gives each `multi` dimension a list, even if it is empty. */
export function fitChoices(draft: ResidentDraft, dimensions: CreationDimension[]): void {
  // Must be read before the next two lines empty both records.
  const chosen = allTags(draft)
  draft.personality = {}
  draft.tags = {}
  for (const { key, mode, personality, options } of dimensions) {
    // A single value, a list and a missing value all become a list: `'Coast'` gives `['Coast']`,
    // nothing gives `[]`.
    const values = [chosen[key] ?? []].flat().filter((value) => options.some((option) => option.value === value))
    const choices = personality ? draft.personality : draft.tags
    if (mode === 'multi') draft.tags[key] = values
    else if (values[0]) choices[key] = values[0]
  }
}

export function toggleTag(draft: ResidentDraft, dimension: CreationDimension, value: string): void {
  const { key, mode, max } = dimension
  if (mode === 'single') {
    // Pressing a chosen single value again keeps it.
    draft.tags[key] = value
    return
  }
  const chosen = chosenIn(draft, dimension)
  if (chosen.includes(value)) draft.tags[key] = chosen.filter((other) => other !== value)
  else if (chosen.length < max) draft.tags[key] = [...chosen, value]
}

/**
 * False if no dimension belongs to the personality, as `every` alone would accept an empty list.
 */
export function hasPersonality({ personality }: ResidentDraft, dimensions: CreationDimension[]): boolean {
  const asked = dimensions.filter((dimension) => dimension.personality)
  return asked.length > 0 && asked.every(({ key }) => personality[key])
}

/** The dimensions of the last step that still need more choices. */
export const lackingTags = (draft: ResidentDraft, dimensions: CreationDimension[]): CreationDimension[] =>
  dimensions.filter(
    (dimension) =>
      !dimension.personality &&
      (dimension.mode === 'single' ? !draft.tags[dimension.key] : chosenIn(draft, dimension).length < dimension.min),
  )

export const isComplete = (draft: ResidentDraft, dimensions: CreationDimension[]): boolean =>
  draft.name.trim() !== '' && hasPersonality(draft, dimensions) && !lackingTags(draft, dimensions).length

export function randomizeChoices(draft: ResidentDraft, dimensions: CreationDimension[]): void {
  if (!draft.isGenderChosen) draft.gender = Math.random() > 0.5 ? 'male' : 'female'
  for (const { key, personality, mode, min, max, options } of dimensions) {
    const values = options.map(({ value }) => value)
    // Earlier choices are overwritten; the name, the look and the step stay.
    if (personality) draft.personality[key] = pickOne(values)
    else if (mode === 'single') draft.tags[key] = pickOne(values)
    else draft.tags[key] = drawSome(values, Math.min(Math.floor(Math.random() * max) + min, max))
  }
}

function drawSome(values: string[], count: number): string[] {
  const left = [...values]
  return Array.from({ length: Math.min(count, left.length) }, () => {
    const value = pickOne(left)
    // Removing the drawn value keeps the next draw from repeating it.
    left.splice(left.indexOf(value), 1)
    return value
  })
}
