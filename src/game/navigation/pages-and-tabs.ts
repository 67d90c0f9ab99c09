/** The game's surfaces, pages and tabs. `View` is the part of the ui store that is also in the page's URL. */
import type { EnumValue } from '@/app/labels/enum-labels'
import type { LauncherId } from '@/ui-kit/registry/phone-apps'

// `fishtank` is the live city, which the player watches like a fish tank.
export const SURFACES = ['recap', 'log', 'fishtank', 'role', 'assets', 'backpack', 'phone', 'player', 'wiki'] as const
/**
 * The values in these lists are also the words in the address, so renaming one makes `viewOf`
 * ignore it in saved links.
 */
export const COMMS_TABS = ['sms', 'contacts', 'unitGroup', 'compoundGroup'] as const
export const NEWS_TABS = ['bulletins', 'newspaper', 'campaigns'] as const
export const MOMENTS_CHANNELS = ['friends', 'city', 'mine'] as const
/**
 * Each name is also the end of a screen id: `post` becomes `phone.moments.post` in `phoneFrames`.
 */
export const MOMENTS_PAGES = ['post', 'profile', 'likes', 'activity', 'photo'] as const
/**
 * The pages that lie on top of the shop. `playerFrames` puts `player.shop` below each of them.
 */
export const SHOP_PAGES = ['shop-item', 'shop-orders', 'energy-entries'] as const
export const PLAYER_PAGES = ['gesture', 'outfit', 'wallet', 'call', 'note', 'shop', ...SHOP_PAGES] as const
export const WALLET_TABS = ['transfer', 'food', 'snacks', 'medicine', 'history'] as const
export const ASSETS_TABS = ['money', 'business', 'home', 'farm', 'collection'] as const
export const HUD_MODES = ['compact', 'full'] as const
export const MARKET_VIEWS = ['items', 'merchants'] as const
export const MARKET_CATEGORIES = ['all', 'ingredient', 'crop', 'clothing', 'other'] as const
/**
 * The limit for reading a trail from the address. `parseTrail` gives an empty trail for anything
 * longer.
 */
export const LONGEST_TRAIL = 20

/**
 * The types come from the lists above, so the checks at run time and the compiler accept the same
 * values.
 */
export type Surface = (typeof SURFACES)[number]
export type CommsTab = (typeof COMMS_TABS)[number]
export type NewsTab = (typeof NEWS_TABS)[number]
export type MomentsChannel = (typeof MOMENTS_CHANNELS)[number]
export type PlayerPage = (typeof PLAYER_PAGES)[number]
export type WalletTab = (typeof WALLET_TABS)[number]
export type AssetsTab = (typeof ASSETS_TABS)[number]
export type LiveHudMode = (typeof HUD_MODES)[number]

export interface MomentsTarget {
  kind: (typeof MOMENTS_PAGES)[number]
  id: string
  commentId: number | null
}

export type RoleDetail = { kind: 'skill'; skillKey: string } | { kind: 'attributes' | 'work' | 'skills' }

/**
 * `holding` is one position with its symbol, and `holdings` is the list that `assetFrames` puts
 * below it.
 */
export type AssetDetail =
  | { kind: 'holding'; symbol: string }
  | { kind: 'business'; business: EnumValue<'BusinessKind'> }
  | { kind: 'holdings' | 'debt' | 'furniture' | 'album' | 'fishing_log' | 'recipes' | 'drinks' | 'songs' }

/**
 * The `Record` type makes the compiler ask for a tab whenever a kind is added to `AssetDetail`.
 */
export const TAB_OF_DETAIL: Record<AssetDetail['kind'], AssetsTab> = {
  holdings: 'money',
  holding: 'money',
  debt: 'money',
  business: 'business',
  furniture: 'home',
  album: 'collection',
  fishing_log: 'collection',
  recipes: 'collection',
  drinks: 'collection',
  songs: 'collection',
}

/**
 * `queryOf` leaves out each filter that has its first value: `items`, `all`, an empty query or
 * false.
 */
export interface MarketFilters {
  view: (typeof MARKET_VIEWS)[number]
  category: (typeof MARKET_CATEGORIES)[number]
  query: string
  mineOnly: boolean
}

/** A layer: a page that can open over any surface. `RoleDetail` and `AssetDetail` are pages inside a surface. */
export type DetailRequest =
  | { kind: 'guide'; guideKey: string; from: 'log' | 'wiki' }
  | { kind: 'wiki' | 'changelog_entry'; entryId: string }
  | { kind: 'market_item'; variantKey: string }
  | { kind: 'market_merchant'; merchantId: string }
  | { kind: 'market' | 'changelog' }

export type DetailKind = DetailRequest['kind']

/** What is open inside a surface. Switching to another surface resets all these fields. */
interface Drilldowns {
  /**
   * `home` means that no app is open, and `framesOf` then adds no phone screen.
   */
  phoneApp: LauncherId
  phoneNewsTab: NewsTab
  phoneThreadId: string | null
  phoneJobId: string | null
  phoneStockSymbol: string | null
  phoneDeliveryShopId: string | null
  momentsChannel: MomentsChannel
  /**
   * The oldest page comes first, and the last one is on top.
   */
  momentsTrail: readonly MomentsTarget[]
  playerPage: PlayerPage | null // null: the conversation
  playerShopItemKey: string | null
  playerWalletTab: WalletTab
  playerShopId: string | null
  playerFoodKey: string | null
  backpackItemId: string | null
  roleDetail: RoleDetail | null
  assetDetail: AssetDetail | null
}

export interface View extends Drilldowns {
  activeSurface: Surface
  profileRoleId: string | null // null: the player's own resident
  phoneCommsTab: CommsTab
  showMap: boolean
  mapRootId: string | null
  /**
   * Counts only together with `mapRootId`. Without it, both the address and the screen stack leave
   * the place out.
   */
  mapPlaceDetailId: string | null
  detailRequest: DetailRequest | null
  marketFilters: MarketFilters
}

/**
 * `Readonly` protects only the fields themselves, and a spread copies the `momentsTrail` array by
 * reference. Its own type is therefore readonly too.
 */
export const NO_DRILLDOWNS: Readonly<Drilldowns> = {
  phoneApp: 'home',
  phoneNewsTab: 'bulletins',
  phoneThreadId: null,
  phoneJobId: null,
  phoneStockSymbol: null,
  phoneDeliveryShopId: null,
  momentsChannel: 'friends',
  momentsTrail: [],
  playerPage: null,
  playerShopItemKey: null,
  playerWalletTab: 'transfer',
  playerShopId: null,
  playerFoodKey: null,
  backpackItemId: null,
  roleDetail: null,
  assetDetail: null,
}

/**
 * The defaults here must agree with those that `ownedKeys` leaves out of the address. Otherwise a
 * view would change when its address is read back. A spread of this object shares `marketFilters`
 * with it.
 */
export const FIRST_VIEW: Readonly<View> = {
  ...NO_DRILLDOWNS,
  activeSurface: 'recap',
  profileRoleId: null,
  phoneCommsTab: 'sms',
  showMap: false,
  mapRootId: null,
  mapPlaceDetailId: null,
  detailRequest: null,
  marketFilters: { view: 'items', category: 'all', query: '', mineOnly: false },
}

/**
 * Takes an unknown value, which `includes` on a typed list would not compile with, and narrows its
 * type when it is found. The comparison is strict, so the string "1" never matches the number 1.
 */
export const isOneOf = <Value>(values: readonly Value[], value: unknown): value is Value =>
  values.some((known) => known === value)

/** The id of what a layer shows; empty for lists. */
export function detailSubject(request: DetailRequest): string {
  // Tests for the field and not for the kind, so `wiki` and `changelog_entry` share one line, and
  // the compiler knows which field exists.
  if ('guideKey' in request) return request.guideKey
  if ('entryId' in request) return request.entryId
  if ('variantKey' in request) return request.variantKey
  // Only `market` and `changelog` get the empty string, which makes their `detailKey` end in a
  // colon: `market:`.
  return 'merchantId' in request ? request.merchantId : ''
}

/** Requests with the same key open the same layer, even if their other fields differ. */
export const detailKey = (request: DetailRequest): string => `${request.kind}:${detailSubject(request)}`
