/**
 * Builds a path with ids in it: apiPath`/world/${worldId}/info`. An id may come from a link, and must not lead to
 * another endpoint. So each id is escaped. Refused are blank ids, and "." and "..", which escaping doesn't change.
 */
export function apiPath(texts: TemplateStringsArray, ...ids: (string | number)[]): string {
  return texts.reduce((path, text, index) => path + segment(ids[index - 1]) + text)
}

function segment(id: string | number | undefined): string {
  const text = String(id ?? '')
  if (!text.trim() || text === '.' || text === '..') throw new Error(`Unusable id in a request path: "${text}"`)
  return encodeURIComponent(text)
}

const PREFIXED_ID = /^(role|world|city|job|record|event|user)_/
const UUID = /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/i
const TOKEN = /^[0-9a-f]{32,}$/i

/**
 * The path as reports show it: without query, and with placeholders such as `{role_id}` for ids that can be recognized.
 * Others stay, such as plain numbers.
 */
export function templateApiPath(path: string): string {
  const [bare = ''] = path.split('?')
  const segments = bare.split('/').filter(Boolean)
  if (!segments.length) return bare || '/'
  return (bare.startsWith('/') ? '/' : '') + segments.map(templateSegment).join('/')
}

function templateSegment(segment: string): string {
  const text = decoded(segment)
  const prefix = PREFIXED_ID.exec(text)?.[1]
  if (prefix) return `{${prefix}_id}`
  if (UUID.test(text)) return '{uuid}'
  return TOKEN.test(text) ? '{token}' : segment
}

function decoded(segment: string): string {
  try {
    return decodeURIComponent(segment)
  } catch {
    return segment
  }
}
