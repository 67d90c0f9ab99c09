/** Finds the operation that a request asks for. */
import type { Operations } from './operations/operation'

/**
 * An operation's name holds its method and its pattern, as in "GET /role/list". They are tried in
 * the order of the record and the first match wins, so an earlier pattern with braces can hide a
 * later fixed path. An unknown path and a wrong method both give null.
 */
export function findOperation<Given>(operations: Operations<Given>, method: string | undefined, path: string) {
  const segments = path.split('/')
  for (const [name, operation] of Object.entries(operations)) {
    const [verb, pattern = ''] = name.split(' ')
    const place = verb === method ? match(pattern.split('/'), segments) : null
    // A pattern without braces gives `{}`, which still counts as a match.
    if (place) return { operation, place }
  }
  return null
}

/** What stands in the braces of the pattern; null for another path. */
function match(pattern: string[], segments: string[]): Record<string, string> | null {
  if (pattern.length !== segments.length) return null
  const place: Record<string, string> = {}
  // For "/world/{world_id}/info", the path "/world/liu_an/info" gives `{ world_id: 'liu_an' }`.
  // Segments are decoded only after the split, so an encoded slash stays within its segment.
  for (const [index, part] of pattern.entries()) {
    const segment = segments[index]!
    if (part.startsWith('{')) place[part.slice(1, -1)] = safeDecode(segment)
    else if (part !== segment) return null
  }
  return place
}

/**
 * A malformed escape such as "%zz" makes `decodeURIComponent` throw; the segment is then used as
 * it came.
 */
function safeDecode(segment: string): string {
  try {
    return decodeURIComponent(segment)
  } catch {
    return segment
  }
}
