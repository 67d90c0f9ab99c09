import { absoluteUrl } from '@/app/native/shell'

/**
 * An address that the backend or a resident gave, made whole, if the player may be sent there: `https:`, or `http:` on
 * the page's own origin. The protocol is tested too, because a `blob:` address has the page's origin.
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
