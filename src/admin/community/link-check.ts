/** It must also begin as one: `https:chat.example` has a host when parsed alone, but on a page it leads into our own site. */
export function isCommunityLinkUrl(text: string): boolean {
  try {
    return /^https:\/\//i.test(text) && new URL(text).hostname !== ''
  } catch {
    return false
  }
}
