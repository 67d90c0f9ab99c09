/*
 * Merges a resident's formed bonds and familiar contacts into one sorted list of people. Both
 * kinds are first turned into the same bond shape with a priority, then collected in a map by the
 * other person's id. A lower priority number means a closer bond.
 */
import type { Acquaintance, RoleProfile } from '@/app/api/dossier'
import { bondTypeLabel, enumLabelTable } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'

interface Bond {
  text: string
  day: number // 0 if it is unknown
  dayText: string
  priority: number
}

interface Person extends Acquaintance {
  bonds: Bond[]
  priority: number
}

const BY_PRIORITY = ['marriage', 'romance', 'close_friend', 'friend', 'roommate', 'coworker', 'acquainted']
const LAST = 99

/**
 * Types not in the list, or no type, get 99 and sort after all known ones.
 */
const priorityOf = (type = ''): number => (BY_PRIORITY.includes(type) ? BY_PRIORITY.indexOf(type) : LAST)

function formedBond({ bond_type, created_day = 0 }: RoleProfile['bonds'][number]): Bond {
  // Missing, non-finite, zero and negative days all become 0, the mark for an unknown day.
  const day = Number.isFinite(created_day) && created_day > 0 ? created_day : 0
  const dayText = day ? translate('common.day_n', { n: day }) : translate('dossier.role.rels_day_unknown')
  return { text: bondTypeLabel(bond_type), day, dayText, priority: priorityOf(bond_type) }
}

/** Finds the type of a contact's bond by its label, since the backend sends only the label. */
function contactBond(label: string): Bond {
  // Bond types are searched before familiarity tiers, so they win on equal labels. Without a
  // match, type stays undefined and the bond sorts last.
  const [type] =
    [...enumLabelTable('BondType'), ...enumLabelTable('FamiliarityTier')].find(([, text]) => text === label) ?? []
  return { text: label, day: 0, dayText: '', priority: priorityOf(type) }
}

export function peopleOf({ bonds, familiar_contacts }: Pick<RoleProfile, 'bonds' | 'familiar_contacts'>): Person[] {
  const people = new Map<string, Person>()

  function add({ other_id, other_name, other_gender, other_appearance }: Acquaintance, bond: Bond): void {
    const person = people.get(other_id) ?? {
      other_id,
      other_name,
      other_gender,
      other_appearance,
      bonds: [],
      priority: LAST,
    }
    // Equal priorities go by day, earliest first, so an unknown day leads its group.
    person.bonds = [...person.bonds, bond].sort((a, b) => a.priority - b.priority || a.day - b.day)
    person.priority = Math.min(person.priority, bond.priority)
    people.set(other_id, person)
  }

  // Bonds go in before contacts, and the first entry for an id supplies the name, gender and
  // appearance that are kept.
  for (const bond of bonds) add(bond, formedBond(bond))
  for (const contact of familiar_contacts) add(contact, contactBond(contact.label))
  return [...people.values()].sort(
    (a, b) => a.priority - b.priority || a.other_name.localeCompare(b.other_name, 'zh-CN'),
  )
}
