import { iconAssetSources } from '@/ui-kit/icons/icon-registry'

export const DOCK_SURFACES = ['role', 'assets', 'backpack', 'phone', 'player'] as const

export type DockSurface = (typeof DOCK_SURFACES)[number]

/** A surface's icon in the dock, found by its file path, because the icon name `assets` stands for the money icon. */
export const dockPicture = (surface: DockSurface): string => iconAssetSources[`../assets/dock/${surface}.png`] ?? ''
