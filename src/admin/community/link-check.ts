/**
 * Whether a text is a complete https address. It must begin with `https://`: `https:chat.example` has a host, too, but
 * as a link on a page it leads into our own site.
 */
export function isCommunityLinkUrl(text: string): boolean {
  try {
    return /^https:\/\//i.test(text) && new URL(text).hostname !== ''
  } catch {
    return false
  }
}
