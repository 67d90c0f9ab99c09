/** Rare states, such as illness or prison. Most never happen by themselves: the tests' controls cause them. */
import { DAY, dayOf, gameTime } from '../../ground/game-time'
import type { Stage } from '../../ground/stage'
import { say, type Locale } from '../../ground/words'
import type { Resident } from '../../memory'
import { PESTS_BELOW } from '../home/housing'
import { tellCore, tellHousing } from '../shown/tell'

const DAYS = 3

const TROUBLES = {
  ill({ vitals }, now) {
    vitals.ailing = { sick_state: { body_part: 'respiratory', discomfort: 'noticeable' }, until: now + DAYS * DAY }
  },
  injured({ vitals }, now) {
    vitals.ailing = { injury: { kind: 'contusion' }, until: now + DAYS * DAY }
  },
  drunk({ vitals }) {
    vitals.glasses = 3
  },
  in_hospital({ details }, now) {
    const discharge_at = gameTime((dayOf(now) + 1) * DAY).current_datetime
    details.hospital_state = { discharge_at, reason: say('Fainted in the street', '在街上晕倒') }
  },
  in_prison({ details }) {
    details.prison_state = { days_served: 0, sentence_days: DAYS, reason: say('Took a bicycle', '骑走了别人的自行车') }
  },
  homeless({ household }) {
    household.homeless = true
  },
  pests({ household }) {
    household.cleanliness = PESTS_BELOW - 5
  },
  stray_cat({ details }, now, locale) {
    details.wild_cat = {
      name: say('Smudge', '小煤球')[locale],
      place_name: say('the courtyard', '中庭'),
      reaction: say('comes a little closer', '肯靠近一点了'),
      satiety: 60,
      satiety_updated_at: gameTime(now).current_datetime,
      satiety_loss_per_hour: 2,
    }
  },
  losing_shop({ shops }) {
    for (const shop of shops) shop.losing = true
  },
  none({ vitals, details, household, shops }) {
    vitals.ailing = details.hospital_state = details.prison_state = details.wild_cat = null
    vitals.glasses = 0
    household.cleanliness = Math.max(household.cleanliness, PESTS_BELOW)
    household.homeless = false
    for (const shop of shops) shop.losing = false
  },
} satisfies Record<string, (me: Resident, now: number, locale: Locale) => void>

export type Trouble = keyof typeof TROUBLES

export function befall(stage: Stage, me: Resident, trouble: Trouble) {
  TROUBLES[trouble](me, stage.world.time, stage.world.locale)
  tellCore(stage, me)
  tellHousing(stage, me)
}

/** Returns the name of the pastime that fills a stay in hospital or in prison. */
export const stayOf = ({ details }: Resident) =>
  details.hospital_state ? 'inWard' : details.prison_state ? 'inPrison' : null

/** Whether the resident is in prison. There it gets no calls, gestures or outfit suggestions, and reads no messages. */
export const isOutOfReach = ({ details }: Resident): boolean => Boolean(details.prison_state)

/** Runs every midnight: ends an illness, an injury, a stay in hospital or a prison sentence when its time is over. */
export function recover({ vitals, details }: Resident, now: number) {
  const { prison_state: prison, hospital_state: hospital } = details
  if (vitals.ailing && vitals.ailing.until <= now) vitals.ailing = null
  if (hospital && hospital.discharge_at <= gameTime(now).current_datetime) details.hospital_state = null
  if (prison && (prison.days_served += 1) >= prison.sentence_days) details.prison_state = null
}
