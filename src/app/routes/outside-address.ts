import { absoluteUrl } from '@/app/native/shell'

/**
 * Completes an address from the backend or a resident. Null unless the player may be sent there: by `https:`, or by
 * `http:` on the page's own origin. The protocol is tested, too, because a `blob:` address has the page's origin.
 */
export function safeAddress(given: unknown): string | null {
  if (typeof given !== 'string' || !given.trim()) return null
  try {
    const { protocol, origin, href } = new URL(absoluteUrl(given), location.href)
    return protocol === 'https:' || (protocol === 'http:' && origin === location.origin) ? href : null
  } catch {
    return null
  }
}
