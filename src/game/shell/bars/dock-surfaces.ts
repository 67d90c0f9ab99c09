import { iconAssetSources } from '@/ui-kit/icons/icon-registry'

export const DOCK_SURFACES = ['role', 'assets', 'backpack', 'phone', 'player'] as const

export type DockSurface = (typeof DOCK_SURFACES)[number]

/** By its file: as an icon's name, `assets` means money. */
export const dockPicture = (surface: DockSurface): string => iconAssetSources[`../assets/dock/${surface}.png`] ?? ''
