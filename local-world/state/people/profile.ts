/** The public part of a resident's profile. */
import type { Acquaintance, RoleProfile } from '@/app/api/dossier'
import { BondType, FamiliarityTier, RoleTitleId } from '@/app/labels/data/residents'
import { addressOf } from '../../catalogue/places/city-plan'
import { FARM } from '../../catalogue/places/places'
import { labelOf, type Locale } from '../../ground/words'
import type { Resident, World } from '../../memory'
import { moodLevel } from '../body/body-state'
import type { Title } from '../records'
import { pastimeOf } from '../shown/visible'
import { jobTitle } from '../work/jobs'
import { acquaintancesOf, bondsOf } from './friends'

const asAcquaintance = ({ id, name, gender, appearance }: Resident): Acquaintance => ({
  other_id: id,
  other_name: name,
  other_gender: gender,
  other_appearance: appearance,
})

const isTitle = (id: string): id is Title => id in RoleTitleId

function conditionOf(me: Resident): string {
  if (me.details.prison_state) return 'imprisoned'
  if (me.details.hospital_state) return 'hospitalized'
  if (me.place === FARM) return 'farming'
  if (pastimeOf(me)?.body === 'fishing') return 'fishing'
  return me.vitals.atWork ? 'working' : 'free'
}

function relationBetween(world: World, viewer: Resident, me: Resident, locale: Locale): string {
  if (viewer === me) return ''
  const bond = bondsOf(world, viewer).find(({ other }) => other === me)
  const tier = acquaintancesOf(world, viewer).find(({ other }) => other === me)?.tier ?? 'stranger'
  return labelOf(bond ? BondType[bond.type] : FamiliarityTier[tier])[locale]
}

export function profileOf(world: World, me: Resident, viewer: Resident, locale: Locale): RoleProfile {
  const { name, gender, appearance, job } = me
  const bonds = bondsOf(world, me)
  const contacts = acquaintancesOf(world, me).filter(({ other }) => !bonds.some((bond) => bond.other === other))
  return {
    name,
    gender,
    appearance,
    titles: Object.keys(me.titles).filter(isTitle),
    condition: conditionOf(me),
    mood_level: moodLevel(me.vitals.mood),
    relation_to_viewer: relationBetween(world, viewer, me, locale),
    job_title: job && jobTitle(job.posting)[locale],
    home_name: me.household.homeless ? null : addressOf(me.home)[locale],
    bonds: bonds.map(({ other, type, since }) => ({ ...asAcquaintance(other), bond_type: type, created_day: since })),
    familiar_contacts: contacts.map(({ other, tier }) => ({
      ...asAcquaintance(other),
      label: labelOf(FamiliarityTier[tier])[locale],
    })),
  }
}
