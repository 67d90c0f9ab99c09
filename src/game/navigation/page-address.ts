/** Converts a view to the query of the game's address, and back. Reading never throws: invalid values get defaults. */
import type { LocationQuery } from 'vue-router'
import { enumKeys, type EnumValue } from '@/app/labels/enum-labels'
import { isWikiEntryId } from '@/game/core/world/wiki-categories'
import { LAUNCHER_IDS } from '@/ui-kit/registry/phone-apps'
import {
  type AssetDetail,
  COMMS_TABS,
  type DetailKind,
  type DetailRequest,
  detailSubject,
  FIRST_VIEW,
  isOneOf,
  LONGEST_TRAIL,
  MARKET_CATEGORIES,
  MARKET_VIEWS,
  MOMENTS_CHANNELS,
  MOMENTS_PAGES,
  type MomentsTarget,
  NEWS_TABS,
  PLAYER_PAGES,
  type RoleDetail,
  SURFACES,
  type View,
  WALLET_TABS,
} from './pages-and-tabs'

/**
 * `market` and `market_item` share a prefix, and so do the two changelog kinds. Only the subject
 * tells them apart: `market` is the list, `market:abc` is one item. `parseDetailQuery` turns these
 * prefixes back into kinds, so both must change together.
 */
const DETAIL_PREFIXES: Record<DetailKind, string> = {
  guide: 'guide',
  wiki: 'wiki',
  market: 'market',
  market_item: 'market',
  market_merchant: 'merchant',
  changelog: 'changelog',
  changelog_entry: 'changelog',
}
/**
 * The kinds that need nothing but their name. `holding` and `business` are missing because
 * `parseAssetDetailQuery` must first check their second key. A kind that is written to the address
 * but not handled there reads back as null.
 */
const PLAIN_ASSET_DETAILS = [
  'holdings',
  'debt',
  'furniture',
  'album',
  'fishing_log',
  'recipes',
  'drinks',
  'songs',
] as const

/**
 * Gives false for the usual value, so that `queryOf` leaves the key out. `viewOf` must fall back
 * to the same value, because it sees only that the key is missing: without `phone`, the app is
 * `home`.
 */
const unless = (usual: string, value: string) => value !== usual && value

/** All query keys that describe the view, in their order in the address. `queryOf` removes those without a value. */
function ownedKeys(view: View): Record<string, string | false | null> {
  const { phoneApp: app, playerPage: page, roleDetail, assetDetail, detailRequest: layer, marketFilters } = view
  const inWallet = page === 'wallet'
  // The filters are in the address only while one of the three market layers is open. `viewOf`
  // reads them whatever layer is open.
  const inMarket = isOneOf(['market', 'market_item', 'market_merchant'], layer?.kind)
  return {
    surface: unless('recap', view.activeSurface),
    profile: view.profileRoleId,
    map: view.showMap && '1',
    map_root: view.showMap && view.mapRootId,
    map_place: view.showMap && view.mapRootId && view.mapPlaceDetailId,
    phone: unless('home', app),
    comms: app === 'comms' && unless('sms', view.phoneCommsTab),
    news: app === 'news' && unless('bulletins', view.phoneNewsTab),
    moments_channel: app === 'moments' && view.momentsChannel,
    moments_path: app === 'moments' && view.momentsTrail.length > 0 && JSON.stringify(view.momentsTrail),
    thread: view.phoneThreadId,
    job: view.phoneJobId,
    stock: view.phoneStockSymbol,
    shop: view.phoneDeliveryShopId,
    player_page: page,
    player_item: page === 'shop-item' && view.playerShopItemKey,
    wallet_tab: inWallet && view.playerWalletTab,
    player_shop: inWallet && view.playerShopId,
    player_food: inWallet && view.playerFoodKey,
    item: view.backpackItemId,
    role_detail: roleDetail && roleDetail.kind,
    role_skill: roleDetail?.kind === 'skill' && roleDetail.skillKey,
    asset_detail: assetDetail && assetDetail.kind,
    asset_symbol: assetDetail?.kind === 'holding' && assetDetail.symbol,
    asset_business: assetDetail?.kind === 'business' && assetDetail.business,
    detail: layer && [DETAIL_PREFIXES[layer.kind], detailSubject(layer)].filter(Boolean).join(':'),
    market_view: inMarket && unless('items', marketFilters.view),
    market_category: inMarket && unless('all', marketFilters.category),
    market_query: inMarket && marketFilters.query,
    market_mine: inMarket && marketFilters.mineOnly && '1',
    rf: null, // old links may still contain this key. It has no use any more, so it is removed
  }
}

/**
 * Whether the player has just come back from the payment page: the address then contains `checkout` or
 * `checkout_canceled`, and the shop must open to show how the payment ended.
 */
const isBackFromPaying = ({ checkout, checkout_canceled }: LocationQuery): boolean =>
  [checkout, checkout_canceled].flat().some(Boolean)

/** The query for `view`. All other keys of `current`, such as `role_id`, are kept and come first. */
export function queryOf(view: View, current: LocationQuery = {}): LocationQuery {
  // Contains every key of the view, even those without a value. The next steps rely on this to
  // tell "ours, but empty now" from "not ours".
  const owned = ownedKeys(view)
  if (isBackFromPaying(current)) owned.surface = view.activeSurface // without this key, `viewOf` would open the shop
  // Tests whether the key exists, not its value, so old view keys disappear too. With the map
  // closed, `role_id=7&map=1` becomes `role_id=7`.
  const query = Object.fromEntries(Object.entries(current).filter(([key]) => !Object.hasOwn(owned, key)))
  for (const [key, value] of Object.entries(owned)) if (value) query[key] = value
  return query
}

/**
 * A key that is repeated in the address arrives as an array, and one without "=" as null. Both
 * count as missing, as does an empty string.
 */
const text = (value: unknown): string | null => (typeof value === 'string' && value) || null
/**
 * Gives null for an unknown value, so each caller chooses its own default.
 */
const among = <Value>(values: readonly Value[], value: unknown): Value | null => (isOneOf(values, value) ? value : null)

export const isBusinessKind = (value: unknown): value is EnumValue<'BusinessKind'> =>
  isOneOf(enumKeys('BusinessKind'), value)

/**
 * Reads most keys only under the surface, app or page they belong to: `surface=role&thread=5`
 * opens no thread. The map, the layer, the market filters and the Moments channel are read on any
 * surface.
 */
export function viewOf(query: LocationQuery, hasChangelogEntry: (id: string) => boolean): View {
  // Applies only while `surface` is missing, and then ignores all other view keys. `queryOf`
  // therefore writes even the usual `recap` as long as a checkout key is in the address.
  if (!query.surface && isBackFromPaying(query)) return { ...FIRST_VIEW, activeSurface: 'player', playerPage: 'shop' }
  const surface = among(SURFACES, query.surface) ?? 'recap'
  // Needs `||` and not `??`, because the left side is false, not null, on other surfaces.
  const app = (surface === 'phone' && among(LAUNCHER_IDS, query.phone)) || 'home'
  const page = surface === 'player' ? among(PLAYER_PAGES, query.player_page) : null
  // An item page without its item can't be shown, so `playerPage` below becomes null as well.
  const shopItem = page === 'shop-item' ? text(query.player_item) : null
  // The tab is never null, so it is `transfer` even when the wallet is closed. The shop and the
  // food below count only on the `food` tab: `wallet_tab=snacks&player_shop=a` gives no shop.
  const walletTab = (page === 'wallet' && among(WALLET_TABS, query.wallet_tab)) || 'transfer'
  // Each level of the map needs the one above it. `map=1&map_place=a` opens just the city map,
  // because there is no `map_root`.
  const mapRoot = query.map === '1' ? text(query.map_root) : null
  return {
    activeSurface: surface,
    profileRoleId: surface === 'role' ? text(query.profile) : null,
    showMap: query.map === '1',
    mapRootId: mapRoot,
    mapPlaceDetailId: mapRoot && text(query.map_place),
    phoneApp: app,
    phoneCommsTab: (app === 'comms' && among(COMMS_TABS, query.comms)) || 'sms',
    phoneNewsTab: (app === 'news' && among(NEWS_TABS, query.news)) || 'bulletins',
    momentsChannel: among(MOMENTS_CHANNELS, query.moments_channel) ?? 'friends',
    momentsTrail: app === 'moments' ? parseTrail(text(query.moments_path)) : [],
    phoneThreadId: app === 'comms' ? text(query.thread) : null,
    phoneJobId: app === 'jobs' ? text(query.job) : null,
    phoneStockSymbol: app === 'stocks' ? text(query.stock) : null,
    phoneDeliveryShopId: app === 'delivery' ? text(query.shop) : null,
    playerPage: page === 'shop-item' && !shopItem ? null : page,
    playerShopItemKey: shopItem,
    playerWalletTab: walletTab,
    playerShopId: walletTab === 'food' ? text(query.player_shop) : null,
    playerFoodKey: walletTab === 'food' ? text(query.player_food) : null,
    backpackItemId: surface === 'backpack' ? text(query.item) : null,
    roleDetail: surface === 'role' ? parseRoleDetailQuery(query) : null,
    assetDetail: surface === 'assets' ? parseAssetDetailQuery(query) : null,
    detailRequest: parseDetailQuery(query.detail, hasChangelogEntry),
    marketFilters: {
      view: among(MARKET_VIEWS, query.market_view) ?? FIRST_VIEW.marketFilters.view,
      category: among(MARKET_CATEGORIES, query.market_category) ?? 'all',
      query: text(query.market_query) ?? '',
      mineOnly: query.market_mine === '1',
    },
  }
}

function parseRoleDetailQuery(query: LocationQuery): RoleDetail | null {
  const skillKey = text(query.role_skill)
  // A skill page without its key gives no page at all, not the list of skills.
  if (query.role_detail === 'skill') return skillKey ? { kind: 'skill', skillKey } : null
  const kind = among(['attributes', 'work', 'skills'] as const, query.role_detail)
  return kind && { kind }
}

function parseAssetDetailQuery({ asset_detail, asset_symbol, asset_business }: LocationQuery): AssetDetail | null {
  const symbol = text(asset_symbol)
  if (asset_detail === 'holding' && symbol) return { kind: 'holding', symbol }
  if (asset_detail === 'business' && isBusinessKind(asset_business))
    return { kind: 'business', business: asset_business }
  // A holding without a symbol and a business of an unknown kind also get here. Neither kind is in
  // the list, so the result is null.
  const kind = among(PLAIN_ASSET_DETAILS, asset_detail)
  return kind && { kind }
}

function parseDetailQuery(value: unknown, hasChangelogEntry: (id: string) => boolean): DetailRequest | null {
  // The lists have no subject, and the pattern below requires a colon with something after it, so
  // they must be handled first.
  if (value === 'market' || value === 'changelog') return { kind: value }
  // Splits at the first colon only, so a subject may contain more of them: `market:a:b` gives
  // `market` and `a:b`. If nothing matches, as for `guide` or `guide:`, the prefix is undefined
  // and the result is null.
  const [, prefix, subject = ''] = /^([^:]+):(.+)$/s.exec(text(value) ?? '') ?? []
  switch (prefix) {
    case 'guide':
      // `from` is not in the address, so a guide that was opened from the wiki reads back as
      // opened from the log.
      return { kind: 'guide', guideKey: subject, from: 'log' }
    case 'wiki':
      // Unlike the keys of guides, merchants and items, which pass unchecked, a wiki id must be
      // known here.
      return isWikiEntryId(subject) ? { kind: 'wiki', entryId: subject } : null
    case 'merchant':
      return { kind: 'market_merchant', merchantId: subject }
    case 'market':
      return { kind: 'market_item', variantKey: subject }
    case 'changelog':
      // An unknown entry still opens the list of changes, while an unknown wiki entry opens
      // nothing.
      return hasChangelogEntry(subject) ? { kind: 'changelog_entry', entryId: subject } : { kind: 'changelog' }
    default:
      return null
  }
}

function parseTrail(json: string | null): MomentsTarget[] {
  try {
    const entries: unknown = JSON.parse(json ?? '[]')
    // A trail that is too long is dropped as a whole, not shortened: 20 entries pass, 21 give an
    // empty trail.
    if (!Array.isArray(entries) || entries.length > LONGEST_TRAIL) return []
    // Copies just these three fields, so anything else in the address is left behind. A missing or
    // empty `commentId` becomes null. An entry that is null itself throws here and ends in the
    // `catch`.
    const trail = entries.map(({ kind, id, commentId }) => ({
      kind,
      id,
      commentId: commentId === '' ? null : (commentId ?? null),
    }))
    // The JSON may contain anything, so the type is only a claim until this check. A `commentId`
    // of 7 passes, but "7" and 1.5 don't.
    const isSound = ({ kind, id, commentId }: MomentsTarget) =>
      isOneOf(MOMENTS_PAGES, kind) && typeof id === 'string' && (commentId === null || Number.isSafeInteger(commentId))
    // One bad entry discards the whole trail, so the player never gets a path with a gap in it.
    return trail.every(isSound) ? trail : []
  } catch {
    return []
  }
}
