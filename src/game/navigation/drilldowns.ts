/** The pages that `openScreen` can open: from which view or page, and with which parameters. */
import { LAUNCHER_IDS, type LauncherId } from '@/ui-kit/registry/phone-apps'
import { isBusinessKind } from './page-address'
import { type AssetDetail, PLAYER_PAGES, type RoleDetail } from './pages-and-tabs'
import { need, type UiState } from './ui-state'
import { switchSurface } from './what-closes-what'

export type ScreenParams = Record<string, string | number | null | undefined>

/**
 * The screen id is passed along so that openers shared by several screens can name the right one
 * in their errors.
 */
type Opener = (state: UiState, params: ScreenParams, screenId: string) => void

/**
 * Returns the parameter as text, so the number 12 becomes `12`. Callers use it before or while
 * they set their first field, so a missing parameter leaves the state unchanged.
 */
function required(params: ScreenParams, name: string, screenId: string): string {
  need(params[name], screenId.startsWith('player.') ? `${screenId} requires ${name}` : `${screenId} 需要 ${name}`)
  return String(params[name])
}

const needWallet = (state: UiState) => need(state.playerPage === 'wallet', 'Wallet details require the player wallet')

type PhonePage = 'phoneThreadId' | 'phoneJobId' | 'phoneStockSymbol' | 'phoneDeliveryShopId'

/**
 * Builds the opener for a page inside a phone app. The app must be open already, since this opener
 * neither switches the surface nor starts the app. A missing parameter is reported before a wrong
 * app.
 */
const phonePage =
  (app: LauncherId, page: PhonePage, param: string, refusal: string): Opener =>
  (state, params, screenId) => {
    const id = required(params, param, screenId)
    need(state.phoneApp === app, refusal)
    state[page] = id
  }

/**
 * Expects the role surface to be open and doesn't switch to it. `name` serves only the error
 * message.
 */
function openRoleDetail(state: UiState, detail: RoleDetail, name: string): void {
  need(state.activeSurface === 'role', `${name}只能从角色档案打开`)
  state.roleDetail = detail
}

function openAssetDetail(state: UiState, detail: AssetDetail, name: string): void {
  need(state.activeSurface === 'assets', `${name}只能从资产页打开`)
  state.assetDetail = detail
}

/** Opens a collection, such as the songs. It belongs to the assets, but the skills page can open it, too. */
const collection =
  (kind: 'fishing_log' | 'recipes' | 'songs'): Opener =>
  (state, _, screenId) => {
    // Read before the switch below, which changes the surface.
    const cameFromRole = state.activeSurface === 'role'
    need(cameFromRole || state.activeSurface === 'assets', `${screenId} 只能从资产页或技能页打开`)
    if (cameFromRole) {
      switchSurface(state, 'assets')
      state.assetsTab = 'collection'
    }
    state.assetDetail = { kind }
    // Written when false, too, so that an earlier visit from the skills page leaves no trace.
    // `wayBack` reads it to decide whether closing the collection must use the browser's history.
    state.cameFromRole = cameFromRole
  }

/**
 * Maps each screen id to its opener. Most detail pages demand that their parent is open, which is
 * the level that `wayBack` returns to. The loops below add the plain player pages and the phone
 * apps.
 */
const OPENERS: Record<string, Opener> = {
  'player.wallet.shop'(state, params, screenId) {
    needWallet(state)
    state.playerShopId = required(params, 'placeId', screenId)
    // `wayBack` closes a product before a shop, so a product left from an earlier shop would lie
    // over the new one.
    state.playerFoodKey = null
    state.playerWalletTab = 'food'
  },
  'player.wallet.checkout'(state, params, screenId) {
    needWallet(state)
    // Leaves `playerShopId` alone, so that going back from the checkout leads to the shop.
    state.playerFoodKey = required(params, 'productKey', screenId)
    state.playerWalletTab = 'food'
  },
  'player.shop-item'(state, params, screenId) {
    need(state.activeSurface === 'player', 'Shop items require the player surface')
    // The key is set before the page, so a call without a key doesn't open an empty item page.
    state.playerShopItemKey = required(params, 'key', screenId)
    state.playerPage = 'shop-item'
  },

  'phone.comms.thread': phonePage('comms', 'phoneThreadId', 'threadId', '短信线程只能从通讯页打开'),
  'phone.jobs.detail': phonePage('jobs', 'phoneJobId', 'listingId', '招聘详情只能从招聘页打开'),
  'phone.stocks.detail': phonePage('stocks', 'phoneStockSymbol', 'symbol', '股票详情只能从股票页打开'),
  'phone.delivery.shop': phonePage('delivery', 'phoneDeliveryShopId', 'placeId', '外卖店铺只能从外卖页打开'),

  'backpack.item-detail'(state, params, screenId) {
    const itemId = required(params, 'itemId', screenId)
    need(state.activeSurface === 'backpack', '物品详情只能从背包打开')
    state.backpackItemId = itemId
  },

  'role.skill-detail': (state, params, screenId) =>
    openRoleDetail(state, { kind: 'skill', skillKey: required(params, 'skillKey', screenId) }, '技能详情'),
  'role.attributes-detail': (state) => openRoleDetail(state, { kind: 'attributes' }, '属性加成'),
  'role.work-detail': (state) => openRoleDetail(state, { kind: 'work' }, '事业'),
  'role.skills-detail': (state) => openRoleDetail(state, { kind: 'skills' }, '技能经验'),

  'assets.furniture-layout'(state) {
    // The surface alone is not enough: the home tab must be open, too.
    need(state.activeSurface === 'assets' && state.assetsTab === 'home', 'Furniture layout requires the home screen')
    state.assetDetail = { kind: 'furniture' }
  },
  'assets.holding-detail'(state, params, screenId) {
    const symbol = required(params, 'symbol', screenId)
    // Replaces the list of holdings, and `wayBack` puts the list back when the holding is closed.
    need(state.assetDetail?.kind === 'holdings', '股票详情只能从持仓打开')
    state.assetDetail = { kind: 'holding', symbol }
  },
  'assets.business-detail'(state, { business }) {
    // The parameter can be any text or number. This check narrows it to a known kind before it
    // enters the state.
    need(isBusinessKind(business), `assets.business-detail 需要有效的经营类型: ${business}`)
    openAssetDetail(state, { kind: 'business', business }, '经营台')
  },
  'assets.holdings': (state) => openAssetDetail(state, { kind: 'holdings' }, '持仓'),
  'assets.debt-detail': (state) => openAssetDetail(state, { kind: 'debt' }, '债务明细'),
  'assets.album-detail': (state) => openAssetDetail(state, { kind: 'album' }, '卡册'),
  'assets.drinks-detail': (state) => openAssetDetail(state, { kind: 'drinks' }, '酒谱'),
  'assets.fishing-log-detail': collection('fishing_log'),
  'assets.recipes-detail': collection('recipes'),
  'assets.songs-detail': collection('songs'),
}

for (const page of PLAYER_PAGES) {
  // `??=` keeps an opener that is already in the table, such as `player.shop-item`, which needs a
  // key and must not be replaced by this plain one.
  OPENERS[`player.${page}`] ??= (state) => {
    need(state.activeSurface === 'player', 'Player actions require the player surface')
    // Opening the current page again changes nothing, so a shop or product open in the wallet
    // stays open.
    if (state.playerPage === page) return
    state.playerPage = page
    state.playerShopId = null
    state.playerFoodKey = null
  }
}

// Unlike the player pages, an app can be opened from any surface, because its opener switches to
// the phone itself. The home app is left out, so this loop adds no `phone.home`.
for (const app of LAUNCHER_IDS.filter((id) => id !== 'home')) {
  OPENERS[`phone.${app}`] = (state) => {
    switchSurface(state, 'phone')
    state.phoneApp = app
  }
}

export function openDrilldown(state: UiState, screenId: string, params: ScreenParams): void {
  // `hasOwn` keeps inherited names such as `toString` from passing as screens.
  const open = Object.hasOwn(OPENERS, screenId) && OPENERS[screenId]
  need(open, `Unknown managed screen: ${screenId}`)
  open(state, params, screenId)
}
