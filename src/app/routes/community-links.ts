/** The links to a world's community group, stored for this tab. */
import { serverOrigin } from '@/app/native/shell'
import { storeIfRoom } from '@/app/session/store-if-room'

interface CommunityLinks {
  qrUrl: string
  linkUrl: string
}

const QR_URL = 'community_group_qr_url:'
const LINK_URL = 'community_link_url:'

export function saveCommunityLinks(worldId: string, links: { qr_url?: string | null; link_url?: string | null }): void {
  if (!worldId) return
  for (const [prefix, url] of [
    [QR_URL, links.qr_url],
    [LINK_URL, links.link_url],
  ] as const)
    if (url) storeIfRoom(sessionStorage, prefix + worldId, url)
    else sessionStorage.removeItem(prefix + worldId)
}

export function readCommunityLinks(worldId: string): CommunityLinks {
  const read = (prefix: string) => (worldId && sessionStorage.getItem(prefix + worldId)) || ''
  const linkUrl = read(LINK_URL)
  return { qrUrl: read(QR_URL), linkUrl: webAddress(linkUrl) ? linkUrl : '' }
}

export const hasCommunityLinks = ({ qrUrl, linkUrl }: CommunityLinks): boolean => Boolean(qrUrl || linkUrl)

export function communityGroupQuery(
  worldId: string,
  grant: { community_group_qr_url?: string | null; community_link_url?: string | null },
): { world_id: string; qr_url?: string } | null {
  const { community_group_qr_url: qrUrl, community_link_url: linkUrl } = grant
  if (!qrUrl && !linkUrl) return null
  return qrUrl ? { world_id: worldId, qr_url: qrUrl } : { world_id: worldId }
}

/**
 * Returns the address of the QR code of a world's official group. Anybody can write a link, so an address from a link
 * is used only if it is on the game's own server. Otherwise, this returns the stored address.
 */
export function trustedQrUrl(worldId: string, fromLink: unknown): string {
  const { qrUrl } = readCommunityLinks(worldId)
  if (typeof fromLink !== 'string' || !fromLink) return qrUrl
  const origin = webAddress(fromLink)?.origin
  return origin && [location.origin, serverOrigin()].includes(origin) ? fromLink : qrUrl
}

function webAddress(url: string): URL | null {
  try {
    const address = new URL(url, serverOrigin() || location.origin)
    return /^https?:$/.test(address.protocol) ? address : null
  } catch {
    return null
  }
}
