/** What a resident's background card says about its personality, spending and hobbies. */
import type { CreationDimension } from '@/app/api/roles'
import { reportDisplayGap } from '@/app/labels/display-gaps'
import { hobbyTagLabel, socialTagLabel, spendingTagLabel, temperamentTagLabel } from '@/app/labels/enum-labels'
import { translate } from '@/app/messages/catalogue'
import type { BackgroundCard } from '@/game/core/world/records'
import { buildPersonalityCard } from '@/game/shared/personality/personality'

export function chosenValue(card: BackgroundCard | null, dimensionKey: string): string {
  const value: unknown = new Map(Object.entries(card ?? {})).get(dimensionKey)
  return typeof value === 'string' ? value : ''
}

export const dimensionCards = (card: BackgroundCard | null, dimensions: readonly CreationDimension[]) =>
  (card ? dimensions : []).map((dimension) => {
    const { key, name } = dimension
    const value = chosenValue(card, key)
    const explained = buildPersonalityCard(dimension, value, translate)
    if (!explained) reportDisplayGap('dossier.personality_card', `${key}:${value || '缺失'}`)
    return { key, name, value, explained }
  })

export function traitGroups(card: BackgroundCard | null) {
  const { temperament, social, spending, hobbies } = card ?? {}
  const disposition = temperament ? [temperamentTagLabel(temperament), ...(social ? [socialTagLabel(social)] : [])] : []
  return [
    { title: translate('dossier.role.trait_temperament'), icon: 'heart', color: 'var(--px-red)', tags: disposition },
    {
      title: translate('dossier.role.trait_spending'),
      icon: 'money',
      color: 'var(--px-yellow)',
      tags: spending ? [spendingTagLabel(spending)] : [],
    },
    {
      title: translate('dossier.role.trait_hobby'),
      icon: 'leisure',
      color: 'var(--px-blue)',
      tags: hobbies?.map(hobbyTagLabel) ?? [],
    },
  ].filter(({ tags }) => tags.length)
}
