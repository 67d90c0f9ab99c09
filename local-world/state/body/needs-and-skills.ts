import { ProficiencyLevel, SkillType } from '@/app/labels/data/residents'
import { effectsOf, EXPERIENCE_AN_HOUR, STRAINS, type Effects, type Skill } from '../../catalogue/activity-effects'
import { levelOf } from '../../catalogue/skills-and-effects'
import { dayOf, gameTime, HOUR } from '../../ground/game-time'
import type { Stage } from '../../ground/stage'
import { fill, labelOf, say, type Pair } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { tellAttributes, tellCore, tellHousing } from '../shown/tell'
import { remember } from '../story/story'

const within = (value: number) => Math.min(100, Math.max(5, value))

/** Updates body, mood and today's working hours for the time since the last call, according to the current activity. */
export function catchUp({ time }: World, { vitals, job }: Resident) {
  const hours = (time - vitals.at) / HOUR
  const rates = STRAINS[vitals.strain]
  for (const key of ['satiety', 'stamina', 'mood'] as const) vitals[key] = within(vitals[key] + rates[key] * hours)
  if (job && vitals.atWork) job.hoursToday += hours
  vitals.at = time
}

function turnTo(stage: Stage, me: Resident, { strain = 'light', wage }: Partial<Effects>) {
  catchUp(stage.world, me)
  const before = me.vitals.strain
  Object.assign(me.vitals, { strain, atWork: Boolean(wage) })
  if (strain !== before) tellAttributes(stage, me)
  tellCore(stage, me)
}

export function beginActivity(stage: Stage, me: Resident, activity: Effects) {
  if (me.place !== me.home) me.vitals.outdoorsOn = dayOf(stage.world.time)
  turnTo(stage, me, effectsOf(activity))
}

export function endActivity(stage: Stage, me: Resident, activity: Effects, seconds: number) {
  const { strain, skill, footprint, cleans } = effectsOf(activity)
  const today = dayOf(stage.world.time)
  if (strain === 'hard') me.vitals.exercisedOn = today
  if (strain === 'sleep') me.vitals.glasses = 0
  if (strain === 'sleep' && me.redefined) me.redefined = 'slept on'
  if (cleans === 'body') me.vitals.bathedOn = today
  if (cleans === 'clothes') for (const garment of [me.wearing, ...me.bag]) if (garment.id) garment.cleanliness = 100
  if (cleans === 'home') {
    me.household.cleanliness = 100
    tellHousing(stage, me)
  }
  if (skill) practise(stage, me, skill, (seconds / HOUR) * EXPERIENCE_AN_HOUR)
  if (footprint) me.footprints[footprint] ??= today
  turnTo(stage, me, {})
}

function practise(stage: Stage, me: Resident, skill: Skill, exp: number) {
  const day = dayOf(stage.world.time)
  const before = me.skills[skill] ?? 0
  me.skills[skill] = before + exp
  const today = me.practice.find((done) => done.day === day && done.skill === skill)
  if (today) today.exp += exp
  else me.practice.push({ day, skill, exp })
  const level = levelOf(before + exp)
  if (level === levelOf(before)) return
  const words = { skill: labelOf(SkillType[skill]), level: labelOf(ProficiencyLevel[level]) }
  remember(stage, me, { group: 'skill', text: fill(say('{skill}: now {level}', '{skill}升到了{level}'), words) })
}

export function feel(stage: Stage, me: Resident, text: Pair) {
  me.details.mood = { text, set_at: gameTime(stage.world.time).current_datetime }
  tellCore(stage, me)
}

export function drink(stage: Stage, me: Resident) {
  me.vitals.glasses += 1
  me.footprints.drinking ??= dayOf(stage.world.time)
  tellCore(stage, me)
}
