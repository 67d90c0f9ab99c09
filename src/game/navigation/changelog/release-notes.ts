/** The client's own release notes: one file each in `entries/`, named `<YYYY-MM-DD>-<slug>.json`. */
import type { Locale } from '@/app/messages/catalogue'

/**
 * The changelog store ranks notes of the same day by their position here.
 */
export const CHANGELOG_KINDS = ['feature', 'change', 'fix'] as const // shown in this order

export interface ChangelogText {
  title: string
  body: string // for `PxMarkdown`
}

interface ChangelogEntryFile {
  kind: (typeof CHANGELOG_KINDS)[number]
  deployments?: Locale[] // absent: shown in all
  zh: ChangelogText
  en?: ChangelogText // absent: not shown in English
}

/**
 * `id` and `date` come from the file name, not from the file's content.
 */
export type ChangelogEntryData = Readonly<ChangelogEntryFile & { id: string; date: string }>

interface ChangelogDateGroup {
  date: string
  entries: ChangelogEntryData[]
}

export const readEntries = (files: Record<string, ChangelogEntryFile>): ChangelogEntryData[] =>
  Object.entries(files).map(([path, file]) => {
    // `./entries/2026-11-06-pet-cats.json` gives the id `2026-11-06-pet-cats` and the date
    // `2026-11-06`. Capital letters in the slug don't match. The pattern checks the digits, not
    // whether such a day exists.
    const [, id, date] = /\/((\d{4}-\d{2}-\d{2})-[a-z0-9-]+)\.json$/.exec(path) ?? []
    if (!id || !date) throw new Error(`更新日志文件名必须是 <YYYY-MM-DD>-<短名>.json: ${path}`)
    return Object.freeze({ id, date, ...file })
  })

/**
 * Runs on import, so one badly named file keeps this module from loading.
 */
export const releaseNotes = readEntries(
  import.meta.glob<ChangelogEntryFile>('./entries/*.json', { eager: true, import: 'default' }),
)

/**
 * Expects entries sorted by date: it compares each with the last group only, so a date that came
 * up again later would get a second group.
 */
export function groupChangelogByDate(entries: readonly ChangelogEntryData[]): ChangelogDateGroup[] {
  const groups: ChangelogDateGroup[] = []
  for (const entry of entries) {
    const last = groups.at(-1)
    if (last?.date === entry.date) last.entries.push(entry)
    else groups.push({ date: entry.date, entries: [entry] })
  }
  return groups
}
