/** Texts and keys by which failures are grouped: equal failures get the same ones. */
import { fnv1a } from '@/app/format/text-hash'
import { errorName, errorText } from './error-for-logs'

const ASSET_PATH = /(\/assets\/[^\s()（）]+)/
const INNERMOST_JSON = /\{"[^{}]*\}/g
const JSON_MARK = '\u0000'

const IDS: [RegExp, string][] = [
  [/\b(?:role|user|world|city|npc|amb|actor|event|record|job)_[0-9a-f]{6,}\b/gi, '{id}'],
  [/[0-9a-f]{8}(?:-[0-9a-f]{4}){3}-[0-9a-f]{12}/gi, '{uuid}'],
  [/\b(?=[a-f]*\d)[0-9a-f]{12,}\b/gi, '{id}'],
  [/\d+(?:\.\d+)?/g, '{n}'],
]

function templated(text: string): string {
  let folded = text
  while (folded !== (folded = folded.replace(INNERMOST_JSON, JSON_MARK)));
  return IDS.reduce((result, [id, mark]) => result.replace(id, mark), folded.replaceAll(JSON_MARK, '{json}'))
}

/** The failure's text with placeholders for ids, numbers and JSON. Paths of asset files stay whole. */
export function errorTemplate(value: unknown): string {
  const pieces = errorText(value).split(ASSET_PATH)
  return pieces
    .map((piece, index) => (index % 2 ? piece : templated(piece)))
    .join('')
    .slice(0, 200)
}

export const fnv1aHex = (text: string): string => fnv1a(text).toString(16).padStart(8, '0')

export const errorFingerprint = (value: unknown, stage: string): string =>
  fnv1aHex(`${errorName(value)}:${stage}:${errorText(value)}`)

interface GroupedEvent {
  fingerprint?: string[]
  exception?: { values?: { type?: string; value?: string }[] }
  message?: string
}

export function reportKey({ fingerprint, exception, message }: GroupedEvent): string {
  if (fingerprint?.length) return fingerprint.join('|')
  const first = exception?.values?.[0]
  return first ? `${first.type ?? ''}:${errorTemplate(first.value ?? '')}` : `message:${errorTemplate(message ?? '')}`
}
