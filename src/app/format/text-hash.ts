/** Returns a 32-bit FNV-1a hash over UTF-16 units, for fingerprints and for repeatable choices that look random. */
export function fnv1a(text: string): number {
  let hash = 2166136261
  for (let index = 0; index < text.length; index++) hash = Math.imul(hash ^ text.charCodeAt(index), 16777619)
  return hash >>> 0
}
