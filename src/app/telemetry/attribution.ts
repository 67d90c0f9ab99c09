/** Stores the advertising campaign that first brought the player here, and ignores later ones. */
const KEY = 'attribution.v1'
const CAMPAIGN_KEYS = ['utm_source', 'utm_medium', 'utm_campaign', 'utm_term', 'utm_content']
const MAX_LENGTH = 100

interface AttributionRecord {
  utm: Record<string, string>
  landed_at: string
  landing_path: string // only stored, never sent
}

function isRecord(value: unknown): value is AttributionRecord {
  return typeof value === 'object' && value !== null && 'utm' in value && typeof value.utm === 'object' && !!value.utm
}

function readAttribution(): AttributionRecord | null {
  try {
    const stored: unknown = JSON.parse(localStorage.getItem(KEY) ?? 'null')
    return isRecord(stored) ? stored : null
  } catch {
    return null
  }
}

export function captureAttribution(
  { search, pathname }: Pick<Location, 'search' | 'pathname'>,
  now = new Date(),
): AttributionRecord | null {
  const first = readAttribution()
  if (first) return first
  const query = new URLSearchParams(search)
  const values = CAMPAIGN_KEYS.map((key) => [key, (query.get(key) ?? '').trim().slice(0, MAX_LENGTH)] as const)
  const utm = Object.fromEntries(values.filter(([, value]) => value))
  if (!Object.keys(utm).length) return null
  const record = { utm, landed_at: now.toISOString(), landing_path: pathname }
  try {
    localStorage.setItem(KEY, JSON.stringify(record))
  } catch {
    // if nothing can be stored, the campaign counts for this visit only
  }
  return record
}

export const attributionProperties = (record: AttributionRecord | null): Record<string, string> =>
  record ? { ...record.utm, attribution_landed_at: record.landed_at } : {}
