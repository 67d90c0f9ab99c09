import { translate } from '@/app/messages/catalogue'
import type { PhoneAppEntry } from '@/game/core/stores/game-config'
import type { LauncherId } from '@/ui-kit/registry/phone-apps'
import type { DockSurface } from '../bars/dock-surfaces'

export interface Heading {
  icon: string
  title: string
  subtitle?: string
}

/** What a surface may tell the game screen about the page that is open in it. */
export interface SurfaceHandle {
  navigationTitle?: string | null
  navigationSubtitle?: string
  navigationIcon?: string
  residentName?: string // if the page is a dossier: the name of its resident
  queueScrollRestore?(offset: number): void
}

const HEADINGS: Record<DockSurface, Heading> = {
  role: { icon: '👤', title: 'chrome.surfaces.role' },
  assets: { icon: '💰', title: 'chrome.surfaces.assets' },
  backpack: { icon: '🎒', title: 'chrome.surfaces.backpack' },
  phone: { icon: '📱', title: 'chrome.surfaces.phone' },
  player: { icon: '🤝', title: 'chrome.surfaces.player' },
}

export function surfaceHeading(surface: DockSurface, page: SurfaceHandle | null, subtitle = ''): Heading {
  const { icon, title } = HEADINGS[surface]
  const pageTitle = surface !== 'phone' && page?.navigationTitle
  return pageTitle
    ? { icon, title: pageTitle, subtitle: translate(title) }
    : { icon, title: translate(title), subtitle }
}

export function phoneAppHeading(app: LauncherId, page: SurfaceHandle | null, apps?: PhoneAppEntry[]): Heading {
  if (page?.navigationTitle)
    return { icon: page.navigationIcon ?? '', title: page.navigationTitle, subtitle: page.navigationSubtitle }
  if (app === 'comms') return { icon: '💬', title: translate('phone.sheet.comms') }
  if (app === 'requests') return { icon: '📬', title: translate('phone.sheet.requests') }
  const entry = apps?.find(({ id }) => id === app)
  // If the config lacks the app, `PhoneSheet` throws an error, and an error boundary catches it. This function must not
  // throw, because it runs outside that boundary.
  return entry ? { icon: entry.icon, title: entry.title } : surfaceHeading('phone', null)
}
