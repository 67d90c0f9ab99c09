import type { EnumValue } from '@/app/labels/enum-labels'

export type Skill = EnumValue<'SkillType'>
export type Footprint = EnumValue<'GameplayFootprintKind'>
export type Strain = keyof typeof STRAINS

export interface Effects {
  // Class of the activity: one of those in the client's `game/core/playback/activity-badges.ts`. `BY_CLASS` gives
  // defaults for the fields that are left out.
  type: string
  strain?: Strain // how tiring the activity is; `light` if `BY_CLASS` has no default; `hard` counts as exercise
  skill?: Skill
  footprint?: Footprint
  cleans?: 'body' | 'home' | 'clothes'
  wage?: number // per hour; time spent on an activity with a wage counts as work hours
}

/** How many points the body and mood gain or lose per hour. */
export const STRAINS = {
  sleep: { stamina: 12, satiety: -2, mood: 0 },
  rest: { stamina: 2, satiety: -5, mood: 4 },
  meal: { stamina: 2, satiety: 90, mood: 6 },
  light: { stamina: -4, satiety: -5, mood: -1 },
  hard: { stamina: -14, satiety: -10, mood: 5 },
}

export const EXPERIENCE_AN_HOUR = 6

const BY_CLASS: [RegExp, Omit<Effects, 'type'>][] = [
  [/^Sleep/, { strain: 'sleep' }],
  [/^Eat/, { strain: 'meal' }],
  [/Rest(?!aurant)|WatchTV|Drink/, { strain: 'rest' }],
  [/WashUp|Bath|Shower/, { cleans: 'body' }],
  [/HandWash|Laundry/, { cleans: 'clothes' }],
  [/Cleaning/, { cleans: 'home' }],
  [/Cook/, { skill: 'cooking' }],
  [/Programmer/, { skill: 'programming' }],
  [/TendShop|Waiter|Cashier/, { skill: 'service' }],
  [/Garment/, { skill: 'tailoring', footprint: 'tailoring' }],
  [/Sing/, { strain: 'rest', skill: 'singing', footprint: 'singer' }],
  [/Fishing/, { strain: 'rest', skill: 'fishing', footprint: 'fishing' }],
  [/Farm/, { skill: 'farming', footprint: 'farming' }],
  [/Exercise|Workout|Jog|Swim|Basketball|Sparring/, { strain: 'hard', skill: 'fitness' }],
]

export const effectsOf = (activity: Effects): Effects => ({
  ...BY_CLASS.find(([classes]) => classes.test(activity.type))?.[1],
  ...activity,
})
