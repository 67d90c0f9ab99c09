/** Every surface and layer of the game screen, each with the folder of `src/game/` whose texts are loaded with it. */
import { lazySurface, othersFirst } from './lazy-surface'

export const SceneCanvas = lazySurface('scene', () => import('@/game/scene/runtime/SceneCanvas.vue'), othersFirst)
export const StoryFeed = lazySurface('feed', () => import('@/game/feed/StoryFeed.vue'))

export const HomeFurnitureEditor = lazySurface(
  'scene',
  () => import('@/game/scene/furniture/editor/HomeFurnitureEditor.vue'),
)
export const PlayerOperationSurface = lazySurface('player', () => import('@/game/player/PlayerOperationSurface.vue'))
export const RoleDossier = lazySurface('dossier', () => import('@/game/dossier/role/RoleDossier.vue'))
export const AssetsSurface = lazySurface('dossier', () => import('@/game/dossier/assets/AssetsSurface.vue'))
export const PackageSheet = lazySurface('dossier', () => import('@/game/dossier/backpack/PackageSheet.vue'))
export const PhoneSheet = lazySurface('phone', () => import('@/game/phone/PhoneSheet.vue'))

export const RecapSurface = lazySurface('city', () => import('@/game/city/recap/RecapSurface.vue'))
export const MapSurface = lazySurface('city', () => import('@/game/city/map/MapSurface.vue'))
export const WikiIndex = lazySurface('city', () => import('@/game/city/wiki/pages/WikiIndex.vue'))
export const WikiEntry = lazySurface('city', () => import('@/game/city/wiki/pages/WikiEntry.vue'))
export const GameplayGuide = lazySurface('city', () => import('@/game/city/wiki/pages/GameplayGuide.vue'))
export const MarketBoard = lazySurface('city', () => import('@/game/city/market/board/MarketBoard.vue'))
export const MarketViewTabs = lazySurface('city', () => import('@/game/city/market/board/MarketViewTabs.vue'))
export const MarketItemDetail = lazySurface('city', () => import('@/game/city/market/item/MarketItemDetail.vue'))
export const MarketMerchantDetail = lazySurface(
  'city',
  () => import('@/game/city/market/merchant/MarketMerchantDetail.vue'),
)
export const ChangelogTimeline = lazySurface('city', () => import('@/game/city/changelog/ChangelogTimeline.vue'))
export const ChangelogEntry = lazySurface('city', () => import('@/game/city/changelog/ChangelogEntry.vue'))

/** The main surfaces, in the order of their buttons. */
export const IN_BARS = [RecapSurface, StoryFeed, MapSurface]
export const IN_DOCK = [RoleDossier, AssetsSurface, PackageSheet, PhoneSheet, PlayerOperationSurface]
