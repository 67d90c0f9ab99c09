import { absoluteUrl } from '@/app/native/shell'

/**
 * Completes an address from the backend or a resident. Returns null unless it is safe to open: an `https:` address, or
 * an `http:` address on the page's own origin. The origin alone proves nothing, because a `blob:` address has it, too.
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
