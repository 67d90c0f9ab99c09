import { currentLocale, translate } from '@/app/messages/catalogue'
import type { ChangelogEntryData, ChangelogText } from '@/game/navigation/changelog/release-notes'

const KIND_LABELS = { feature: 'changelog.kinds.feature', change: 'changelog.kinds.change', fix: 'changelog.kinds.fix' }

export const kindLabel = ({ kind }: ChangelogEntryData): string => translate(KIND_LABELS[kind])

export const wordsOf = (entry: ChangelogEntryData): ChangelogText => entry[currentLocale()] ?? entry.zh
