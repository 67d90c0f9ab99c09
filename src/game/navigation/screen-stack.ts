/** Lists the open screens of a view, the topmost last. The ids are defined in `ui-kit/registry/screens.ts`. */
import { type AssetDetail, type DetailKind, isOneOf, type RoleDetail, SHOP_PAGES, type View } from './pages-and-tabs'

interface NavigationFrame {
  screenId: string
  params: object
}

/**
 * The `Record` type requires a screen for every kind of layer, so a new kind doesn't compile until
 * it has one here.
 */
export const DETAIL_SCREENS: Readonly<Record<DetailKind, string>> = {
  guide: 'detail.guide',
  wiki: 'detail.wiki-entry',
  market: 'detail.market',
  market_item: 'detail.market-item',
  market_merchant: 'detail.market-merchant',
  changelog: 'detail.changelog',
  changelog_entry: 'detail.changelog-entry',
}

const ASSET_SCREENS: Record<AssetDetail['kind'], string> = {
  holdings: 'assets.holdings',
  holding: 'assets.holding-detail',
  debt: 'assets.debt-detail',
  business: 'assets.business-detail',
  furniture: 'assets.furniture-layout',
  album: 'assets.album-detail',
  fishing_log: 'assets.fishing-log-detail',
  recipes: 'assets.recipes-detail',
  songs: 'assets.songs-detail',
  drinks: 'assets.drinks-detail',
}

/**
 * Tests for an own key, because a plain lookup of a name such as `toString` would find an
 * inherited function. An unknown kind throws, so it can't become a screen without an id.
 */
export function detailScreenId(kind: DetailKind): string {
  if (!Object.hasOwn(DETAIL_SCREENS, kind)) throw new Error(`未知详情层: ${kind}`)
  return DETAIL_SCREENS[kind]
}

const frame = (screenId: string, params: object = {}): NavigationFrame => ({ screenId, params })

/**
 * Gives a list of one frame or none, so that callers can spread it without a condition. Null and
 * an empty string both give none.
 */
const frameOf = (screenId: string, name: string, value: string | null) =>
  value ? [frame(screenId, { [name]: value })] : []

/**
 * One skill lies on top of the list of skills, so closing it reveals the list:
 * `role.skills-detail`, then `role.skill-detail`. `kind` is already in the id, so it is left out
 * of the params.
 */
const roleFrames = ({ kind, ...params }: RoleDetail) => [
  ...(kind === 'skill' ? [frame('role.skills-detail')] : []),
  frame(`role.${kind}-detail`, params),
]

/**
 * Only a single holding has a list below it. A business opens directly over the surface.
 */
const assetFrames = ({ kind, ...params }: AssetDetail) => [
  ...(kind === 'holding' ? [frame(ASSET_SCREENS.holdings)] : []),
  frame(ASSET_SCREENS[kind], params),
]

const phoneFrames = (view: View) => [
  frame(`phone.${view.phoneApp}`),
  ...(view.phoneApp === 'moments' ? view.momentsTrail.map((page) => frame(`phone.moments.${page.kind}`, page)) : []),
  ...frameOf('phone.comms.thread', 'threadId', view.phoneThreadId),
  ...frameOf('phone.jobs.detail', 'listingId', view.phoneJobId),
  ...frameOf('phone.stocks.detail', 'symbol', view.phoneStockSymbol),
  ...frameOf('phone.delivery.shop', 'placeId', view.phoneDeliveryShopId),
]

/**
 * Call this only with a `playerPage`, because null would become part of the id. `shop-orders`
 * gives `player.shop`, then `player.shop-orders`.
 */
const playerFrames = (view: View) => [
  ...(isOneOf(SHOP_PAGES, view.playerPage) ? [frame('player.shop')] : []),
  frame(`player.${view.playerPage}`),
  ...frameOf('player.wallet.shop', 'placeId', view.playerShopId),
  ...frameOf('player.wallet.checkout', 'productKey', view.playerFoodKey),
]

/**
 * A place without its district adds no frame, the same rule as in the address.
 */
const mapFrames = (view: View) => [
  frame('map.city'),
  ...frameOf('map.place', 'rootId', view.mapRootId),
  ...frameOf('map.place-detail', 'placeId', view.mapRootId && view.mapPlaceDetailId),
]

/**
 * The order decides what covers what: the map lies over the pages of a surface, and a layer lies
 * over the map. The surface is always there, so the list is never empty, as its type promises.
 */
export const framesOf = (view: View): [NavigationFrame, ...NavigationFrame[]] => [
  frame(`surface.${view.activeSurface}`),
  ...frameOf('role.other-profile', 'roleId', view.profileRoleId),
  ...(view.phoneApp === 'home' ? [] : phoneFrames(view)),
  ...(view.playerPage ? playerFrames(view) : []),
  ...frameOf('backpack.item-detail', 'itemId', view.backpackItemId),
  ...(view.roleDetail ? roleFrames(view.roleDetail) : []),
  ...(view.assetDetail ? assetFrames(view.assetDetail) : []),
  ...(view.showMap ? mapFrames(view) : []),
  ...(view.detailRequest ? [frame(detailScreenId(view.detailRequest.kind), { ...view.detailRequest })] : []),
]
