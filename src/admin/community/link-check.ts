/**
 * Whether a text is a complete https address. `URL` also accepts one without slashes (`https:chat.example`), but such a
 * link would lead to a page of our own site.
 */
export function isCommunityLinkUrl(text: string): boolean {
  try {
    return /^https:\/\//i.test(text) && new URL(text).hostname !== ''
  } catch {
    return false
  }
}
