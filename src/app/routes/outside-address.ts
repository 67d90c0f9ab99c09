import { absoluteUrl } from '@/app/native/shell'

/**
 * Returns the absolute URL if it is safe to open, else null. Safe are `https:` URLs, and `http:` URLs on the page's own
 * origin. The origin alone isn't enough, because `blob:` URLs have the page's origin, too.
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
