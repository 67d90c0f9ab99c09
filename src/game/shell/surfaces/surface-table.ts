/**
 * Every surface and layer of the game screen. One that is not built yet has the stand-in;
 * `lazySurface(room, () => import('@/game/…'))` takes its place.
 */
import type { Component } from 'vue'
import { lazySurface, othersFirst } from './lazy-surface'
import StandIn from './StandIn.vue'

const standIn: Component = StandIn

export const SceneCanvas = lazySurface('scene', () => import('@/game/scene/runtime/SceneCanvas.vue'), othersFirst)
export const StoryFeed = lazySurface('feed', () => import('@/game/feed/StoryFeed.vue'))

export const HomeFurnitureEditor = lazySurface('scene', () => import('@/game/scene/furniture/HomeFurnitureEditor.vue'))
export const PlayerOperationSurface = standIn
export const RoleDossier = standIn
export const AssetsSurface = standIn
export const PackageSheet = standIn
export const PhoneSheet = standIn

export const RecapSurface = standIn
export const MapSurface = standIn
export const WikiIndex = standIn
export const WikiEntry = standIn
export const GameplayGuide = standIn
export const MarketBoard = standIn
export const MarketViewTabs: Component = () => null
export const MarketItemDetail = standIn
export const MarketMerchantDetail = standIn
export const ChangelogTimeline = standIn
export const ChangelogEntry = standIn
